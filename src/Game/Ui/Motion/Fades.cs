namespace Zimoweave;

/// <summary>Nodes come and go softly.</summary>
public static class Fades
{
    private const float Usual = .25f;

    public static Tween FadeIn(this Node node, float seconds = Usual, float after = 0) =>
        node.Tween(seconds, t => node.Opacity = t, delay: after);
    public static Tween FadeOut(this Node node, float seconds = Usual) => node.FadeTo(0, seconds);

    /// <summary>
    /// From as it is seen now: what has gone already doesn't come back for it. It may have just begun to go elsewhere.
    /// </summary>
    public static Tween FadeTo(this Node node, float to, float seconds = Usual)
    {
        float from = node.Opacity;
        return node.Tween(seconds, t => node.Opacity = from + (to - from) * t);
    }
}
