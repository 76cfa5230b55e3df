namespace Zimoweave;

/// <summary>One lane of the track: its racer hops along, and a flag marks the racer's longest streak.</summary>
public sealed class RaceLane : Node
{
    private readonly RaceLeaderboardEntry racer;
    private readonly Runner runner;
    private readonly RaceFlag flag;
    private readonly Node sign, name;
    /// <summary>The confetti that the audience throws for the leader.</summary>
    private readonly Particles paper = new()
    {
        Width = Length.Fill, Height = Length.Fill, Gravity = 240, Drag = 2,
    };
    private readonly bool isCheered;
    private readonly int best;
    private readonly int shown;
    private readonly float left, depth, size;
    private RaceCourse course;
    /// <summary>Seconds until the next confetti.</summary>
    private float quiet;
    /// <summary>The distance of the racer's feet from the lane's lower edge.</summary>
    private const float Feet = 22;
    /// <summary>The distance of a name from the edge of the track, and from the middle of the racer.</summary>
    private const float Aside = 16, Beside = 84;
    /// <summary>The width that a name always has at the start. Short names fit into it.</summary>
    private const float Least = 200;
    private static readonly Color mine = new(0xFFFFE27A);
    private static readonly string[] medals = ["1st-place-medal", "2nd-place-medal", "3rd-place-medal"];

    /// <param name="best">The longest win streak of all racers.</param>
    /// <param name="left">The part of the race's time that is left; 0 shows the final result.</param>
    /// <param name="depth">0 for the far side of the track, 1 for the near one.</param>
    /// <param name="size">The scale of everything in this lane.</param>
    /// <param name="won">The prize for this rank. It is shown in the lane when the race is over.</param>
    public RaceLane(RaceLeaderboardEntry racer, int rank, int best, float left, float depth, float size, Color colour,
        List<Reward>? won = null)
    {
        this.racer = racer;
        this.best = best;
        this.left = left;
        this.depth = depth;
        this.size = size;
        bool isPaid = left <= 0 && rank <= medals.Length && won is { Count: > 0 };
        Touchable = isPaid;
        shown = left > 0 ? racer.currentScore : racer.highScore;
        Children =
        [
            flag = new RaceFlag(racer.highScore, 100 * size)
            {
                Anchor = Place.BottomLeft, Active = left > 0 && racer.currentScore < racer.highScore,
            },
            sign = new Node
            {
                Anchor = Place.Left, Offset = new(Aside, 0), Layout = Layout.Column(2),
                Children =
                [
                    .. When(isPaid, () => new RankBox((BoxesRank)rank, () => won, 84 * size) { Anchor = Place.Left }),
                    .. When(!isPaid && racer.highScore > 0, () => Medal(rank, 70 * size)), name = NameOf(racer),
                ],
            },
            runner = new Runner(racer, colour, 156 * size) { Anchor = Place.BottomLeft }, paper,
        ];
        isCheered = rank == 1 && shown > 0;
        runner.StreakFraction = best > 0 ? (float)shown / best : 0;
        runner.Wins = shown;
    }

    /// <summary>Lets the prizes of the first three appear, one after the other.</summary>
    protected override void OnShow()
    {
        if (sign.Find<RankBox>() is { } box)
            box.Tween(.35f, t => box.Scale = t, Ease.Back(2), delay: .4f + .1f * (int)box.Style);
    }

    /// <summary>Places everything in the lane, for the part of the track that can be seen.</summary>
    public void LayOut(RaceCourse on)
    {
        course = on;
        Width = on.Wide;
        flag.Offset = new(X(racer.highScore), -Feet * size);
        sign.Width = MathF.Max(Behind, Ahead);
        runner.Offset = new(X(shown), -Feet * size);
    }

    /// <summary>The room for the name behind the racer, and ahead of the racer and the flag.</summary>
    private float Behind => MathF.Max(Least, X(shown) - Beside * size - Aside);
    private float Ahead => course.Wide - Front - Aside;
    private float Front => X(flag.Active ? racer.highScore : shown) + Beside * size;

