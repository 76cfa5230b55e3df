using Zimoweave.LocalServices;

/// <summary>Purchases: everything that was paid for is given exactly once, and no screen waits for ever.</summary>
public sealed class PurchaseTests : WorldTest
{
    /// <summary>The play money that is left of the first purse when the smallest pack was paid for.</summary>
    private const int BalanceLeft = PlayMoneyStore.StartMoney - 20;

    private readonly List<string> said = [];

    private static PurchaseController Shop => PurchaseController.Instance;

    private void Open()
    {
        World = LocalServer.Open();
        Shop.StartInit();
        RemoteConfigController.Instance.Init();
    }

    private void Buy(string id, Action? given = null) => Shop.BuyProduct(id, "", -1, "test", (success, reason, what) =>
    {
        said.Add($"{what} {(success ? "bought" : reason)}");
        if (!success) return;
        Shop.GiveRewards(Shop.GetProductData(what)!.rewards, "test", "test");
        given?.Invoke();
    });

    private void Answer(string button)
    {
        Host.Run(.5f);
        Host.Tap(App.Root.Find<PlayMoneyCard>()!.Find<Button>(button)!);
    }

    /// <summary>
    /// A store that calls `look` before and after each delivery. There a test copies the player's files, as they would
    /// be if the game were killed at that moment.
    /// </summary>
    private sealed class Witness(IStore store, Action look) : IStore, IStoreListener
    {
        private IStoreListener? listener;

        public IReadOnlyCollection<StoreProduct> Products => store.Products;
        public StoreProduct? Find(string id) => store.Find(id);
        public void Buy(StoreProduct product) => store.Buy(product);
        public void Start(IEnumerable<(string Id, StoreProductType Type)> products, IStoreListener hears)
        {
            listener = hears;
            store.Start(products, this);
        }

        public void OnInitialized(IStore _) => listener!.OnInitialized(this);
        public void OnInitializeFailed(string reason, string? message) => listener!.OnInitializeFailed(reason, message);
        public void OnPurchaseFailed(StoreProduct product, StoreFailureReason reason) =>
            listener!.OnPurchaseFailed(product, reason);

        public void ProcessPurchase(StoreTransaction transaction)
        {
            look();
            listener!.ProcessPurchase(transaction);
            look();
        }

        public void Confirm(StoreProduct product)
        {
            look();
            store.Confirm(product);
            look();
        }
    }

    [Fact]
    public void A_purchase_is_given_once_at_whatever_step_the_game_is_killed()
    {
        List<string> left = [];
        void Look() => left.Add(CopyFolder(App.DataFolder));
        World = LocalServer.Open();
        ExternalServices.Instance.Store = new Witness(World.Shop, Look);
        Shop.StartInit();
        RemoteConfigController.Instance.Init();
        Buy("ngold_1", given: () =>
        {
            SaveSystem.ForceFlaggedSaves();                             // saves at once, as some screens do
            Look();
        });
        Answer("pay");
        Look();
        for (int frame = 0; frame < 4; frame++)
        {
            Host.Run(1 / 60f);
            Look();
        }
        Assert.Equal((1500, BalanceLeft), (Coins, World.Shop.AvailableMoney));
        Assert.True(left.Count >= 9);

        foreach (string folder in left)
            for (int start = 0; start < 2; start++)
            {
                StartFromFolder(folder);
                Open();
                Host.Run(.2f);
                Assert.Equal((1500, BalanceLeft, 1, true), (Coins, World.Shop.AvailableMoney,
                    Player.NumberOfTransactions(), Player.Settings.payer));
                Assert.Empty(SaveSystem.GetData<PurchasesSave>().owed);
                App.Quit();
            }
    }

    /// <summary>
    /// Nothing reaches the disk until the other payment is complete. So the store has to keep this purchase until then.
    /// </summary>
    [Fact]
    public void The_store_repeats_a_purchase_that_was_not_saved_before_a_kill()
    {
        Open();
        using var other = SaveSystem.DelaySaving(App, "another payment");
        Buy("ngold_1");
        Answer("pay");
        Assert.Equal(1500, Coins);
        KillAndRestart();
        Open();
        Assert.Equal((1500, BalanceLeft), (Coins, World.Shop.AvailableMoney));
    }

    [Theory, InlineData("pay"), InlineData("cancel")]
    public void Repeated_taps_on_a_price_do_not_answer_the_payment_dialog(string button)
    {
        Open();
        Buy("ngold_1");
        Host.Run(.5f);
        var price = App.Root.Find<PlayMoneyCard>()!.Find<Button>(button)!.Center;
        Answer("cancel");
        Host.Run(1);
        Host.Drag(price);
        Buy("ngold_1");
        for (int i = 0; i < 3; i++)
        {
            Host.Run(.15f);
            Host.Drag(price);
        }
        Assert.NotNull(App.Root.Find<PlayMoneyCard>());
        Host.Run(1);
        Host.Drag(price);
        Assert.Null(App.Root.Find<PlayMoneyCard>());
    }

