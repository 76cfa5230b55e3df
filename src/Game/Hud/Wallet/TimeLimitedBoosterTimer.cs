namespace Zimoweave;

/// <summary>The boosters that are free for a while, and how long the first of them stays so.</summary>
public sealed class TimeLimitedBoosterTimer : Box
{
    private readonly Node icons = new() { Layout = Layout.Row(6) };
    private readonly Label timerText = new() { FontSize = 38, Weight = 800 };
    private Consumable[] shown = [];
    private Countdown? counting;

    /// <summary>The player got another one.</summary>
    public static Signal OnTimerCheck => Events<TimeLimitedBoosterTimer>.Get<Signal>();

    private static List<BoosterEffect> Effects => Player.Currencies.BoosterEffects;

    public TimeLimitedBoosterTimer()
    {
        this.MakePill(84);
        Padding = (22, 0);
        Layout = Layout.Row(12);
        (Children, Opacity) = ([icons, timerText], 0);
    }

    protected override void OnEnter() => Listen(OnTimerCheck, CheckAndShowBoosterEffects);

    protected override void OnShow()
    {
        BoosterEffect.RefreshBoosterEffects();
        CheckAndShowBoosterEffects();
    }

    /// <summary>Counts down to the first end, and then looks again.</summary>
    private void CheckAndShowBoosterEffects()
    {
        counting?.End();
        var running = Effects.Select(e => (e.BoosterId, Left: e.GetTimeLimitedBoosterEffect().GetSecondsLeft()))
            .Where(e => e.Left > 0).ToArray();
        ShowIcons([.. running.Select(e => e.BoosterId)]);
        Opacity = running.Length > 0 ? 1 : 0;
        if (running.Length == 0) return;
        var end = App.Current.UtcNow.AddSeconds(running.Min(e => e.Left));
        counting = Until(end, CheckAndShowBoosterEffects, left => UpdateTimer((int)left.TotalSeconds));
    }

    private void ShowIcons(Consumable[] boosters)
    {
        if (boosters.SequenceEqual(shown)) return;
        shown = boosters;
        icons.Refill(boosters.Select(booster => new Icon(GameConstants.GetIconFor(booster), 62)));
    }

    private void UpdateTimer(int seconds) => timerText.Text = seconds > 60
        ? seconds / 60 + TimeLimitedBoosterEffect.Unit("minute") : seconds + TimeLimitedBoosterEffect.Unit("secunde");
}
