using Zimoweave.LocalServices;

namespace Zimoweave.Gallery;

/// <summary>Offers as players see them: on the map, in their popups, after buying, and after their end.</summary>
public sealed class Sales : Page
{
    private const int BlackFridayVariant = 3, CyberMondayVariant = 2;

    private static readonly (string Kind, string Content)
        superSale = ("SuperSale", "supersale_default"),
        buyOneGetOneFree = ("BuyOneGetOneFree", "buyonegetonefree_default"),
        biggerBetter = ("BiggerBetter", "florrin_default"),
        holidayOffer = ("HolidayOffer", "holidayoffer_default");
    private static readonly (string Kind, string Content)[] allSales =
        [superSale, buyOneGetOneFree, biggerBetter, holidayOffer];

    public Sales()
    {
        Play("sale on the map", host => OpenMap(host, superSale));
        Play("sales on the map, all at once", host => OpenMap(host, allSales));
        foreach (var sale in allSales) Play($"sale, {sale.Kind}", host => Open(host, sale));
        Play("sale, Black Friday", host => Open(host, buyOneGetOneFree, BlackFridayVariant));
        Play("sale, Cyber Monday", host => Open(host, biggerBetter, CyberMondayVariant));
        Play("sale for who spends much", host =>
        {
            Player.PurchaseHistorySave.PurchaseLogModels = [new("pack", 90, Shop.monday)];
            Open(host, superSale);
        });
        Play("sale bought", host =>
        {
            Open(host, biggerBetter);
            host.Tap(host.App.Root.Find<BiggerBetterPopup>()!.All<BigButton>().First());
            host.Run(1);
            host.Tap(host.App.Root.Find<PlayMoneyCard>()!.Find<Button>("pay")!);
            host.Run(3);
        });
        Play("sale, one of three bought", host =>
        {
            Open(host, biggerBetter);
            var sale = EventsManager.Get<BiggerBetterController>();
            PopupManager.Instance.CloseAllPopups();
            sale.OnSold(new("", "", [], 0, "", version: 1, details: "Small"));
            host.Run(1);
            sale.Open();
            host.Run(3);
        });
        Play("sale that is over", host =>
        {
            Open(host, superSale);
            host.App.Clock = () => Shop.monday.AddDays(9);
            host.Run(2);
        });
        Play("sale offline", host =>
        {
            OpenMap(host, superSale);
            Device.Instance.IsOnline = () => false;
            EventsManager.Get<SuperSaleController>().Open();
            host.Run(2);
        });
        Play("sale, first days", host => OpenPersonalOffer<WelcomePackController>(host));
        Play("sale of the day", host => OpenPersonalOffer<DailyOfferController>(host));
        Play("sale for an old friend", host => OpenPersonalOffer<ReconversionOfferController>(host));
        foreach (var booster in TileManager.Boosters)
            Play($"sale in a level, {booster}", host => UseUpBooster(host, booster));
        Play("sales in the shop", host =>
        {
            OpenMap(host, allSales);
            ConfigVariables.ShopCoinBundlesFirstMaxDay = 0;  // puts the offers above the coins
            ShopVisit.Open();
            host.Run(2);
        });
    }

    private static void OpenMap(HeadlessHost host, params (string Kind, string Content)[] sales)
    {
        Events.OpenMap(host, Shop.monday, 40);
        RemoteConfigController.Instance.Init();
        Player.EventConfigData.Init();
        foreach (var (kind, content) in sales) Shop.Begin(kind, content);
        host.Run(2);
    }

    private static void Open(HeadlessHost host, (string Kind, string Content) sale, int variant = 0)
    {
        OpenMap(host);
        Shop.Begin(sale.Kind, sale.Content, variant);
        EventsManager.Instance.Find(Enum.Parse<EventName>(sale.Kind))!.Open();
        host.Run(3);
    }

    private static void UseUpBooster(HeadlessHost host, Consumable booster)
    {
        Events.BeginAt(host, Shop.monday);
        ConfigVariables.IsContextualBoosterOfferEnabled = true;
        OpenLevel(host, 60);
        Player.Currencies.Decrease(booster, Player.Currencies.Get(booster), "gallery", "gallery");
        Game.tileManager!.ActivateBooster(booster);
        host.Run(3);
    }

    private static void OpenPersonalOffer<T>(HeadlessHost host) where T : PersonalOffer
    {
        Player.WelcomePackSave.WelcomePackFinished = typeof(T) == typeof(DailyOfferController);
        OpenMap(host);
        if (typeof(T) == typeof(WelcomePackController)) Player.WelcomePackSave.RestartPacks();
        var offer = EventsManager.Get<T>();
        offer.UpdateRun();
        offer.Open();
        host.Run(3);
    }
}
