namespace Zimoweave;

/// <summary>The motions of the characters in the story's pictures, and the poses of Zimo.</summary>
public static class ComicMotions
{
    private static readonly Dictionary<string, ZimoPose> poses = new()
    {
        ["Look"] = ZimoPose.Look, ["Cheer"] = ZimoPose.Cheer, ["Sorry"] = ZimoPose.Sorry, ["Point"] = ZimoPose.Point,
        ["Sleep"] = ZimoPose.Sleep, ["Wave"] = ZimoPose.Wave,
        // A worried look at what is lost, with an arm already raised to mend it.
        ["Dare"] = new()
        {
            Lean = .04f, Tilt = .08f, Wings = .2f, Feelers = -.1f, LeftArm = -.3f, RightArm = 1.5f, Reach = .7f,
            Gaze = V(11, -3), Smile = .75f, Worry = .75f,
        },
        // In the air, with both hands at the thread.
        ["Weave"] = new()
        {
            Hop = 60, Lean = .12f, Tilt = .08f, Wings = .5f, Feelers = .1f, LeftArm = .5f, RightArm = 1.45f,
            Reach = .75f, Gaze = V(12, 2), Smile = .9f, Mouth = .14f,
        },
        // Looks at the player with a question.
        ["Ask"] = new()
        {
            Nod = 6, Tilt = -.13f, Wings = .1f, Feelers = .1f, LeftArm = 1.75f, RightArm = 1.75f, Reach = .85f,
            Gaze = V(0, 3), Smile = .9f, Mouth = .3f, Worry = .35f,
        },
        ["Dance"] = ZimoPose.Cheer with { Hop = 24, Lean = .16f, Tilt = -.17f, Wings = .5f, RightArm = .9f },
        ["Jump"] = ZimoPose.Cheer with { Hop = 176, Wings = .6f, Feelers = -.15f },
    };

    private static readonly Dictionary<string, Func<float, Motion>> motions = new()
    {
        ["Bob"] = phase => Moves.Bob(7, 3.6f + phase), ["Sway"] = phase => Moves.Sway(.05f, 4 + phase, phase),
        ["Twinkle"] = phase => Moves.Twinkle(2 + phase, phase), ["Rise"] = phase => Moves.Rise(120, 4, phase),
        ["Flutter"] = phase => Moves.Orbit(46, 20, 5 + phase, phase),
        ["Drift"] = phase => t => new(V(34 * MathF.Sin(t * .22f + phase * 6), 0)),
        ["Sail"] = _ => t => new(V(0, 6 * MathF.Sin(t * 1.6f))),  // the same for all, because they sit in one boat
        ["Hop"] = phase => t => new(V(0, -22 * MathF.Abs(MathF.Sin(t * 2.8f + phase * 6)))),
        ["Breathe"] = phase => t => new(V(0, 3 * MathF.Sin(t * 1.7f + phase * 6))),
        ["Shiver"] = _ => t => new(V(2.5f * MathF.Sin(t * 31), 0)),
    };

    public static ZimoPose PoseOf(ComicActor zimo) => poses.GetValueOrDefault(zimo.pose ?? "", ZimoPose.Stand);

    /// <summary>
    /// Returns the motion of an actor. It depends on the actor's position, so that neighbours don't move in step.
    /// </summary>
    public static Motion? MotionOf(ComicActor actor) =>
        motions.GetValueOrDefault(actor.does ?? "")?.Invoke(actor.x * .0137f % 1);
}