    [Fact]
    public void The_screen_is_unblocked_after_every_answer_of_the_store()
    {
        Buy("ngold_1");
        Open();
        Buy("no such thing");
        Buy("ngold_1");
        Answer("cancel");
        Buy("ngold_1");
        Host.Run(.5f);
        Host.Press(Key.Enter);                                          // enter pays nothing
        Host.Press(Key.Escape);
        Buy("ngold_6");
        Host.Run(.5f);
        Host.Press(Key.Enter);                                          // enter presses the only button, "ok"
        Assert.Equal(["ngold_1 PurchasingUnavailable", "no such thing ProductUnavailable", "ngold_1 UserCancelled",
            "ngold_1 UserCancelled", "ngold_6 PaymentDeclined"], said);
        Assert.Equal((0, PlayMoneyStore.StartMoney, false),
            (Coins, World.Shop.AvailableMoney, ZimoSceneManager.Instance.IsBlockLoaderOn));

        Buy("ngold_1");
        App.Root.Find<PlayMoneyCard>()!.Remove();                       // the store never answers
        Host.Run(16);
        Host.Tap(App.Root.Find<Button>("go on")!);
        Assert.Equal("ngold_1 ExistingPurchasePending", said[^1]);
        Assert.False(ZimoSceneManager.Instance.IsBlockLoaderOn);
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Ui));

        var late = Shop.AllProducts["ngold_1"].rewards;
        Shop.ProcessPurchase(new(World.Shop.Find("ngold_1")! with { transactionID = "late" }));
        Shop.ProcessPurchase(new(World.Shop.Find("ngold_1")! with { transactionID = "late" }));
        Shop.DebugReplayLastPurchase();
        Assert.Equal(late[0].amount, Coins);
    }

    /// <summary>Every reason that a store may give for a refusal is explained in words.</summary>
    [Fact]
    public void Every_reason_for_a_failed_purchase_is_explained_in_a_sentence()
    {
        foreach (var reason in Enum.GetValues<StoreFailureReason>())
        {
            PurchaseManager.ShowFailure(reason);
            Host.Run(1);
            string words = App.Root.Find<InfoPopup>()!.Find<PopupText>()!.Text;
            Assert.True(words.Contains(' ') && words.EndsWith('.'), $"{reason}: {words}");
            PopupManager.Instance.CloseAllPopups();
            Host.Run(1);
        }
    }

    [Fact]
    public void A_purchase_is_given_even_if_its_screen_throws()
    {
        Open();
        Buy("ngold_1", given: () => throw new InvalidOperationException("after the reward"));
        Answer("pay");
        Assert.Equal(1500, Coins);
        Shop.BuyProduct("ngold_2", "", -1, "test", (_, _, _) => throw new InvalidOperationException("before it"));
        Shop.ProcessPurchase(new(World.Shop.Find("ngold_2")! with { transactionID = "x" }));
        Assert.Equal((6500, 2), (Coins, Player.SegmentationLevel));     // offers go by the dearest purchase
    }

    /// <summary>After a restart the popup that sold the pass is gone, and coins can't replace a pass.</summary>
    [Fact]
    public void A_purchase_that_cannot_be_given_yet_stays_with_the_store()
    {
        Open();
        Shop.ProcessPurchase(new(new("season_pass", "", "Z 1", 1, "ZIM") { transactionID = "1" }));
        Assert.Empty(SaveSystem.GetData<PurchasesSave>().handledTransactions);
        Assert.Equal(0, Coins);
    }

    /// <summary>
    /// Play money grows slowly. A patient player can buy every pack within a year, but purchases bring at most a third
    /// of all coins.
    /// </summary>
    [Fact]
    public void Play_money_buys_every_pack_within_a_year_but_at_most_a_third_of_all_coins()
    {
        const float wonADay = 961;
        Open();
        Assert.Equal("Z 20", Shop.GetDisplayPrice("ngold_1"));
        for (int pack = 1; pack <= 6; pack++)
        {
            float days = (float)World.Shop.Find("ngold_" + pack)!.localizedPrice / PlayMoneyStore.MoneyPerDay;
            float bought = Shop.GetProductData("ngold_" + pack)!.rewards[0].amount / days;
            Assert.InRange(days, 1, 365);
            Assert.InRange(bought / (bought + wonADay), 0, 1 / 3f);
        }
        Now += TimeSpan.FromDays(10);
        Assert.Equal(PlayMoneyStore.StartMoney + 10 * PlayMoneyStore.MoneyPerDay, World.Shop.AvailableMoney);
    }

    /// <summary>An event whose purchases only the event itself can give.</summary>
    private sealed class Theatre() : LiveEvent((EventName)900, "theatre", "")
    {
        public bool IsOpen { get; set; }
        public List<string> Given { get; } = [];
        public override DateTime EndTime => DateTime.MaxValue;
        public override void Check() { }
        protected override void OnEnabled(Owner run) { }
        public override bool HandlesProduct(string product) => product == "ngold_1";
        public override bool CanDeliver(string product) => IsOpen;
        public override void Deliver(OwedPurchase bought) => Given.Add($"{bought.details} {bought.rewards[0].amount}");
    }

    [Fact]
    public void An_event_purchase_waits_with_the_store_until_its_event_can_give_it()
    {
        Open();
        EventsManager.Instance.Add(new Theatre());
        Shop.BuyProduct("ngold_1", "", -1, "test", (_, reason, _) => said.Add($"{reason}"),
            shownPurchase: new("ngold_1", [new(Consumable.Coin, 7)], 3, "box 4"));
        Answer("pay");
        Assert.Equal([$"{StoreFailureReason.ExistingPurchasePending}"], said);

        KillAndRestart();
        var theatre = new Theatre();
        EventsManager.Instance.Add(theatre);
        Open();
        Assert.Empty(theatre.Given);
        theatre.IsOpen = true;
        Shop.StartInit();                                               // every new screen calls this as well
        Assert.Equal(["box 4 7"], theatre.Given);
        Assert.Equal((0, BalanceLeft), (Coins, World.Shop.AvailableMoney));
        Host.Run(.2f);
        KillAndRestart();
        EventsManager.Instance.Add(theatre = new Theatre { IsOpen = true });
        Open();
        Assert.Empty(theatre.Given);
    }
}
