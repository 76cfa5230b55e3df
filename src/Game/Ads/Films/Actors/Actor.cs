using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A character in a film, made from an icon. Only the body hops and turns; its shadow stays on the ground.
/// </summary>
public sealed class Actor : Node
{
    private readonly Part shadow;

    public Part Body { get; }
    /// <summary>The height of the body above the ground.</summary>
    public float Hop
    {
        get;
        set
        {
            field = value;
            Body.Translation = V(0, -value);
            shadow.Scale = 1 / (1 + value * .006f);
        }
    }

    public Actor(string icon, float size, bool isMirrored = false)
    {
        Width = 0;
        Height = 0;
        Touchable = false;
        shadow = Add(new Part(0, 0, Light.Noon, c => c.DrawAt(0, 0, size, () => c.Shadow(0, 40, .26f))));
        Body = Add(new Part(0, 0, Light.Noon, c =>
        {
            if (isMirrored) c.Canvas.Scale(-1, 1);
            c.Icon(icon, 0, 0, size, shadow: 0);
        }));
    }
}
