namespace Zimoweave;

/// <summary>Nodes come and go softly.</summary>
public static class Fades
{
    private const float Usual = .25f;

    public static Tween FadeIn(this Node node, float seconds = Usual, float after = 0) =>
        node.Tween(seconds, t => node.Opacity = t, delay: after);
    public static Tween FadeOut(this Node node, float seconds = Usual) =>
        node.Tween(seconds, t => node.Opacity = 1 - t);

    /// <summary>From as it is seen now.</summary>
    public static void FadeTo(this Node node, float to, float seconds = Usual)
    {
        float from = node.Opacity;
        if (from != to) node.Tween(seconds, t => node.Opacity = from + (to - from) * t);
    }
}
