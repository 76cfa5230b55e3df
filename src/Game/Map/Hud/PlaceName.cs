namespace Zimoweave;

/// <summary>The name of a place that has just come alive, in large letters below the island.</summary>
public sealed class PlaceName : Label
{
    public PlaceName(string name) : base(name)
    {
        Width = 980;
        FontSize = 130;
        Weight = 800;
        Color = Palette.Paper;
        Outline = new(0xB0204A90);
        OutlineWidth = 18;
        (Anchor, Offset, Touchable) = (Place.Bottom, new(0, -380), false);
    }

    protected override void OnShow()
    {
        base.OnShow();
        AudioManager.Instance.PlaySound(AudioType.Map_Success);
        Tween(.4f, t => Scale = t, Ease.Settle);
    }
}
