namespace Zimoweave;

/// <summary>
/// Rewards that the player already owns, but hasn't seen arriving yet. The counters leave them out until they have
/// landed, or until their animation ends. While another popup hides the animation, the counters include them.
/// </summary>
public sealed class ArrivingRewards : IDisposable
{
    private sealed class Registry : List<ArrivingRewards>;

    private static Registry All => App.Get<Registry>();
    /// <summary>Raised when a part of the rewards has reached its counter.</summary>
    public static Signal<Consumable> Landed => Events<ArrivingRewards>.Get<Signal<Consumable>>();

    private readonly Owner animationOwner;
    private readonly Lease lease;
    private readonly List<Reward> rewards = [];

    /// <param name="animationOwner">The owner of the animation. When it ends, nothing is held back any more.</param>
    public ArrivingRewards(Owner animationOwner, IEnumerable<Reward> rewards)
    {
        this.animationOwner = animationOwner;
        Add(rewards);
        All.Add(this);
        lease = animationOwner.Lease("rewards come", () => All.Remove(this));
    }

    public void Add(IEnumerable<Reward> newRewards) => rewards.AddRange(newRewards);

    /// <summary>
    /// Lets the counter include this part of the rewards from now on. It is added with a minus sign, because only the
    /// sum of the list counts.
    /// </summary>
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
    public static int HiddenAmountOf(Consumable type)
    {
        long total = Player.Settings.pendingDeepLinkRewards is { } linkRewards ? Sum(linkRewards) : 0;
        foreach (var arriving in All)
            if (!arriving.animationOwner.IsPaused) total += Math.Max(0, Sum(arriving.rewards));
        foreach (var element in PopupManager.Instance.popupStack.popupList) total += Sum(UnshownRewards(element));
        foreach (var liveEvent in EventsManager.Instance.All) total += Sum(liveEvent.UnshownRewards);
        return (int)Math.Clamp(total, 0, int.MaxValue);  // the most that a wallet can hold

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
    private static IEnumerable<Reward> UnshownRewards(PopupStackElement element) => element switch
    {
        { popupBase: { } popup } => popup.IsPaused ? [] : popup.UnshownRewards,
        { type: PopupType.Reward } => RewardParam.From(element.param).rewards.classicRewards,
        _ => [],
    };
}
