namespace Zimoweave;

public static class Highlight
{
    /// <summary>Draws attention to an icon: a copy of it grows and fades out.</summary>
    public static void Flash(this Icon icon) => icon.Flash(new Icon(icon.IconName, icon.ActualSize.X));

    /// <summary>Does the same for any picture. The caller makes the copy.</summary>
    public static void Flash(this Node picture, Node ghost)
    {
        if (!picture.IsVisible) return;
        ghost.Touchable = false;
        ghost.Origin = Place.Center;
        picture.Add(ghost).Start(Fade(ghost));
    }

    private static Steps Fade(Node ghost)
    {
        yield return ghost.Tween(.45f, t => (ghost.Scale, ghost.Opacity) = (1 + .7f * t, .8f * (1 - t)), Ease.OutCubic);
        ghost.Remove();
    }
}
