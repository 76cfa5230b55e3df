namespace Zimoweave;

/// <summary>One lane of the track: its racer hops along, and a flag marks the racer's longest streak.</summary>
public sealed class RaceLane : Node
{
    private readonly RaceLeaderboardEntry racer;
    private readonly Runner runner;
    private readonly RaceFlag flag;
    private readonly Node signArea, name;
    /// <summary>The confetti that the audience throws for the leader.</summary>
    private readonly Particles confetti = new()
    {
        Width = Length.Fill, Height = Length.Fill, Gravity = 240, Drag = 2,
    };
    private readonly bool isCheered;
    private readonly int longestStreak;
    private readonly int shownStreak;
    private readonly float left, depth, size;
    private RaceCourse course;
    /// <summary>Seconds until the next confetti.</summary>
    private float nextConfettiIn;
    /// <summary>The distance of the racer's feet from the lane's lower edge.</summary>
    private const float FeetHeight = 22;
    /// <summary>The distance of a name from the edge of the track, and from the middle of the racer.</summary>
    private const float NameMargin = 16, NameDistance = 84;
    /// <summary>The width that a name always has at the start. Short names fit into it.</summary>
    private const float MinNameWidth = 200;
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
        this.longestStreak = best;
        this.left = left;
        this.depth = depth;
        this.size = size;
        bool isPaid = left <= 0 && rank <= medals.Length && won is { Count: > 0 };
        Touchable = isPaid;
        shownStreak = left > 0 ? racer.currentScore : racer.highScore;
        flag = new RaceFlag(racer.highScore, 100 * size)
        {
            Anchor = Place.BottomLeft, Active = left > 0 && racer.currentScore < racer.highScore,
        };
        name = MakeNameSign(racer);
        signArea = new Node
        {
            Anchor = Place.Left, Offset = new(NameMargin, 0), Layout = Layout.Column(2),
            Children =
            [
                .. When(isPaid, () => new RankBox((BoxesRank)rank, () => won, 84 * size) { Anchor = Place.Left }),
                .. When(!isPaid && racer.highScore > 0, () => MakeMedal(rank, 70 * size)),
                name,
            ],
        };
        runner = new Runner(racer, colour, 156 * size) { Anchor = Place.BottomLeft };
        Children = [flag, signArea, runner, confetti];
        isCheered = rank == 1 && shownStreak > 0;
        runner.StreakFraction = best > 0 ? (float)shownStreak / best : 0;
        runner.Wins = shownStreak;
    }

    /// <summary>Lets the prizes of the first three appear, one after the other.</summary>
    protected override void OnShow()
    {
        if (signArea.Find<RankBox>() is { } box)
            box.Tween(.35f, t => box.Scale = t, Ease.Back(2), delay: .4f + .1f * (int)box.Style);
    }

    /// <summary>Places everything in the lane, for the part of the track that can be seen.</summary>
    public void LayOut(RaceCourse on)
    {
        course = on;
        Width = on.Wide;
        flag.Offset = new(GetX(racer.highScore), -FeetHeight * size);
        signArea.Width = MathF.Max(RoomBehind, RoomAhead);
        runner.Offset = new(GetX(shownStreak), -FeetHeight * size);
    }

    /// <summary>The room for the name behind the racer, and ahead of the racer and the flag.</summary>
    private float RoomBehind => MathF.Max(MinNameWidth, GetX(shownStreak) - NameDistance * size - NameMargin);
    private float RoomAhead => course.Wide - FrontX - NameMargin;
    private float FrontX => GetX(flag.Active ? racer.highScore : shownStreak) + NameDistance * size;

    /// <summary>
    /// Puts the name ahead of a racer who is still near the start if it is too long for the room behind. Before the
    /// first win of the race, all names stand ahead.
    /// </summary>
    protected override void OnArranged()
    {
        bool isAhead = RoomAhead > RoomBehind && (longestStreak == 0 || name.ActualSize.X > RoomBehind);
        name.Translation = new(isAhead ? FrontX - NameMargin : 0, 0);
        Find<RaceBubble>()?.PlaceBeside(BubbleStart, course.Wide);
    }

    /// <summary>Returns the sign with the racer's name.</summary>
    private static Box MakeNameSign(RaceLeaderboardEntry racer) => new()
    {
        Anchor = Place.Left, Height = 54, Radius = 18, Padding = new(12, 0, 12, 0), Shadow = 6,
        Fill = racer.me ? mine : Palette.Paper,
        Children = [new NameLabel(racer.name) { FontSize = 40, Weight = 800 }],
    };

    private static Node MakeMedal(int rank, float size) => rank switch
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

    private float GetX(int score) => course.ToScreenX(
        course.Start + (course.Finish - course.Start) * ProgressOf(score, longestStreak, left), depth);

    /// <summary>Throws confetti for the leader again and again.</summary>
    protected override void Update(float delta)
    {
        if (!isCheered) return;
        nextConfettiIn -= delta;
        if (nextConfettiIn > 0) return;
        nextConfettiIn = .7f;
        confetti.Burst(confetti.ToLocal(runner.HeadPosition)
            + new Vector2(-20, 10), 9, 380, 25, 1.5f, Palette.Confetti);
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
            runner.Translation = new(GetX(previous) + (GetX(0) - GetX(previous)) * t - GetX(shownStreak), 0);
            runner.Roll = 9 * (1 - t);
        }, Ease.InOut);
        runner.Wins = shownStreak;
        if (shownStreak > 0)
            yield return Tween(.6f, t =>
                runner.Translation = new((GetX(0) - GetX(shownStreak)) * (1 - t), 0), Ease.InOut);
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
        var ahead = racers.TakeWhile(other => !other.me).ToArray();
        if (ahead.Length == 0)
        {
            Say("race_event_lead");
            yield break;
        }
        int neededStreak = ahead[^1].highScore + 1, newRank = 1 + ahead.Count(other => other.highScore >= neededStreak);
        Say("race_event_chase", ("NUMBER", neededStreak - racer.currentScore), ("RANK", newRank));
    }

    /// <summary>
    /// The point at which a speech bubble begins: at the racer, or at the flag if the bubble would hide it.
    /// </summary>
    private Vector2 BubbleStart =>
        new(flag.Active && GetX(racer.highScore) < course.Wide / 2 ? GetX(racer.highScore) : runner.Offset.X,
            ActualSize.Y / 2);

    private void Say(string key, params (string, object?)[] values)
    {
        Order = 1;                                                      // draws the speech bubble above the next lane
        Add(new RaceBubble(Text.LiveOps(key, values), BubbleStart, course.Wide, size, signArea));
    }
}
