namespace Zimoweave;

public static class Highlight
{
    /// <summary>Draws the eye to an icon: its ghost grows out of it and fades.</summary>
    public static void Flash(this Icon icon)
    {
        if (!icon.Shown) return;
        var ghost = icon.Add(new Icon(icon.Picture, icon.Extent.X) { Touchable = false });
        ghost.Start(Fade(ghost));
    }

    private static Steps Fade(Icon ghost)
    {
        yield return ghost.Tween(.45f, t => (ghost.Scale, ghost.Opacity) = (1 + .7f * t, .8f * (1 - t)), Ease.OutCubic);
        ghost.Remove();
    }
}
