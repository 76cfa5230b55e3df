namespace Zimoweave;

/// <summary>
/// A reward that the player can get for watching an ad: everything that a button needs to know about it.
/// </summary>
public interface IAdPlacement
{
    bool IsReady { get; }
    /// <summary>True if the club lets the player skip the ad.</summary>
    bool IsSkipAdPerkReady { get; }
    /// <summary>The time until the ad is offered again. Null if waiting alone does not bring it back.</summary>
    TimeSpan? Pause { get; }

    void ShowAd(Action success, Action fail);
    void ProceedWithoutAd(Action success, string placement);
}

public static class AdPlacements
{
    /// <summary>
    /// Shows the ad and then gives the reward. If the club lets the player skip the ad, gives it at once.
    /// </summary>
    /// <param name="placement">The name of the popup in analytics.</param>
    public static void Get(this IAdPlacement offer, string placement, Action success, Action fail)
    {
        // The result still counts as the answer to this tap.
        var runAsUserAction = App.Current.Input.ContinueUserAction();
        if (offer.IsSkipAdPerkReady) offer.ProceedWithoutAd(success, placement);
        else offer.ShowAd(() => runAsUserAction(success), () => runAsUserAction(fail));
    }
}

/// <summary>The picture and the amount of the reward that is shown while a house ad plays.</summary>
public readonly record struct AdPrize(string Icon, string Amount = "")
{
    public AdPrize(Consumable type, int amount)
        : this(GameConstants.GetIconFor(type, amount), Numbers.Format(amount)) { }
}
