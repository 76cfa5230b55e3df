namespace Zimoweave.Gallery;

/// <summary>The stamp card: in a level, and at the counter, where a full card is exchanged for a prize.</summary>
public sealed class Stamps : Page
{
    private static readonly DateTime thursday = new(2026, 3, 19, 12, 0, 0, DateTimeKind.Utc);

    private static CoffeeCouponsPlayerData Card => EventsManager.Get<CoffeeCouponsController>().PlayerData;

    public Stamps()
    {
        Play("stamps at first", host => Counter(host, 0, 0));
        Play("stamps thump down", host => Counter(host, 2, 5, 1));
        Play("stamps, five", host => Counter(host, 5, 5));
        Play("stamps, a full card flies", host => Counter(host, 5, 6, 1.95f));
        Play("stamps, a full card opens", host => Counter(host, 5, 6, 5));
        Play("stamps, the next card comes", host => Next(host, .42f));
        Play("stamps, the next card", host => Next(host, 3));
        Play("stamps, a full card when all is over", host => Counter(host, 6, 6, .9f, days: 4));
        foreach (int stamps in new[] { 0, 3, 8 })
            Play($"stamps on the board, {stamps}", host => Board(host, stamps));
        Play("stamps beside a spider", host => Board(host, 5, LevelFeatures.SpiderBoss));
        Play("stamps, shovels fill the card", host =>
        {
            Board(host, 4);
            Player.Currencies.Increase(Consumable.BoosterShovel, 2, "gallery", "gallery");
            for (int i = 0; i < 2; i++)
            {
                Game.tileManager!.UseShovelBooster(new(5, 2 + 5 * i));
                host.RunUntil(() => !Game.boosterInUse);
                host.Run(.8f);
            }
        });
        Play("stamps on the map", host =>
        {
            Events.At(host, thursday, 60);
            Card.currentCouponProgress = 4;
            Events.Map(host, thursday, 60);
        });
    }

    private static void Counter(HeadlessHost host, int seen, int stamps, float after = 3, double days = 0)
    {
        Events.At(host, thursday, 60);
        Card.previousCouponProgress = seen;
        Card.currentCouponProgress = stamps;
        host.App.Clock = () => thursday.AddDays(days);
        if (days > 0) MapChecks.CheckForEvents();
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        PopupManager.Instance.ShowPopupNow(PopupType.CoffeeCoupons);
        host.Run(after);
    }

    private static void Board(HeadlessHost host, int stamps, LevelFeatures with = LevelFeatures.None)
    {
        int level = LevelWith(with);
        Events.At(host, thursday, level - 1);
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        Player.Tutorials.Init();
        Card.currentCouponBoosterType = Consumable.BoosterShovel;
        Card.currentCouponProgress = stamps;
        OpenLevel(host, level);
        host.Run(1);
    }

    private static void Next(HeadlessHost host, float after)
    {
        Counter(host, 5, 6, 6);
        host.Tap(host.App.Root.Find<RewardPopup>()!.Find<BigButton>()!);
        host.RunUntil(() => host.App.Root.All<StampCard>().Count() > 1);
        host.Run(after);
    }
}
