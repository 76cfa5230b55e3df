namespace Zimoweave;

/// <summary>
/// Rewards that the player has, and is still to see come. Each show holds back its own, until they have landed or it is
/// over, and the counters read the purse without them. While another popup hides the show, they read all of it.
/// </summary>
public sealed class HeldBack : IDisposable
{
    private sealed class Shows : List<HeldBack>;

    private static Shows All => App.One<Shows>();
    /// <summary>A part of it has reached its counter.</summary>
    public static Signal<Consumable> Landed => Events<HeldBack>.Get<Signal<Consumable>>();

    private readonly Owner show;
    private readonly Lease lease;
    private readonly List<Reward> rewards = [];

    /// <param name="show">It ends with this one at the latest.</param>
    public HeldBack(Owner show, IEnumerable<Reward> rewards)
    {
        this.show = show;
        Add(rewards);
        All.Add(this);
        lease = show.Lease("rewards come", () => All.Remove(this));
    }

    public void Add(IEnumerable<Reward> more) => rewards.AddRange(more);

    public void Land(Consumable what, int amount)
    {
        rewards.Add(new(what, -amount));
        Landed.Raise(what);
    }

    public void Dispose() => lease.End();

    /// <summary>So much of it the player has, and hasn't seen: it comes now, or when others are done.</summary>
    public static int Of(Consumable what)
    {
        long all = Player.Settings.pendingDeepLinkRewards is { } parcel ? Sum(parcel) : 0;
        foreach (var held in All) if (!held.show.IsPaused) all += Math.Max(0, Sum(held.rewards));
        foreach (var popup in PopupManager.Instance.popupStack.popupList) all += Sum(StillToShow(popup));
        foreach (var one in EventsManager.Instance.All) all += Sum(one.StillToShow);
        return (int)Math.Clamp(all, 0, int.MaxValue);               // no wallet holds more

        long Sum(IEnumerable<Reward> rewards)
        {
            long sum = 0;
            if (rewards is not ICollection<Reward> { Count: 0 })
                foreach (var reward in rewards) if (reward.type == what) sum += reward.amount;
            return sum;
        }
    }

    /// <summary>Of a popup that shows several one after another, or of a gift that waits itself.</summary>
    private static IEnumerable<Reward> StillToShow(PopupStackElement popup) => popup switch
    {
        { popupBase: { } show } => show.IsPaused ? [] : show.StillToShow,
        { type: PopupType.Reward } => RewardParam.Of(popup.param).rewards.classicRewards,
        _ => [],
    };
}
