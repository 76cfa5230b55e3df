namespace Zimoweave;

/// <summary>
/// Adds movements and sounds to the clip of a film. All times count from the start of the clip. A movement starts from
/// where the node is at that time.
/// </summary>
internal static class ClipMovements
{
    /// <summary>Moves a character to a place, in hops if a height for them is given.</summary>
    public static Clip MoveTo(this Clip clip, float start, float seconds, Node node, float x, float y,
        float hop = 0, int hops = 1, Curve? curve = null)
    {
        Vector2? from = null;
        var to = V(Film.OffStageX(x), y);
        return clip.Track(start, start + seconds, t =>
        {
            from ??= node.Translation;
            node.Translation = Vector2.Lerp(from.Value, to, t) - V(0, hop * MathF.Abs(MathF.Sin(t * hops * MathF.PI)));
        }, curve ?? Ease.InOut);
    }

    public static Clip RotateTo(this Clip clip, float start, float seconds, Node node, float angle,
        Curve? curve = null) =>
        clip.AnimateValue(start, seconds, () => node.Rotation, value => node.Rotation = value, angle, curve);

    public static Clip ScaleTo(this Clip clip, float start, float seconds, Node node, float scale,
        Curve? curve = null) =>
        clip.AnimateValue(start, seconds, () => node.Scale, value => node.Scale = value, scale, curve ?? Ease.OutBack);

    public static Clip Fade(this Clip clip, float start, float seconds, Node node, float opacity) =>
        clip.AnimateValue(start, seconds, () => node.Opacity, value => node.Opacity = value, opacity, null);

    /// <summary>Changes any value from what it is at the start of the movement.</summary>
    public static Clip AnimateValue(this Clip clip, float start, float seconds, Func<float> read,
        Action<float> set, float to, Curve? curve = null)
    {
        float? from = null;
        return clip.Track(start, start + seconds, t =>
        {
            from ??= read();
            set(from.Value + (to - from.Value) * t);
        }, curve ?? Ease.InOut);
    }

    /// <summary>Turns a character to and fro until it is still again, to make it shiver, nod or laugh.</summary>
    public static Clip Shake(this Clip clip, float start, float seconds, Node node, float angle, int swings = 4)
    {
        float? from = null;
        return clip.Track(start, start + seconds, t =>
        {
            from ??= node.Rotation;
            node.Rotation = from.Value + angle * t;
        }, Ease.Punch(swings));
    }

    public static Clip Pose(this Clip clip, float time, Zimo zimo, ZimoPose pose, float seconds = .3f) =>
        clip.Call(time, () => zimo.TakePose(pose, seconds));

    /// <param name="index">Which variant of the sound is played, or which note of a scale; -1 for any.</param>
    public static Clip Sound(this Clip clip, float time, AudioType sound, int index = -1) =>
        clip.Call(time, () => AudioManager.Instance.PlaySoundWithIndex(sound, index));
}

/// <summary>The numbers of Zimo's voice sounds.</summary>
internal static class ZimoVoice
{
    public const int Hello = 0, Joy = 1, Hm = 2, OhNo = 3, Wow = 4, Yawn = 5;
}
