namespace Zimoweave;

public static class Highlight
{
    /// <summary>Draws attention to an icon: a copy of it grows and fades out.</summary>
    public static void Flash(this Icon icon) => icon.Flash(new Icon(icon.IconName, icon.ActualSize.X));

    /// <summary>Draws attention to any picture, with a copy of it that the caller has made.</summary>
    public static void Flash(this Node picture, Node copy)
    {
        if (!picture.IsVisible) return;
        copy.Touchable = false;
        copy.Origin = Place.Center;
        picture.Add(copy).Start(Fade(copy));
    }

    private static Steps Fade(Node copy)
    {
        yield return copy.Tween(.45f, t =>
        {
            copy.Scale = 1 + .7f * t;
            copy.Opacity = .8f * (1 - t);
        }, Ease.OutCubic);
        copy.Remove();
    }
}
