/*
 * Brings the chain offer to a chosen step at a fixed moment and taps its way through it. Open
 * prepares the services and shows the offer, TakeGift adds a tap on the train's button, and MoveOn
 * also closes the reward, so each helper goes on where the one before it ends.
 */
using Zimoweave.LocalServices;

namespace Zimoweave.Gallery;

/// <summary>The offer with a train of gifts, while the player unloads it.</summary>
public sealed class OfferTrain : Page
{
    private static readonly DateTime friday = new(2026, 2, 27, 12, 0, 0, DateTimeKind.Utc);

    private static ChainOfferController Chain => EventsManager.Get<ChainOfferController>();

    public OfferTrain()
    {
        Play("train at first", host => Open(host, 0));
        Play("train gives a gift", host => TakeGift(host, 0));
        Play("train moves up", host => MoveOn(host, 0, .8f));
        Play("train, a price is next", host => Open(host, 2));
        Play("train, a price was paid", host =>
        {
            Open(host, 2);
            // At step 2 a price is next, so this tap leads to the play money card instead of a
            // gift. The second of running gives that card time to enter the tree before its "pay"
            // button is looked up.
            host.Tap(host.App.Root.Find<GiftConvoy>()!.Find<BigButton>()!);
            host.Run(1);
            host.Tap(host.App.Root.Find<PlayMoneyCard>()!.Find<Button>("pay")!);
            host.Run(3);
        });
        Play("train, the last two", host => Open(host, 21));
        Play("train is unloaded", host => MoveOn(host, 22, 4));
        Play("train on the map", host =>
        {
            Player.EventConfigData.Init();
            Events.OpenMap(host, friday, 60);
        });
    }

    private static void Open(HeadlessHost host, int step)
    {
        Events.BeginAt(host, friday, 60);
        RemoteConfigController.Instance.Init();
        Player.EventConfigData.Init();
        PurchaseController.Instance.StartInit();
        Chain.UpdateRun();
        // Set after UpdateRun and before Chain.Open, so that the offer opens at the wanted step.
        Chain.PlayerData.step = step;
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        Chain.Open();
        host.Run(3);
    }

    private static void TakeGift(HeadlessHost host, int step)
    {
        Open(host, step);
        host.Tap(host.App.Root.Find<GiftConvoy>()!.Find<BigButton>()!);
        host.Run(3);
    }

    /// <summary>Takes a gift, closes its popup, and waits for some seconds.</summary>
    private static void MoveOn(HeadlessHost host, int step, float seconds)
    {
        TakeGift(host, step);
        host.Tap(host.App.Root.Find<RewardPopup>()!.Find<BigButton>("continue")!);
        // The seconds count from the moment the popup has left the tree, not from the tap.
        host.RunUntil(() => host.App.Root.Find<RewardPopup>() == null);
        host.Run(seconds);
    }
}
