namespace Zimoweave;

/// <summary>
/// The configuration of the stamp event: using the booster that the card asks for gives a stamp, and a full card pays a
/// prize.
/// </summary>
public sealed class CoffeeCoupons : ZimoEventConfig
{
    /// <summary>The boosters that a card may ask for. A booster that is listed twice is drawn twice as often.</summary>
    public List<Consumable> boostersPool = [];
    public List<Reward> PlayerRewards = [];

    /// <summary>
    /// False without boosters or rewards. Without a booster to ask for, no new card could begin, and the old one would
    /// pay again and again.
    /// </summary>
    internal override bool CanBePlayed => boostersPool is { Count: > 0 } && PlayerRewards is { Count: > 0 };

    /// <summary>Draws the booster that a card asks for.</summary>
    public Consumable GetNewCouponBoosterType() => boostersPool[App.Current.Random.Next(boostersPool.Count)];
}
