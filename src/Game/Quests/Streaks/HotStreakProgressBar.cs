namespace Zimoweave;

/// <summary>
/// The levels won in a row: how many, how far the next flame is, and what the streak pays. On the map a tap explains
/// it.
/// </summary>
public sealed class HotStreakProgressBar : ZimoButton
{
    private readonly GenericProgressBar bar = new() { Height = 36, Colour = new(0xFFFF8A3C), Anchor = Place.Bottom };
    private readonly Label count = new() { FontSize = 66, Weight = 800, Color = Palette.Paper, OutlineWidth = 10 };
    private readonly Label coins = new() { FontSize = 50, Weight = 800 };
    private readonly HotStreakPoint[] points;

    private static HotStreakController Streak => HotStreakController.Instance;
    private static float Part(int wins) => Math.Clamp(wins, 0, Streak.SegmentsCount) / (float)Streak.SegmentsCount;

    /// <summary>Where its coins fly from.</summary>
    public Node Coins => coins;
    public int CoinsToGive => Streak.GetCurrentCoinBonus();

    /// <summary>Nothing before the streak is unlocked, or where it doesn't count.</summary>
    public static HotStreakProgressBar? Make(int wins) => Streak.active ? new(wins) : null;

    private HotStreakProgressBar(int wins)
    {
        var factors = Streak.configData.streakLevelRewards!;
        (Width, Height, Radius, Fill) = (740, 150, 48, Palette.Cream);
        (Padding, Layout) = (new(18, 8, 30, 26), Layout.Row(14));
        points = [.. factors.Select((factor, i) => new HotStreakPoint(i, factors.Count, factor, 62))];
        foreach (var point in points)
            (point.Anchor, point.Pivot, point.Offset) = (new(point.At, 1), new(.72f, 1), new(0, 4));
        count.Outline = Tone.Warm.Edge;
        Children =
        [
            new Node
            {
                Width = 124, Height = Length.Fill,
                Children =
                [
                    new Icon("fire", 128) { Offset = new(0, -6) }, new Node { Offset = new(0, 22), Children = [count] },
                ],
            },
            new Node { Width = Length.Fill, Height = Length.Fill, Children = [bar, .. points] },
            coins,
        ];
        ShowState(wins);
        if (!ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)) return;
        Add(new Icon("information", 48) { Loose = true, Anchor = Place.TopRight, Offset = new(6, -10) });
        SetOnClickEvent(() => PopupManager.Instance.ShowPopupNow(PopupType.HotStreak,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "HotStreak")));
    }

    private void ShowState(int wins)
    {
        bar.SetProgres(Part(wins));
        foreach (var point in points) point.SetFlameState(Part(wins) > point.At - .001f);
        ShowNumbers(wins);
    }

    private void ShowNumbers(int wins)
    {
        count.Text = $"{wins}";
        int bonus = Streak.GetCoinBonusForSpecificLevel(wins);
        coins.Text = bonus > 0 ? $"<icon=coin>+{bonus}" : "";
    }

    /// <summary>Another level is won: the way goes on, and a flame that it comes to catches fire.</summary>
    public Steps ShowNextState(int wins)
    {
        bool done = false;
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        bar.ShiftProgress(Part(wins), Light, () => done = true, .45f);
        yield return Wait.Until(() => done || !Shown);
        Light();
        ShowNumbers(wins);
        Tween(.35f, t => count.Scale = coins.Scale = 1 + .25f * t, Ease.Punch(1));
    }

    private void Light()
    {
        foreach (var point in points)
            if (bar.FillProgress > point.At - .001f) point.Light();
    }
}
