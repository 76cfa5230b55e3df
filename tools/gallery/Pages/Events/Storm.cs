/*
 * Stages the storm event by spending energy, claiming gifts and moving the clock. Open does this
 * and shows the popup, PickGift takes the gift that waits there, and ContinueAfterGift chains both
 * and presses on to the next part. The taps look for nodes in a popup that is already on the
 * screen, so Open must come before PickGift and before Find.
 */
namespace Zimoweave.Gallery;

/// <summary>The storm, from the first drop to the rainbow.</summary>
public sealed class Storm : Page
{
    private static readonly DateTime wednesday = new(2026, 3, 4, 12, 0, 0, DateTimeKind.Utc);

    public Storm()
    {
        Play("storm begins", host => Open(host, 0));
        Play("storm goes on", host => Open(host, 34));
        Play("storm gift", host => Open(host, 60));
        Play("storm gift opens", host =>
        {
            Open(host, 60);
            host.Tap(Find<RewardPackage>(host));
            host.Run(.75f);
        });
        Play("storm gift picked", host =>
        {
            Open(host, 60);
            PickGift(host);
        });
        Play("storm first sheep comes down", host => ContinueAfterGift(host, .45f));
        Play("storm first sheep", host => ContinueAfterGift(host, 2));
        Play("storm on the map", host =>
        {
            Events.BeginAt(host, wednesday, 25);
            // Spending is announced by the event alone, with a negative amount, and the player's
            // own energy is not lowered here.
            GameManager.OnConsumableSpent.Raise(Consumable.Energy, -34);
            Events.OpenMap(host, wednesday, 25);
        });
        Play("storm is over", host => Open(host, 60, hours: 50, claimed: 1));
        Play("storm clear sky", host => Open(host, 400, claimed: 3));
    }

    /// <summary>
    /// Takes the first visible node of the type within the storm popup, because hidden ones cannot
    /// be meant by a tap. First throws if none is visible.
    /// </summary>
    private static T Find<T>(HeadlessHost host) where T : Node =>
        host.App.Root.Find<StormEventPopup>()!.All<T>().First(node => node.IsVisible);

    private static void Open(HeadlessHost host, int energy, double hours = 0, int claimed = 0)
    {
        var storm = EventsManager.Get<StormEventController>();
        Events.BeginAt(host, wednesday);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        GameManager.OnConsumableSpent.Raise(Consumable.Energy, -energy);
        // Claims follow the spent energy, because the energy is what brings the gifts.
        for (int i = 0; i < claimed; i++) storm.Claim();
        // The time is worked out once and kept. A clock that called host.App.Clock() inside its
        // own lambda would call itself without end.
        var later = host.App.Clock().AddHours(hours);
        host.App.Clock = () => later;
        storm.UpdateRun();
        PopupManager.Instance.ShowPopupNow(PopupType.StormEvent);
        host.Run(3);
    }

    private static void ContinueAfterGift(HeadlessHost host, float seconds)
    {
        Open(host, 60);
        PickGift(host);
        host.Tap(Find<BigButton>(host));
        host.Run(seconds);
    }

    /// <summary>
    /// Needs a storm popup with a visible gift. The first 5 seconds let the gift open until the
    /// reward popup has its button, the second 5 let the storm popup come back to the front.
    /// </summary>
    private static void PickGift(HeadlessHost host)
    {
        host.Tap(Find<RewardPackage>(host));
        host.Run(5);
        host.Tap(host.App.Root.Find<RewardPopup>()!.Find<BigButton>()!);
        host.Run(5);
    }
}
