namespace Zimoweave;

/// <summary>
/// The levels won in a row: how many, how far the next flame is, and what the streak pays: coins, and points on the
/// week's board. On the map a tap explains it. After a level that has lit no flame it is a short line, without the way.
/// </summary>
public sealed class HotStreakProgressBar : ZimoButton
{
    private readonly GenericProgressBar bar = new() { Height = 36, Colour = new(0xFFFF8A3C), Anchor = Place.Bottom };
    private readonly Label count = new() { FontSize = 66, Weight = 800, Color = Palette.Paper, OutlineWidth = 10 };
    private readonly Label coins = new() { FontSize = 46, Weight = 800, Anchor = Place.Left };
    private readonly Label points = new() { FontSize = 46, Weight = 800, Anchor = Place.Left };
    private readonly HotStreakPoint[] flames;
    private readonly Badge doubles = new("", Palette.Leaf) { Active = false, Anchor = Place.Top, Offset = new(0, -16) };

    private static HotStreakController Streak => HotStreakController.Instance;
    private static float Part(int wins) => Math.Clamp(wins, 0, Streak.SegmentsCount) / (float)Streak.SegmentsCount;

    /// <summary>Where its coins and points fly from.</summary>
    public Node Coins => coins;
    public Node Points => points;
    public int CoinsToGive => Streak.GetCurrentCoinBonus();

    /// <summary>Nothing before the streak is unlocked, or where it doesn't count.</summary>
    public static HotStreakProgressBar? Make(int wins) => Streak.active ? new(wins, isBrief: false) : null;

    /// <summary>The same after a win, which it is still to be told.</summary>
    public static HotStreakProgressBar? MakeForWin(int wins) =>
        Streak.active ? new(wins - 1, isBrief: !Streak.LightsFlame(wins)) : null;

    private HotStreakProgressBar(int wins, bool isBrief)
    {
        var factors = Streak.configData.streakLevelRewards!;
        (Width, Height, Radius, Fill) = (isBrief ? Length.Fit : 780, isBrief ? 116 : 176, 48, Palette.Cream);
        (Padding, Layout) = (isBrief ? new(18, 0, 36, 0) : new(18, 8, 30, 30), Layout.Row(isBrief ? 26 : 14));
        flames = isBrief ? [] : [.. factors.Select((factor, i) => new HotStreakPoint(i, factors.Count,
            Streak.ApplyMultiplierIfActive(factor), 84))];
        foreach (var flame in flames)
            (flame.Anchor, flame.Pivot, flame.Offset) = (new(flame.At, 1), new(.72f, 1), new(0, 6));
        count.Outline = Tone.Warm.Edge;
        Children =
        [
            new Node
            {
                Width = isBrief ? 104 : 124, Height = Length.Fill,
                Children =
                [
                    new Icon("fire", isBrief ? 108 : 128) { Offset = new(0, -6) },
                    new Node { Offset = new(0, isBrief ? 14 : 22), Children = [count] },
                ],
            },
            .. When(!isBrief, () =>
                new Node { Width = Length.Fill, Height = Length.Fill, Children = [bar, .. flames] }),
            new Node { Layout = isBrief ? Layout.Row(26) : Layout.Column(2), Children = [coins, points] },
        ];
        Add(doubles);
        ShowState(wins);
        if (!ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)) return;
        Add(new Icon("information", 48) { Loose = true, Anchor = Place.TopRight, Offset = new(6, -10) });
        SetOnClickEvent(() => PopupManager.Instance.ShowPopupNow(PopupType.HotStreak,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "HotStreak")));
    }

    protected override void OnShow() => ToggleDoubleTimer();

    /// <summary>For so long each level pays more, since the player has seen a video.</summary>
    private void ToggleDoubleTimer()
    {
        var more = Player.AdsSave.CoinMultiplierAdData;
        if (!(doubles.Active = more.IsMultiplierActive)) return;
        Until(more.LastDatePlayed, () => doubles.Active = false,
            left => doubles.Text = $"x{more.MultiplierAmount} · {Util.TimeSpanToString(left)}", () => Util.DateNow);
    }

    /// <summary>A video was seen: one flame after the other is worth more.</summary>
    public Steps DoubleStreakMultipliers(int wins)
    {
        ToggleDoubleTimer();
        foreach (var (flame, factor) in flames.Zip(Streak.configData.streakLevelRewards!))
        {
            flame.SetPoint(Streak.ApplyMultiplierIfActive(factor));
            AudioManager.Instance.PlaySound(AudioType.HotStreak_Multiplier);
            yield return Wait.Seconds(.16f);
        }
        ShowNumbers(wins);
        yield return Tween(.35f, t => coins.Scale = points.Scale = 1 + .25f * t, Ease.Punch(1));
    }

    private void ShowState(int wins)
    {
        bar.SetProgres(Part(wins));
        foreach (var flame in flames) flame.SetFlameState(Part(wins) > flame.At - .001f);
        ShowNumbers(wins);
    }

    private void ShowNumbers(int wins)
    {
        count.Text = $"{wins}";
        var week = EventsManager.Get<WeeklyLeaderboardController>();
        Show(coins, "coin", Streak.GetCoinBonusForSpecificLevel(wins));
        Show(points, week.Icon, week.CountsLevels ? Streak.GetPointsBonusForSpecificLevel(wins) : 0);

        static void Show(Label label, string icon, int bonus) =>
            (label.Text, label.Active) = ($"<icon={icon}>+{bonus}", bonus > 0);
    }

    /// <summary>Another level is won: the way goes on, and a flame that it comes to catches fire.</summary>
    public Steps ShowNextState(int wins)
    {
        if (flames.Length > 0)
        {
            bool done = false;
            AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
            bar.ShiftProgress(Part(wins), Light, () => done = true, .45f);
            yield return Wait.Until(() => done || !Shown);
            Light();
        }
        ShowNumbers(wins);
        Tween(.35f, t => count.Scale = coins.Scale = points.Scale = 1 + .25f * t, Ease.Punch(1));
    }

    private void Light()
    {
        foreach (var flame in flames)
            if (bar.FillProgress > flame.At - .001f) flame.Light();
    }
}
