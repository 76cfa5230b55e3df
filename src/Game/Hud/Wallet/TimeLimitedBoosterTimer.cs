namespace Zimoweave;

/// <summary>Shows the boosters that are free for a limited time, and when the first of them runs out.</summary>
public sealed class TimeLimitedBoosterTimer : Box
{
    private readonly Node icons = new() { Layout = Layout.Row(6) };
    private readonly Label timerText = new() { FontSize = 38, Weight = 800 };
    private Consumable[] shownBoosters = [];
    private Countdown? countdown;

    /// <summary>Raised when the player gets another booster for a limited time.</summary>
    public static Signal OnTimerCheck => Events<TimeLimitedBoosterTimer>.Get<Signal>();

    private static List<BoosterEffect> Effects => Player.Currencies.BoosterEffects;

    public TimeLimitedBoosterTimer()
    {
        this.MakePill(84);
        Padding = (22, 0);
        Layout = Layout.Row(12);
        Children = [icons, timerText];
        Opacity = 0;
    }

    protected override void OnEnter() => Listen(OnTimerCheck, CheckAndShowBoosterEffects);

    protected override void OnShow()
    {
        BoosterEffect.RefreshBoosterEffects();
        CheckAndShowBoosterEffects();
    }

    /// <summary>Shows the boosters that are still free, and does so again when the first of them runs out.</summary>
    private void CheckAndShowBoosterEffects()
    {
        countdown?.End();
        var activeEffects = Effects.Select(e => (e.BoosterId, Left: e.GetTimeLimitedBoosterEffect().GetSecondsLeft()))
            .Where(e => e.Left > 0).ToArray();
        ShowIcons([.. activeEffects.Select(e => e.BoosterId)]);
        Opacity = activeEffects.Length > 0 ? 1 : 0;
        if (activeEffects.Length == 0) return;
        var end = App.Current.UtcNow.AddSeconds(activeEffects.Min(e => e.Left));
        countdown = CountDownTo(end, CheckAndShowBoosterEffects, left => UpdateTimer((int)left.TotalSeconds));
    }

    private void ShowIcons(Consumable[] boosters)
    {
        if (boosters.SequenceEqual(shownBoosters)) return;
        shownBoosters = boosters;
        icons.ReplaceChildren(boosters.Select(booster => new Icon(GameConstants.GetIconFor(booster), 62)));
    }

    private void UpdateTimer(int seconds) => timerText.Text = seconds > 60
        ? seconds / 60 + TimeLimitedBoosterEffect.UnitText("minute")
        : seconds + TimeLimitedBoosterEffect.UnitText("secunde");
}
