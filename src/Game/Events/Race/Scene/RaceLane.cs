namespace Zimoweave;

/// <summary>One lane of the track: its racer hops along, and a flag marks the racer's longest streak.</summary>
public sealed class RaceLane : Node
{
    /// <summary>The distance of the racer's feet from the lane's lower edge.</summary>
    private const float FeetHeight = 22;
    /// <summary>The distance of a name from the edge of the track, and from the middle of the racer.</summary>
    private const float NameMargin = 16, NameDistance = 84;
    /// <summary>The width that a name always has at the start. Short names fit into it.</summary>
    private const float MinNameWidth = 200;
    private static readonly Color ownNameColour = new(0xFFFFE27A);

    private readonly RaceLeaderboardEntry racer;
    private readonly Runner runner;
    private readonly RaceFlag flag;
    private readonly Node signArea, name;
    /// <summary>The confetti that the audience throws for the leader.</summary>
    private readonly Particles confetti = new() { Size = Length.Fill, Gravity = 240, Drag = 2 };
    private readonly bool isCheered;
    private readonly int longestStreak, shownStreak;
    private readonly float remainingFraction, depth, scale;
    private RaceCourse course;
    /// <summary>Seconds until the next confetti.</summary>
    private float nextConfettiIn;

    /// <param name="longestStreak">The longest win streak of all racers.</param>
    /// <param name="remainingFraction">The part of the race's time that is left; 0 shows the final result.</param>
    /// <param name="depth">0 for the far side of the track, 1 for the near one.</param>
    /// <param name="scale">The scale of everything in this lane.</param>
    /// <param name="prize">The prize for this rank. It is shown in the lane when the race is over.</param>
    public RaceLane(RaceLeaderboardEntry racer, int rank, int longestStreak, float remainingFraction, float depth,
        float scale, Color colour, List<Reward>? prize = null)
    {
        this.racer = racer;
        this.longestStreak = longestStreak;
        this.remainingFraction = remainingFraction;
        this.depth = depth;
        this.scale = scale;
        bool hasBox = remainingFraction <= 0 && rank <= RankMedals.Icons.Length && prize is { Count: > 0 };
        Touchable = hasBox;
        shownStreak = remainingFraction > 0 ? racer.currentScore : racer.highScore;
        flag = new RaceFlag(racer.highScore, 100 * scale)
        {
            Anchor = Place.BottomLeft, Active = remainingFraction > 0 && racer.currentScore < racer.highScore,
        };
        name = MakeNameSign(racer);
        signArea = new Node
        {
            Anchor = Place.Left, Offset = new(NameMargin, 0), Layout = Layout.Column(2),
            Children =
            [
                .. When(hasBox, () => new RankBox((BoxesRank)rank, () => prize, 84 * scale) { Anchor = Place.Left }),
                .. When(!hasBox && racer.highScore > 0, () => MakeMedal(rank, 70 * scale)),
                name,
            ],
        };
        runner = new Runner(racer, colour, 156 * scale) { Anchor = Place.BottomLeft };
        Children = [flag, signArea, runner, confetti];
        isCheered = rank == 1 && shownStreak > 0;
        runner.StreakFraction = longestStreak > 0 ? (float)shownStreak / longestStreak : 0;
        runner.Wins = shownStreak;
    }

    /// <summary>Lets the prizes of the first three appear, one after the other.</summary>
    protected override void OnShow()
    {
        if (signArea.Find<RankBox>() is { } box)
            box.GrowIn(.35f, overshoot: 2, after: .4f + .1f * (int)box.Style);
    }

    /// <summary>Places everything in the lane, for the part of the track that can be seen.</summary>
    public void LayOut(RaceCourse course)
    {
        this.course = course;
        Width = course.Width;
        flag.Offset = new(GetX(racer.highScore), -FeetHeight * scale);
        signArea.Width = MathF.Max(SpaceBehind, SpaceAhead);
        runner.Offset = new(GetX(shownStreak), -FeetHeight * scale);
    }

    /// <summary>The room for the name behind the racer, and ahead of the racer and the flag.</summary>
    private float SpaceBehind => MathF.Max(MinNameWidth, GetX(shownStreak) - NameDistance * scale - NameMargin);
    private float SpaceAhead => course.Width - FrontX - NameMargin;
    private float FrontX => GetX(flag.Active ? racer.highScore : shownStreak) + NameDistance * scale;

    /// <summary>
    /// Puts the name ahead of a racer who is still near the start if it is too long for the room behind. Before the
    /// first win of the race, all names stand ahead.
    /// </summary>
    protected override void OnArranged()
    {
        bool isAhead = SpaceAhead > SpaceBehind && (longestStreak == 0 || name.ActualSize.X > SpaceBehind);
        name.Translation = new(isAhead ? FrontX - NameMargin : 0, 0);
        Find<RaceBubble>()?.PlaceBeside(BubblePosition, course.Width);
    }

