namespace Zimoweave;

public static class Highlight
{
    /// <summary>Draws attention to an icon: a copy of it grows and fades out.</summary>
    public static void Flash(this Icon icon) => icon.Flash(new Icon(icon.IconName, icon.ActualSize.X));

    /// <summary>Does the same for any picture. The caller makes the copy.</summary>
    public static void Flash(this Node picture, Node copy)
    {
        if (!picture.IsVisible) return;
        copy.Touchable = false;
        copy.Origin = Place.Center;
        picture.Add(copy).Start(Fade(copy));
    }

    private static Steps Fade(Node copy)
    {
        yield return copy.Tween(.45f, t => (copy.Scale, copy.Opacity) = (1 + .7f * t, .8f * (1 - t)), Ease.OutCubic);
        copy.Remove();
    }
}
