namespace Zimoweave;

/// <summary>A live event that changes the prizes of others while it runs.</summary>
public interface IPrizeAdjuster
{
    /// <summary>
    /// Returns rewards that are added to the prizes of another event: the first to the first prize of each list, the
    /// second to the second, and so on.
    /// </summary>
    List<Reward> GetExtraPrizes(EventName other, int version) => [];

    /// <summary>
    /// Returns what a prize of another feature holds while this event runs. Don't call this to show or pay a prize:
    /// call <see cref="CurrentPrize"/>, which asks all events.
    /// </summary>
    List<Reward> AdjustPrize(string rewardId, List<Reward> rewards) => rewards;

    /// <summary>
    /// Returns what the player will really get when another event pays these rewards for this reason.
    /// </summary>
    List<Reward> AdjustPayment(List<Reward> rewards, string payer, int version, string reason) => rewards;
}
