namespace Engine;

/// <summary>
/// Fades a node in and out. A new fade begins at the current opacity and ends the last one, so that nothing flashes up.
/// </summary>
public partial class Node
{
    private const float StandardFadeSeconds = .25f;
    private Tween? fade;

    /// <summary>Fades the node in from the beginning, even if it is visible already.</summary>
    public Tween FadeIn(float seconds = StandardFadeSeconds, float after = 0)
    {
        Opacity = 0;
        return FadeTo(1, seconds, after);
    }

    public Tween FadeOut(float seconds = StandardFadeSeconds) => FadeTo(0, seconds);

    public Tween FadeTo(float opacity, float seconds = StandardFadeSeconds, float after = 0)
    {
        fade?.End();
        float from = Opacity;
        fade = Tween(seconds, t => Opacity = from + (opacity - from) * t, delay: after);
        return fade;
    }

    /// <summary>
    /// Sets <see cref="Active"/> with a fade: a hidden node fades in from nothing, and a node that fades out is hidden
    /// only after it.
    /// </summary>
    public Tween FadeActive(bool isActive, float seconds = StandardFadeSeconds, float after = 0)
    {
        fade?.End();
        if (isActive && !Active)
        {
            Opacity = 0;
            Active = true;
        }
        float from = Opacity, to = isActive ? 1 : 0;
        fade = Tween(seconds, t =>
        {
            Opacity = from + (to - from) * t;
            if (t >= 1 && !isActive) Active = false;
        }, delay: after);
        return fade;
    }

    /// <summary>
    /// Fades the node out and removes it. It can't be touched any more, and a later fade doesn't keep it.
    /// </summary>
    /// <param name="growth">What is added to the scale meanwhile. With 0, another animation may change the scale.</param>
    public Tween FadeAway(float seconds = .15f, float growth = 0)
    {
        fade?.End();
        Touchable = false;
        float startOpacity = Opacity, startScale = Scale;
        return Tween(seconds, t =>
        {
            Opacity = startOpacity * (1 - t);
            if (growth != 0) Scale = startScale + growth * t;
            if (t >= 1) Remove();
        });
    }
}