    /// <summary>
    /// Puts the name ahead of a racer who is still near the start if it is too long for the room behind. Before the
    /// first win of the race, all names stand ahead.
    /// </summary>
    protected override void OnArranged()
    {
        bool isAhead = Ahead > Behind && (best == 0 || name.ActualSize.X > Behind);
        name.Translation = new(isAhead ? Front - Aside : 0, 0);
        Find<RaceBubble>()?.PlaceBeside(Mouth, course.Wide);
    }

    /// <summary>Returns the sign with the racer's name.</summary>
    private static Box NameOf(RaceLeaderboardEntry racer) => new()
    {
        Anchor = Place.Left, Height = 54, Radius = 18, Padding = new(12, 0, 12, 0), Shadow = 6,
        Fill = racer.me ? mine : Palette.Paper,
        Children = [new NameLabel(racer.name) { FontSize = 40, Weight = 800 }],
    };

    private static Node Medal(int rank, float size) => rank switch
    {
        <= 3 => new Icon(medals[rank - 1], size) { Anchor = Place.Left },
        _ => new Label($"#{rank}")
        {
            Anchor = Place.Left, FontSize = size * .66f, Weight = 800, Color = Palette.Paper,
            OutlineColor = RaceTrack.Tartan.Darker(), OutlineWidth = 7,
        },
    };

    /// <summary>
    /// Returns how far a racer has come: 0 for the start, 1 for the finish line. The racers spread out as time passes,
    /// and at the end the leader is at the finish line.
    /// </summary>
    public static float ProgressOf(int score, int best, float left)
    {
        if (score <= 0 || best <= 0) return 0;
        float part = MathF.Min(1, (float)score / best);
        return part - (part - .1f) * left / 1.1f;
    }

    private float X(int score) => course.ToScreenX(
        course.Start + (course.Finish - course.Start) * ProgressOf(score, best, left), depth);

    /// <summary>Throws confetti for the leader again and again.</summary>
    protected override void Update(float delta)
    {
        if (!isCheered || (quiet -= delta) > 0) return;
        quiet = .7f;
        paper.Burst(paper.ToLocal(runner.Head) + new Vector2(-20, 10), 9, 380, 25, 1.5f, Palette.Confetti);
    }

    /// <summary>
    /// Shows a lost streak: the racer rolls back to the start, and the flag stays at the longest streak. A racer who
    /// has won again since then runs forward afterwards.
    /// </summary>
    public Steps PlayStreakLoss(int previous)
    {
        bool plants = flag.Active && previous >= racer.highScore;
        if (plants) flag.Scale = 0;
        runner.Wins = previous;
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarDeflating);
        yield return Tween(1.3f, t =>
        {
            runner.Translation = new(X(previous) + (X(0) - X(previous)) * t - X(shown), 0);
            runner.Roll = 9 * (1 - t);
        }, Ease.InOut);
        runner.Wins = shown;
        if (shown > 0)
            yield return Tween(.6f, t => runner.Translation = new((X(0) - X(shown)) * (1 - t), 0), Ease.InOut);
        if (plants) yield return flag.Tween(.4f, t => flag.Scale = t, Ease.Back(2.5f));
        Say("race_event_highscore");
        yield return Wait.Seconds(5);
        Say("race_event_catchup");
    }

    /// <summary>
    /// Lets the player's racer say how many wins it takes to overtake the next racer, and which rank that brings.
    /// </summary>
    public Steps SayNextGoal(IReadOnlyList<RaceLeaderboardEntry> racers)
    {
        yield return Wait.Seconds(1);
        var front = racers.TakeWhile(one => !one.me).ToArray();
        if (front.Length == 0) Say("race_event_lead");
        else
        {
            int row = front[^1].highScore + 1, rank = 1 + front.Count(one => one.highScore >= row);
            Say("race_event_chase", ("NUMBER", row - racer.currentScore), ("RANK", rank));
        }
    }

    /// <summary>
    /// The point at which a speech bubble begins: at the racer, or at the flag if the bubble would hide it.
    /// </summary>
    private Vector2 Mouth =>
        new(flag.Active && X(racer.highScore) < course.Wide / 2 ? X(racer.highScore) : runner.Offset.X,
            ActualSize.Y / 2);

    private void Say(string key, params (string, object?)[] values)
    {
        Order = 1;                                                      // draws the speech bubble above the next lane
        Add(new RaceBubble(Text.LiveOps(key, values), Mouth, course.Wide, size, sign));
    }
}
