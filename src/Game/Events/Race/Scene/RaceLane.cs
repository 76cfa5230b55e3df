namespace Zimoweave;

/// <summary>One racer: they hop along, and a flag stands where they have been at best.</summary>
public sealed class RaceLane : Node
{
    private readonly RaceLeaderboardEntry racer;
    private readonly Runner runner;
    private readonly RaceFlag flag;
    private readonly Node sign, name;
    /// <summary>From the stands, for who leads.</summary>
    private readonly Particles paper = new()
    {
        Width = Length.Fill, Height = Length.Fill, Gravity = 240, Drag = 2,
    };
    private readonly bool isCheered;
    private readonly int best;
    private readonly int shown;
    private readonly float left, depth, size;
    private RaceCourse course;
    /// <summary>Seconds until more paper flies.</summary>
    private float quiet;
    /// <summary>So far above the lane's lower edge they run.</summary>
    private const float Feet = 22;
    /// <summary>A name keeps so far from the edge, and from the middle of who runs there.</summary>
    private const float Aside = 16, Beside = 84;
    /// <summary>Short names have always room at the start.</summary>
    private const float Least = 200;
    private static readonly Color mine = new(0xFFFFE27A);
    private static readonly string[] medals = ["1st-place-medal", "2nd-place-medal", "3rd-place-medal"];

    /// <param name="best">The longest row of all racers.</param>
    /// <param name="left">How much of the race is still to come: 0 shows how it ended.</param>
    /// <param name="depth">0: the far side of the track, 1: the near one.</param>
    /// <param name="size">How large things are there.</param>
    /// <param name="won">What the place brings: it stands there when the race is over.</param>
    public RaceLane(RaceLeaderboardEntry racer, int rank, int best, float left, float depth, float size, Color colour,
        List<Reward>? won = null)
    {
        (this.racer, this.best, this.left, this.depth, this.size) = (racer, best, left, depth, size);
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
        runner.Lead = best > 0 ? (float)shown / best : 0;
        runner.Wins = shown;
    }

    /// <summary>What the first ones have won comes one after another.</summary>
    protected override void OnShow()
    {
        if (sign.Find<RankBox>() is { } box)
            box.Tween(.35f, t => box.Scale = t, Ease.Back(2), delay: .4f + .1f * (int)box.Dress);
    }

    /// <summary>The window shows so much of the track.</summary>
    public void Lie(RaceCourse on)
    {
        (course, Width) = (on, on.Wide);
        flag.Offset = new(X(racer.highScore), -Feet * size);
        sign.Width = MathF.Max(Behind, Ahead);
        runner.Offset = new(X(shown), -Feet * size);
    }

    /// <summary>The room for a name on either side of the racer and their flag.</summary>
    private float Behind => MathF.Max(Least, X(shown) - Beside * size - Aside);
    private float Ahead => course.Wide - Front - Aside;
    private float Front => X(flag.Active ? racer.highScore : shown) + Beside * size;

    /// <summary>
    /// Who is still at the start has no room for a long name behind them: it lies on the free track, as all names do
    /// before the first one has won.
    /// </summary>
    protected override void OnArranged()
    {
        bool isAhead = Ahead > Behind && (best == 0 || name.Extent.X > Behind);
        name.Shift = new(isAhead ? Front - Aside : 0, 0);
        Find<RaceWords>()?.LieBeside(Mouth, course.Wide);
    }

    /// <summary>Who runs here, where nobody runs.</summary>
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
            Outline = RaceTrack.Tartan.Deep(), OutlineWidth = 7,
        },
    };

    /// <summary>The field spreads out as time passes; in the end the leader is at the line.</summary>
    public static float PlaceOf(int score, int best, float left)
    {
        if (score <= 0 || best <= 0) return 0;
        float part = MathF.Min(1, (float)score / best);
        return part - (part - .1f) * left / 1.1f;
    }

    private float X(int score) => course.Seen(
        course.Start + (course.Finish - course.Start) * PlaceOf(score, best, left), depth);

    /// <summary>Who leads is cheered all the time.</summary>
    protected override void Update(float delta)
    {
        if (!isCheered || (quiet -= delta) > 0) return;
        quiet = .7f;
        paper.Burst(paper.ToLocal(runner.Head) + new Vector2(-20, 10), 9, 380, 25, 1.5f, Palette.Confetti);
    }

    /// <summary>
    /// The row is broken: back to the start it rolls, and its flag stays where it was. Who has won again since runs on.
    /// </summary>
    public Steps PlayStreakLoss(int previous)
    {
        bool plants = flag.Active && previous >= racer.highScore;
        if (plants) flag.Scale = 0;
        runner.Wins = previous;
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarDeflating);
        yield return Tween(1.3f, t =>
        {
            runner.Shift = new(X(previous) + (X(0) - X(previous)) * t - X(shown), 0);
            runner.Roll = 9 * (1 - t);
        }, Ease.InOut);
        runner.Wins = shown;
        if (shown > 0) yield return Tween(.6f, t => runner.Shift = new((X(0) - X(shown)) * (1 - t), 0), Ease.InOut);
        if (plants) yield return flag.Tween(.4f, t => flag.Scale = t, Ease.Back(2.5f));
        Say("race_event_highscore");
        yield return Wait.Seconds(5);
        Say("race_event_catchup");
    }

    /// <summary>What the next wins will do: past the one in front, and past all who have come as far.</summary>
    public Steps Plan(IReadOnlyList<RaceLeaderboardEntry> racers)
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

    /// <summary>Words begin here: beside the runner, or beyond the flag, which they would hide.</summary>
    private Vector2 Mouth =>
        new(flag.Active && X(racer.highScore) < course.Wide / 2 ? X(racer.highScore) : runner.Offset.X, Extent.Y / 2);

    private void Say(string key, params (string, object?)[] values)
    {
        Order = 1;                                                      // over the heads of the next lane
        Add(new RaceWords(Text.LiveOps(key, values), Mouth, course.Wide, size, sign));
    }
}
