namespace Zimoweave;

/// <summary>
/// Rewards that the player already owns, but hasn't seen arriving yet. The counters leave them out until they have
/// landed, or until their animation ends. While another popup hides the animation, the counters include them.
/// </summary>
public sealed class ArrivingRewards : IDisposable
{
    private sealed class OpenShows : List<ArrivingRewards>;

    private static OpenShows All => App.Get<OpenShows>();
    /// <summary>Raised when a part of the rewards has reached its counter.</summary>
    public static Signal<Consumable> Landed => Events<ArrivingRewards>.Get<Signal<Consumable>>();

    private readonly Owner show;
    private readonly Lease lease;
    private readonly List<Reward> rewards = [];

    /// <param name="show">The owner of the animation. When it ends, nothing is held back any more.</param>
    public ArrivingRewards(Owner show, IEnumerable<Reward> rewards)
    {
        this.show = show;
        Add(rewards);
        All.Add(this);
        lease = show.Lease("rewards come", () => All.Remove(this));
    }

    public void Add(IEnumerable<Reward> more) => rewards.AddRange(more);

    public void OnLanded(Consumable type, int amount)
    {
        rewards.Add(new(type, -amount));
        Landed.Raise(type);
    }

    public void Dispose() => lease.End();

    /// <summary>
    /// Returns how much of something the counters leave out, because the player hasn't seen it arriving yet. This
    /// includes rewards that popups and events will show later.
    /// </summary>
    public static int AmountOf(Consumable type)
    {
        long all = Player.Settings.pendingDeepLinkRewards is { } parcel ? Sum(parcel) : 0;
        foreach (var held in All)
            if (!held.show.IsPaused) all += Math.Max(0, Sum(held.rewards));
        foreach (var popup in PopupManager.Instance.popupStack.popupList) all += Sum(UnshownRewards(popup));
        foreach (var liveEvent in EventsManager.Instance.All) all += Sum(liveEvent.UnshownRewards);
        return (int)Math.Clamp(all, 0, int.MaxValue);               // the most that a wallet can hold

        long Sum(IEnumerable<Reward> rewards)
        {
            if (rewards is ICollection<Reward> { Count: 0 }) return 0;
            long sum = 0;
            foreach (var reward in rewards)
                if (reward.type == type) sum += reward.amount;
            return sum;
        }
    }

    /// <summary>
    /// Returns what a popup will still show: several rewards one after another, or a gift that waits in the queue.
    /// </summary>
    private static IEnumerable<Reward> UnshownRewards(PopupStackElement popup) => popup switch
    {
        { popupBase: { } show } => show.IsPaused ? [] : show.UnshownRewards,
        { type: PopupType.Reward } => RewardParam.From(popup.param).rewards.classicRewards,
        _ => [],
    };
}
