namespace Zimoweave;

/// <summary>
/// Shows how many levels the player has won in a row, which flames are lit, and what the streak pays: coins, and points
/// for the weekly leaderboard. On the map, a tap explains the streak.
/// </summary>
public sealed class HotStreakProgressBar : ZimoButton
{
    private const float FlamesWidth = 450, BurnTime = .45f;

    private readonly Label countLabel =
        new() { FontSize = 66, Weight = 800, Colour = Palette.Paper, OutlineWidth = 10 };
    private readonly Label coins = new() { FontSize = 46, Weight = 800, Anchor = Place.Left };
    private readonly Label points = new() { FontSize = 46, Weight = 800, Anchor = Place.Left };
    private readonly Badge videoMultiplierBadge =
        new("", Palette.Leaf) { IgnoresLayout = false, Offset = default, Anchor = Place.Center };
    private readonly HotStreakPoint[] flames;
    private readonly int wins;
    private bool isAtStake, isLost;
    /// <summary>True if the bar shows what a won level has paid.</summary>
    private bool isPaid;
    /// <summary>By how much a video multiplies the bonus that the bar shows; 1 without a video.</summary>
    private int videoFactor;
    private Countdown? countdown;

    private static HotStreakController Streak => HotStreakController.Instance;
    /// <summary>The multiplier that the player has got for a video, and how long it lasts.</summary>
    private static CoinMultiplierAdData VideoMultiplier => Player.AdsSave.CoinMultiplierAdData;

    /// <summary>The labels from which coins and points fly.</summary>
    public Node Coins => coins;
    public Node Points => points;
    public int CoinsToGive => Streak.GetCurrentCoinBonus();

    /// <summary>Creates the bar. Returns null if the streak is locked, or doesn't count in this level.</summary>
    public static HotStreakProgressBar? Make(int wins) =>
        Streak.active ? new(wins, Streak.ApplyMultiplierIfActive(1)) : null;

    /// <summary>
    /// Creates the bar as it was before a win, so that the win can be shown afterwards. If the win lights another
    /// flame, the bar first shows the basic bonus, which the flame then multiplies. If a video has multiplied the pay
    /// of the level, it counts even if its time is up by now.
    /// </summary>
    public static HotStreakProgressBar? MakeForWin(int wins)
    {
        if (!Streak.active) return null;
        int videoFactor = Game.levelStats.CoinsFromEarlierAd > 0
            ? VideoMultiplier.MultiplierAmount : Streak.ApplyMultiplierIfActive(1);
        var bar = new HotStreakProgressBar(wins - 1, videoFactor) { isPaid = true };
        if (Streak.LightsFlame(wins))
            bar.ShowBonus(Streak.configData.streakBaseCoinValue, ConfigVariables.WeeklyLeaderboardStreakBaseScore);
        return bar;
    }

