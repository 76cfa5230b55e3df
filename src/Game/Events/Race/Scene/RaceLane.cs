namespace Zimoweave;

/// <summary>One racer: they hop along, and a flag stands where they have been at best.</summary>
public sealed class RaceLane : Node
{
    private static readonly Color gold = new(0xFFFFD45E);

    private readonly RaceLeaderboardEntry racer;
    private readonly Box runner;
    private readonly Node flag, shadow;
    private readonly Label name;
    private readonly Badge wins;
    private readonly int best;
    private readonly float left, speed = .87f + .33f * App.Current.Random.NextSingle();
    private float at, spin;

    public bool IsMe => racer.me;

    /// <param name="best">The longest row of all racers.</param>
    /// <param name="left">How much of the race is still to come: 0 shows how it ended.</param>
    public RaceLane(RaceLeaderboardEntry racer, int rank, int best, float left)
    {
        (this.racer, this.best, this.left, Touchable) = (racer, best, left, false);
        int shown = left > 0 ? racer.currentScore : racer.highScore;
        Children =
        [
            .. When(racer.highScore > 0, () => Medal(rank)),
            flag = new Node
            {
                Anchor = Place.Left, Active = left > 0 && racer.currentScore < racer.highScore,
                Offset = new(X(racer.highScore), 0), Pivot = Place.Center,
                Children =
                [
                    new Icon("triangular-flag", 84),
                    new Label($"{racer.highScore}") { FontSize = 34, Weight = 800, Color = Palette.Paper, Offset = new(4, -10) },
                ],
            },
            name = new Label(racer.name)
            {
                Anchor = Place.Left, FontSize = 42, Color = Palette.Paper, Outline = new(0x60A03820), OutlineWidth = 4,
                Plain = true,
            },
            shadow = new Box { Width = 70, Height = 18, Radius = 9, Fill = new Color(0x50802818), Anchor = Place.Left, Pivot = Place.Center },
            runner = new Box
            {
                Width = 96, Height = 96, Radius = 48, Fill = racer.me ? gold : Palette.Paper, Anchor = Place.Left,
                Pivot = Place.Center,
                Children = [.. InSeason(), new Icon(GameConstants.GetAvatarIcon(racer.avatar), 74)],
            },
            wins = new Badge($"{shown}", racer.me ? Palette.Sea : Palette.Grape) { Anchor = Place.Left, Pivot = Place.Center },
        ];
        Stand(shown);
    }

    /// <summary>A season may have them run in something of its own.</summary>
    private static Node[] InSeason() => SkinableResourceProvider.AssetFetch<string>("race-avatar") is { } icon
        ? [new Icon(icon, 150)] : [];

    private static Node Medal(int rank) => rank <= 3
        ? new Icon(rank == 1 ? "1st-place-medal" : rank == 2 ? "2nd-place-medal" : "3rd-place-medal", 70)
            { Anchor = Place.Left, Offset = new(8, 0) }
        : new Label($"#{rank}") { Anchor = Place.Left, Offset = new(18, 0), FontSize = 44, Weight = 800, Color = Palette.Paper };

    /// <summary>The field spreads out as time passes; in the end the leader is at the line.</summary>
    public static float PlaceOf(int score, int best, float left)
    {
        if (score == 0 || best == 0) return 0;
        float part = (float)score / best;
        return part - (part - .1f) * left / 1.1f;
    }

    private float X(int score) => RaceTrack.StartX + (RaceTrack.FinishX - RaceTrack.StartX) * PlaceOf(score, best, left);

    private void Stand(int score) => at = X(score);

    protected override void Update(float delta)
    {
        float hop = MathF.Abs(MathF.Sin(App.Current.Time * 4.2f * speed)) * (spin > 0 ? 0 : 1);
        (runner.Offset, runner.Shift) = (new(at, 0), new(0, 8 - 22 * hop));
        (runner.Turn, shadow.Offset, shadow.Scale) = (-spin, new(at, 52), 1 - .35f * hop);
        (wins.Offset, wins.Shift) = (new(at + 40, -34), runner.Shift);
        bool isBehind = at > (RaceTrack.StartX + RaceTrack.FinishX) / 2;
        name.Pivot = isBehind ? Place.Right : Place.Left;
        name.Offset = new(at + (isBehind ? -64 : 72), 6);
    }

    /// <summary>The row is broken: back to the start it rolls, and its flag stays where it was.</summary>
    public Steps PlayStreakLoss(int previous)
    {
        bool plants = flag.Active && previous >= racer.highScore;
        if (plants) flag.Scale = 0;
        float from = X(previous), to = X(0);
        wins.Text = $"{previous}";
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarDeflating);
        yield return Tween(1.3f, t => (at, spin) = (from + (to - from) * t, 9 * (1 - t) + .001f), Ease.InOut);
        (spin, wins.Text) = (0, "0");
        if (plants) yield return flag.Tween(.4f, t => flag.Scale = t, Ease.Back(2.5f));
        SpeechBubbleManager.Say(runner.Center - new Vector2(0, 40), Text.LiveOps("race_event_highscore"), 3);
        yield return Wait.Seconds(5);
        SpeechBubbleManager.Say(runner.Center - new Vector2(0, 40), Text.LiveOps("race_event_catchup"), 3);
    }
}
