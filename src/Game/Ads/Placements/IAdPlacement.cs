namespace Zimoweave;

/// <summary>Something that the player can have for a film: all that a button needs to know of it.</summary>
public interface IAdPlacement
{
    bool IsReady { get; }
    /// <summary>The club lets the player have it without the film.</summary>
    bool IsSkipAdPerkReady { get; }
    /// <summary>How long until it is offered again; none if time alone doesn't bring it back.</summary>
    TimeSpan? Pause { get; }

    void ShowAd(Action success, Action fail);
    void ProceedWithoutAd(Action success, string placement);
}

public static class AdPlacements
{
    /// <summary>Gives the reward for a film, or at once where the club allows it.</summary>
    /// <param name="placement">The popup, as analytics calls it.</param>
    public static void Get(this IAdPlacement offer, string placement, Action success, Action fail)
    {
        var answer = App.Current.Input.AnswerLater();           // what the film pays is what the player has tapped for
        if (offer.IsSkipAdPerkReady) offer.ProceedWithoutAd(success, placement);
        else offer.ShowAd(() => answer(success), () => answer(fail));
    }
}

/// <summary>What waits in the corner while a film plays.</summary>
public readonly record struct AdPrize(string Icon, string Amount = "")
{
    public AdPrize(Consumable type, int amount)
        : this(GameConstants.GetIconFor(type, amount), Numbers.Written(amount)) { }
}
