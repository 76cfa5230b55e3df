namespace Zimoweave;

/// <summary>The name of a place that has just come alive, in large letters below the island.</summary>
public sealed class PlaceName : Label
{
    public PlaceName(string name) : base(name)
    {
        (Width, FontSize, Weight, Color, Outline, OutlineWidth) = (980, 130, 800, Palette.Paper, new(0xB0204A90), 18);
        (Anchor, Offset, Touchable) = (Place.Bottom, new(0, -380), false);
    }

    protected override void OnShow()
    {
        base.OnShow();
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_EndLevelSuccess);
        Tween(.4f, t => Scale = t, Ease.Settle);
    }
}
