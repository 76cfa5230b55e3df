namespace Zimoweave;

/// <summary>Shows, before a level, a booster that is free in it: how often, and how much time is left.</summary>
public sealed class BoosterEffectIcon : Node
{
    private readonly BoosterEffect effect;
    private readonly Label timeLabel = new() { FontSize = 44, Colour = Palette.Soft };

    /// <summary>Raised when the time of an effect is over and its icon has disappeared.</summary>
    public static Signal OnBoosterExpired => Events<BoosterEffectIcon>.Get<Signal>();

    public BoosterEffectIcon(BoosterEffect effect)
    {
        this.effect = effect;
        string uses = effect.GetTimeLimitedBoosterEffect().count.ToString();
        var usesLeft = new Badge(uses, Palette.Leaf) { Offset = new(10, 8) };
        Layout = Layout.Row(38);  // the number sticks out of the icon
        Children =
        [
            new Icon(GameConstants.GetIconFor(effect.BoosterId), 92) { Children = [usesLeft] },
            timeLabel,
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
