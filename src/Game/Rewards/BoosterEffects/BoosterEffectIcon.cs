namespace Zimoweave;

/// <summary>Shows, before a level, a booster that is free in it: how often, and how much time is left.</summary>
public sealed class BoosterEffectIcon : Box
{
    private readonly BoosterEffect effect;
    private readonly Label timeLabel = new() { FontSize = 34, Colour = Palette.Soft };

    /// <summary>Raised when the time of an effect is over and its icon has disappeared.</summary>
    public static Signal OnBoosterExpired => Events<BoosterEffectIcon>.Get<Signal>();

    public BoosterEffectIcon(BoosterEffect effect)
    {
        this.effect = effect;
        Width = 150;
        Height = 160;
        Radius = 38;
        Fill = Palette.Cream;
        Padding = 8;
        Layout = Layout.Column(-4);
        Children =
        [
            new Icon(GameConstants.GetIconFor(effect.BoosterId), 92),
            timeLabel,
            new Badge(effect.GetTimeLimitedBoosterEffect().count.ToString(), Palette.Leaf),
        ];
    }

    protected override void OnShow() => Start(CountDown());

    private Steps CountDown()
    {
        var limits = effect.GetTimeLimitedBoosterEffect();
        while (limits.GetSecondsLeft() > 0)
        {
            timeLabel.Text = limits.GetTimeLeftString();
            yield return Wait.Seconds(1);
        }
        Active = false;
        OnBoosterExpired.Raise();
    }
}