    /// <summary>Returns the sign with the racer's name.</summary>
    private static Box MakeNameSign(RaceLeaderboardEntry racer) => new()
    {
        Anchor = Place.Left, Height = 54, Radius = 18, Padding = new(12, 0, 12, 0), Shadow = 6,
        Fill = racer.me ? ownNameColour : Palette.Paper,
        Children = [new NameLabel(racer.name) { FontSize = 40, Weight = 800 }],
    };

    private static Node MakeMedal(int rank, float size)
    {
        if (rank <= RankMedals.Icons.Length) return new Icon(RankMedals.Icons[rank - 1], size) { Anchor = Place.Left };
        return new Label($"#{rank}")
        {
            Anchor = Place.Left, FontSize = size * .66f, Weight = 800, Colour = Palette.Paper,
            OutlineColour = Tone.Red.Rim, OutlineWidth = 7,
        };
    }

    /// <summary>
    /// Returns how far a racer has come: 0 for the start, 1 for the finish line. The racers spread out as time passes,
    /// and at the end the leader is at the finish line.
    /// </summary>
    public static float ProgressOf(int score, int longestStreak, float remainingFraction)
    {
        if (score <= 0 || longestStreak <= 0) return 0;
        // When the race begins, all racers with a win are close together: they have come 9 to 18 % of the way.
        float fraction = MathF.Min(1, (float)score / longestStreak);
        return fraction - (fraction - .1f) * remainingFraction / 1.1f;
    }

    private float GetX(int score)
    {
        float progress = ProgressOf(score, longestStreak, remainingFraction);
        return course.ToScreenX(course.StartX + (course.FinishX - course.StartX) * progress, depth);
    }

    protected override bool IsAmbient => true;
    /// <summary>Throws confetti for the leader again and again.</summary>
    protected override void Update(float delta)
    {
        if (!isCheered) return;
        nextConfettiIn -= delta;
        if (nextConfettiIn > 0) return;
        nextConfettiIn = .7f;
        var start = confetti.ToLocal(runner.HeadPosition) + new Vector2(-20, 10);
        confetti.Burst(start, 9, 380, 25, 1.5f, Palette.Confetti);
    }

    /// <summary>
    /// Shows a lost streak: the racer rolls back to the start, and the flag stays at the longest streak. A racer who
    /// has won again since then runs forward afterwards.
    /// </summary>
    public Steps PlayStreakLoss(int lostStreak)
    {
        bool showsFlag = flag.Active && lostStreak >= racer.highScore;
        if (showsFlag) flag.Scale = 0;
        runner.Wins = lostStreak;
        yield return Wait.Layout;  // positions depend on the window's width
        MoveRunnerTo(GetX(lostStreak));
        yield return PopupBase.ArrivalAround(this);
        // The player may be at another window.
        yield return Wait.Until(() => WebServiceController.Instance.MayPay(needsPlayer: true) == PayAnswer.Yes);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarDeflating);
        yield return Tween(1.3f, t =>
        {
            MoveRunnerTo(GetX(lostStreak) + (GetX(0) - GetX(lostStreak)) * t);
            runner.Roll = 9 * (1 - t);
        }, Ease.InOut);
        runner.Wins = shownStreak;
        if (shownStreak > 0)
            yield return Tween(.6f, t => MoveRunnerTo(GetX(0) + (GetX(shownStreak) - GetX(0)) * t), Ease.InOut);
        if (showsFlag) yield return flag.GrowIn(.4f, overshoot: 2.5f);
        Say("race_event_highscore");
        if (shownStreak > 0) yield break;  // the racer is already off again
        yield return Wait.Seconds(5);
        Say("race_event_catchup");
    }

    private void MoveRunnerTo(float x) => runner.Translation = new(x - GetX(shownStreak), 0);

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
        int neededStreak = ahead[^1].highScore + 1;
        int newRank = 1 + ahead.Count(other => other.highScore >= neededStreak);
        Say("race_event_chase", ("NUMBER", neededStreak - racer.currentScore), ("RANK", newRank));
    }

    /// <summary>
    /// The point at which a speech bubble begins: at the racer, or at the flag if the bubble would hide it.
    /// </summary>
    private Vector2 BubblePosition
    {
        get
        {
            float flagX = GetX(racer.highScore);
            bool startsAtFlag = flag.Active && flagX < course.Width / 2;
            return new(startsAtFlag ? flagX : runner.Offset.X, ActualSize.Y / 2);
        }
    }

    private void Say(string key, params NamedValues values)
    {
        Order = 1;  // draws the speech bubble above the next lane
        bool isNameAhead = name.Translation.X > 0;
        Add(new RaceBubble(Text.LiveOps(key, values), BubblePosition, course.Width, scale, signArea,
            isNameAhead ? name : null));
    }
}
