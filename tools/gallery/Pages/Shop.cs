using Zimoweave.LocalServices;

namespace Zimoweave.Gallery;

/// <summary>The shop, and what a purchase shows.</summary>
public sealed class Shop : Page
{
    public Shop()
    {
        Play("shop", host => Open(host));
        Play("shop with an offer", host => Open(host, "SuperSale", "supersale_default"));
        Play("shop in the first days", host =>
        {
            Events.BeginAt(host, new(2026, 12, 30, 12, 0, 0, DateTimeKind.Utc), 27);
            Player.Settings.installTimestamp = Util.DateNow.Ticks;
            Player.EventConfigData.Init();
            EventsManager.Get<WelcomePackController>().UpdateRun();
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(2);
            ShopVisit.Open();
            host.Run(2);
        });
        Play("shop with all offers", host => Open(host, "HolidayOffer", "holidayoffer_default", "BuyOneGetOneFree",
            "buyonegetonefree_default", "BiggerBetter", "florrin_default", "SuperSale", "supersale_default"));
        Play("shop with a bonus", host => Open(host, "BonusShopOffer", "bonusshopoffer_30"));
        Play("shop with packs of the jigsaw", host =>
        {
            Events.OpenMap(host, new(2026, 2, 18, 12, 0, 0, DateTimeKind.Utc), 60);
            ShopVisit.Open();
            host.Run(2);
        });
        Play("shop asks for play money", host => TapBundle(host, "ngold_1"));
        Play("shop asks for play money for many things", host =>
        {
            Open(host, "HolidayOffer", "holidayoffer_default");
            PopupManager.Instance.ShowPopupNow(PopupType.HolidayOffer);
            host.Run(2);
            host.Tap(host.App.Root.Find<HolidayOfferPopup>()!.Find<BigButton>()!);
            host.Run(1);
        });
        Play("shop and a purse that lacks money", host => TapBundle(host, "ngold_6"));
        Play("shop thanks", host => AnswerStore(host, "pay", 3));
        Play("shop and a change of mind", host => AnswerStore(host, "cancel"));
        Play("shop refills in a lost level", host => LoseLevel(host, refills: true));
        Play("shop helps in a lost level", host => LoseLevel(host, refills: false));
        Play("shop helps where much is at stake", host => LoseLevel(host, refills: false, () =>
        {
            StakeKind[] kinds = [StakeKind.Race, StakeKind.Lava, StakeKind.RushHour, StakeKind.Submarine];
            foreach (var kind in kinds) Stakes.Instance.Add(kind, () => new("snail", "12"));
            foreach (var kind in (StakeKind[])[StakeKind.HoneyStreak, StakeKind.ConeStreak])
                Stakes.Instance.Add(kind, () => new("snail", "")
                {
                    MakeStreak = () => new([1, 5, 10, 25, 50, 100], 3),
                });
        }));
        Play("shop without an answer", host => WaitForStore(host));
        Play("shop goes on without an answer", host =>
        {
            WaitForStore(host);
            host.Tap(host.App.Root.Find<BigButton>("go on")!);
            host.Run(2);
        });
        Play("shop declined", host =>
        {
            Open(host);
            PurchaseManager.ShowFailure(StoreFailureReason.PaymentDeclined, keepsPopup: true);
            host.Run(2);
        });
        Play("shop offline", host =>
        {
            Open(host);
            Device.Instance.IsOnline = () => false;
            host.Tap(host.App.Root.Find<ShopPopup>()!.Find<BigButton>("buy")!);
            host.Run(2);
        });
        Play("shop in a level", host =>
        {
            Events.BeginAt(host, monday);
            OpenLevel(host, 60);
            ShopVisit.Open();
            host.Run(2);
        });
    }

    internal static readonly DateTime monday = new(2026, 3, 9, 12, 0, 0, DateTimeKind.Utc);

    /// <param name="offers">Pairs of texts: the kind of an offer, and the name of its contents.</param>
    private static void Open(HeadlessHost host, params string[] offers)
    {
        Events.OpenMap(host, monday, 40);
        RemoteConfigController.Instance.Init();
        Player.EventConfigData.Init();
        foreach (var offer in offers.Chunk(2)) Begin(offer[0], offer[1]);
        if (offers.Length > 2) ConfigVariables.ShopCoinBundlesFirstMaxDay = 0;  // puts the offers above the coins
        host.Tap(host.App.Root.All<BottomButton>().First());
        host.Run(2);
    }

    internal static void Begin(string kind, string content, int variant = 0)
    {
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [kind] =
            [
                $$"""
                { "Version": 1, "AvailableDuringOnboarding": true, "existingConfig": "{{content}}",
                  "freeAvatars": [{ "avatarType": 47 }, { "avatarType": 48 }, { "avatarType": 49 }],
                  "bonusPercent": 80, "variant": {{variant}},
                  "CustomConditions": { "DateStart": "2026-03-09", "DateEnd": "2026-03-11" } }
                """,
            ],
        });
        EventsManager.Instance.Find(Enum.Parse<EventName>(kind))!.UpdateRun();
    }

    private static void TapBundle(HeadlessHost host, string id)
    {
        Open(host);
        host.Tap(host.App.Root.Find<ShopPopup>()!.All<ShopBundleItem>().ElementAt(id[^1] - '1').Find<BigButton>()!);
        host.Run(1);
    }

    private static void LoseLevel(HeadlessHost host, bool refills, Action? prepare = null)
    {
        Events.BeginAt(host, monday);
        PurchaseController.Instance.StartInit();
        Player.EventConfigData.Init();
        Player.LastPassedLevel = 60;
        ConfigVariables.IsContextualRewindOfferEnabled = refills;
        ConfigVariables.FailOfferContextABTestActive = !refills;
        Player.Settings.installTimestamp = monday.AddDays(-40).Ticks;
        OpenLevel(host, 60);
        prepare?.Invoke();
        for (int i = 0; i < 3; i++) Game.LoseLife(new(0, 0));
        host.Run(4);
    }

    private static void WaitForStore(HeadlessHost host)
    {
        TapBundle(host, "ngold_1");
        host.App.Root.Find<PlayMoneyCard>()!.Remove();
        host.Run(17);
    }

    private static void AnswerStore(HeadlessHost host, string button, float seconds = 2)
    {
        TapBundle(host, "ngold_1");
        host.Tap(host.App.Root.Find<PlayMoneyCard>()!.Find<Button>(button)!);
        host.Run(seconds);
    }
}
