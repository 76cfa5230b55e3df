namespace Zimoweave;

/// <summary>A card that fills with stamps, one for each helper of its kind that is used. A full one pays.</summary>
public sealed class CoffeeCoupons : ZimoEventConfig
{
    /// <summary>What a card may ask for. Who stands here twice is drawn twice as often.</summary>
    public List<Consumable> boostersPool = [];
    public List<Reward> PlayerRewards = [];

    /// <summary>Without a helper to ask for there is no next card, and the last one would pay for ever.</summary>
    internal override bool CanBePlayed => boostersPool is { Count: > 0 } && PlayerRewards is { Count: > 0 };

    public Consumable GetNewCouponBoosterType() => boostersPool[App.Current.Random.Next(boostersPool.Count)];
}

[Stored("CoffeeCoupons")]
public sealed class CoffeeCouponsPlayerData : PlayerEventData
{
    /// <summary>Stamps on the card; more than fit are kept for the next one.</summary>
    public int currentCouponProgress;
    public Consumable currentCouponBoosterType;
    /// <summary>So many of them the player has seen.</summary>
    public int previousCouponProgress;
    /// <summary>So many cards were paid.</summary>
    public int paidCoupons;

    /// <summary>A paid card is more than all stamps of the next one.</summary>
    internal override long Reached => ((long)paidCoupons << 32) + currentCouponProgress;
}