    private HotStreakProgressBar(int wins, int videoFactor)
    {
        var factors = Streak.configData.streakLevelRewards!;
        this.wins = wins;
        this.videoFactor = videoFactor;
        Width = 780;
        Radius = 48;
        Fill = Palette.Cream;
        Padding = new(18, 0, 30, 0);
        Layout = Layout.Row(14);
        float flameWidth = MathF.Min(90, FlamesWidth / factors.Count);
        flames = [.. factors.Select((factor, i) =>
            new HotStreakPoint(i, factor * videoFactor, flameWidth, flameWidth))];
        countLabel.OutlineColour = Tone.Warm.Edge;
        videoMultiplierBadge.Active = VideoMultiplier.IsMultiplierActive;
        Children =
        [
            new Node
            {
                Width = 124, Height = Length.Fill,
                Children =
                [
                    new Icon("fire", 128) { Offset = new(0, -6) },
                    new Node { Offset = new(0, 22), Children = [countLabel] },
                ],
            },
            new Node
            {
                Width = Length.Fill, Layout = Layout.Column(4),
                Children = [new Node { Layout = Layout.Row(), Children = flames }, videoMultiplierBadge],
            },
            new Node { Layout = Layout.Column(2), Children = [coins, points] },
        ];
        ShowState(wins);
        if (!GameManager.IsOnMap) return;
        Add(new Icon("information", 48) { IgnoresLayout = true, Anchor = Place.TopRight, Offset = new(6, -10) });
        SetOnClickEvent(() => PopupManager.Instance.ShowPopupNow(PopupType.HotStreak,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "HotStreak")));
    }

    protected override void OnShow()
    {
        CountDown();
        if (isAtStake && !isLost) Start(LoseStreak());
    }

    private void CountDown()
    {
        countdown?.End();
        bool wasMultiplied = videoMultiplierBadge.Active;
        videoMultiplierBadge.Active = VideoMultiplier.IsMultiplierActive;
        if (wasMultiplied && !videoMultiplierBadge.Active && !isPaid) ShowUsualFactors();
        Height = videoMultiplierBadge.Active ? 232 : 176;
        if (!videoMultiplierBadge.Active) return;
        countdown = CountDownTo(VideoMultiplier.LastDatePlayed, CountDown,
            left => videoMultiplierBadge.Text = $"x{VideoMultiplier.MultiplierAmount} · {Util.TimeSpanToString(left)}",
            () => Util.DateNow);
    }

    /// <summary>Called when the video's multiplier is over: the next level pays the usual bonus again.</summary>
    private void ShowUsualFactors()
    {
        bool showsPoints = points.Active;
        videoFactor = 1;
        foreach (var (flame, factor) in flames.Zip(Streak.configData.streakLevelRewards!)) flame.SetPoint(factor);
        ShowNumbers(wins);
        points.Active = showsPoints;
    }

    /// <summary>
    /// Marks the streak as at stake: after a second its flames go out, and come back if the player continues. The
    /// points are hidden, because the popup shows them in a tile of their own.
    /// </summary>
    public HotStreakProgressBar WithLossWarning()
    {
        isAtStake = true;
        points.Active = false;
        return this;
    }

    private Steps LoseStreak()
    {
        yield return Wait.RealSeconds(1);
        if (!isAtStake) yield break;
        isLost = true;
        Tween(BurnTime, t => FillFlames(wins * (1 - t)));
    }

    /// <summary>
    /// Called when the player continues. Returns false if the flames were still burning, and true if they have to light
    /// up again.
    /// </summary>
    public bool ShiftStreak()
    {
        isAtStake = false;  // keeps the flames from going out after a quick tap
        if (!isLost) return false;
        isLost = false;
        Tween(BurnTime, t => FillFlames(wins * t));
        return true;
    }

    /// <summary>Called after a video: raises the factors of the flames, one after another.</summary>
    public Steps DoubleStreakMultipliers(int wins)
    {
        CountDown();
        videoFactor = VideoMultiplier.MultiplierAmount;
        foreach (var (flame, factor) in flames.Zip(Streak.configData.streakLevelRewards!))
        {
            flame.SetPoint(factor * videoFactor);
            AudioManager.Instance.PlaySound(AudioType.HotStreak_Multiplier);
            yield return Wait.Seconds(.16f);
        }
        ShowNumbers(wins);
        yield return Tween(.35f, t => coins.Scale = points.Scale = 1 + .25f * t, Ease.Punch(1));
    }

    private void ShowState(int wins)
    {
        for (int i = 0; i < flames.Length; i++) flames[i].Fill(GetFillFraction(i, wins));
        ShowNumbers(wins);
    }

    /// <summary>Returns how far a number of wins fills a flame. At 1 it burns.</summary>
    private static float GetFillFraction(int flame, float wins) =>
        Math.Clamp(wins / Streak.configData.streakLevelStep - flame, 0, 1);

    private void ShowNumbers(int wins)
    {
        countLabel.Text = $"{wins}";
        int factor = Streak.Factor(wins) * videoFactor;
        ShowBonus(Streak.configData.streakBaseCoinValue * factor,
            ConfigVariables.WeeklyLeaderboardStreakBaseScore * factor);
    }

    private void ShowBonus(int coinBonus, int pointBonus)
    {
        var leaderboard = EventsManager.Get<WeeklyLeaderboardController>();
        Show(coins, "coin", coinBonus);
        Show(points, leaderboard.Icon, leaderboard.CountsLevels ? pointBonus : 0);

        static void Show(Label label, string icon, int bonus)
        {
            label.Text = $"<icon={icon}>+{bonus}";
            label.Active = bonus > 0;
        }
    }

    /// <summary>Shows another win: the next flame fills further, or begins to burn.</summary>
    public Steps ShowNextState(int wins)
    {
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        yield return Tween(.2f, t => FillFlames(wins - 1 + t));
        FillFlames(wins);
        ShowNumbers(wins);
        Tween(.35f, t => countLabel.Scale = coins.Scale = points.Scale = 1 + .25f * t, Ease.Punch(1));
    }

    private void FillFlames(float wins)
    {
        foreach (var (i, flame) in flames.Index())
        {
            float fraction = GetFillFraction(i, wins);
            if (fraction < 1) flame.Fill(fraction);
            else flame.Light();
        }
    }
}
