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

[Stored("CoffeeCoupons")]
public sealed class CoffeeCouponsPlayerData : PlayerEventData
{
    /// <summary>The stamps on the card. There may be more than fit on it.</summary>
    public int currentCouponProgress;
    /// <summary>The booster that the card asks for.</summary>
    public Consumable currentCouponBoosterType;
    /// <summary>How many of these stamps the player has already seen.</summary>
    public int previousCouponProgress;
    /// <summary>How many full cards were paid.</summary>
    public int paidCoupons;

    /// <summary>
    /// The progress, for comparing devices. A paid card counts more than any number of stamps on the next one.
    /// </summary>
    internal override long RunProgress => ((long)paidCoupons << 32) + currentCouponProgress;
}
