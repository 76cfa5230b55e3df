namespace Zimoweave;

/// <summary>Fades nodes in and out.</summary>
public static class Fades
{
    private const float StandardSeconds = .25f;

    public static Tween FadeIn(this Node node, float seconds = StandardSeconds, float after = 0) =>
        node.Tween(seconds, t => node.Opacity = t, delay: after);
    public static Tween FadeOut(this Node node, float seconds = StandardSeconds) => node.FadeTo(0, seconds);

    /// <summary>Fades the node out and removes it. It can't be touched any more.</summary>
    public static Tween FadeAway(this Node node, float seconds = .15f)
    {
        node.Touchable = false;
        float from = node.Opacity;
        return node.Tween(seconds, t =>
        {
            node.Opacity = from * (1 - t);
            if (t >= 1) node.Remove();
        });
    }

    /// <summary>
    /// Fades from the current opacity, so that a node that is invisible already, or is just fading, doesn't flash up.
    /// </summary>
    public static Tween FadeTo(this Node node, float to, float seconds = StandardSeconds, float after = 0)
    {
        float from = node.Opacity;
        return node.Tween(seconds, t => node.Opacity = from + (to - from) * t, delay: after);
    }
}
