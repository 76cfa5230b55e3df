/*
 * Stages the stamp card at the counter, on the board during a level, and on the map. OpenCounter,
 * OpenBoard and OpenNextCard bring the game to a state and then let time run, so the seconds they
 * take choose the moment of the animation that is seen. All of them begin the event first and then
 * write the stamp counts straight into the card's player data, before the popup or the level that
 * reads them is opened.
 */
namespace Zimoweave.Gallery;

/// <summary>The stamp card: in a level, and at the counter, where a full card is exchanged for a prize.</summary>
public sealed class Stamps : Page
{
    private static readonly DateTime thursday = new(2026, 3, 19, 12, 0, 0, DateTimeKind.Utc);

    private static CoffeeCouponsPlayerData Card => EventsManager.Get<CoffeeCouponsController>().PlayerData;

    public Stamps()
    {
        Play("stamps at first", host => OpenCounter(host, 0, 0));
        Play("stamps thump down", host => OpenCounter(host, 2, 5, 1));
        Play("stamps, five", host => OpenCounter(host, 5, 5));
        Play("stamps, a full card flies", host => OpenCounter(host, 5, 6, 1.95f));
        Play("stamps, a full card opens", host => OpenCounter(host, 5, 6, 5));
        Play("stamps, the next card comes", host => OpenNextCard(host, .42f));
        Play("stamps, the next card", host => OpenNextCard(host, 3));
        Play("stamps, a full card when all is over", host => OpenCounter(host, 6, 6, .9f, days: 4));
        foreach (int stamps in new[] { 0, 3, 8 })
            Play($"stamps on the board, {stamps}", host => OpenBoard(host, stamps));
        Play("stamps beside a spider", host => OpenBoard(host, 5, LevelFeatures.SpiderBoss));
        Play("stamps, shovels fill the card", host =>
        {
            OpenBoard(host, 4);
            // Two shovels are given because the loop uses two, at (5, 2) and (5, 7).
            Player.Currencies.Increase(Consumable.BoosterShovel, 2, "gallery", "gallery");
            for (int i = 0; i < 2; i++)
            {
                Game.tileManager!.UseShovelBooster(new(5, 2 + 5 * i));
                // The next shovel has to wait until the booster is no longer in use. The .8 after
                // it leaves time for the stamp to land.
                host.RunUntil(() => !Game.boosterInUse);
                host.Run(.8f);
            }
        });
        Play("stamps on the map", host =>
        {
            Events.BeginAt(host, thursday, 60);
            Card.currentCouponProgress = 4;
            Events.OpenMap(host, thursday, 60);
        });
    }

    /// <summary>
    /// The gap between the two counts is what the counter has to stamp: 2 and 5 make three new
    /// stamps, 5 and 5 make none.
    /// </summary>
    private static void OpenCounter(HeadlessHost host, int stampsAtLastVisit, int stamps, float seconds = 3,
        double days = 0)
    {
        Events.BeginAt(host, thursday, 60);
        Card.previousCouponProgress = stampsAtLastVisit;
        Card.currentCouponProgress = stamps;
        host.App.Clock = () => thursday.AddDays(days);
        // The check runs after the clock was moved, so that it meets the event at the later time.
        if (days > 0) MapChecks.CheckForEvents();
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        PopupManager.Instance.ShowPopupNow(PopupType.CoffeeCoupons);
        host.Run(seconds);
    }

    private static void OpenBoard(HeadlessHost host, int stamps, LevelFeatures obstacle = LevelFeatures.None)
    {
        int level = FindLevel(obstacle);
        // The player stands one level below the one that is opened, so that level is the next to
        // play.
        Events.BeginAt(host, thursday, level - 1);
        // With every tutorial marked as completed, no lesson covers the board. This has to happen
        // before the level opens.
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        Player.Tutorials.Init();
        Card.currentCouponBoosterType = Consumable.BoosterShovel;
        Card.currentCouponProgress = stamps;
        OpenLevel(host, level);
        host.Run(1);
    }

    /// <summary>
    /// Goes through the exchange of a full card: the sixth stamp lands, the reward popup is
    /// confirmed, and a second card appears beside the old one. The seconds count from that
    /// appearance, not from the tap.
    /// </summary>
    private static void OpenNextCard(HeadlessHost host, float seconds)
    {
        OpenCounter(host, 5, 6, 6);
        host.Tap(host.App.Root.Find<RewardPopup>()!.Find<BigButton>()!);
        host.RunUntil(() => host.App.Root.All<StampCard>().Count() > 1);
        host.Run(seconds);
    }
}
