namespace Zimoweave;

/// <summary>A character in a film, made from an icon. Only the body turns; its shadow stays on the ground.</summary>
public sealed class Actor : Node
{
    public PicturePart Body { get; }

    public Actor(string icon, float size, bool isMirrored = false)
    {
        Size = 0;
        Touchable = false;
        Add(new PicturePart(0, 0, Light.Noon, c => c.DrawAt(0, 0, size, () => c.Shadow(0, 40, .26f))));
        Body = Add(new PicturePart(0, 0, Light.Noon, c =>
        {
            if (isMirrored) c.Canvas.Scale(-1, 1);
            c.Icon(icon, 0, 0, size, shadow: 0);
        }));
    }
}
