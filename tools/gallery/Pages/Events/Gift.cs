/*
 * Shows the free gift's popup on a Sunday, with the event's own rewards or a given list. Both the
 * plain scenes and the one that claims the gift go through Open.
 */
namespace Zimoweave.Gallery;

/// <summary>The free gift that comes on Sundays.</summary>
public sealed class Gift : Page
{
    public Gift()
    {
        Play("free gift", host => Open(host));
        Play("free gift of many things", host =>
            Open(host, "Coin 300, Energy 50, BoosterShovel 2, BoosterRocket 2, BoosterPaint 2"));
        Play("free gift wakes its sender", host =>
        {
            Open(host);
            host.Tap(host.App.Root.Find<BigButton>("claim")!);
            host.Run(.8f);
        });
    }

    private static void Open(HeadlessHost host, string? gifts = null)
    {
        Events.BeginAt(host, new(2026, 3, 8, 12, 0, 0, DateTimeKind.Utc));
        // Replaces the rewards after the event has begun and before its popup opens; null keeps
        // the event's own.
        if (gifts != null)
            EventsManager.Get<FreeGiftEventController>().EventData!.giftRewards = OfferFiles.ParseRewards(gifts);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        PopupManager.Instance.ShowPopupNow(PopupType.FreeGift);
        host.Run(2);
    }
}
