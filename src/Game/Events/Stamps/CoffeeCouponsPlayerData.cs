namespace Zimoweave;

/// <summary>The player's card in the stamp event.</summary>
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
