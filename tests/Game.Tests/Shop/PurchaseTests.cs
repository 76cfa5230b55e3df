/// <summary>Purchases: everything that was paid for is given exactly once, and no screen waits for ever.</summary>
public sealed class PurchaseTests : WorldTestBase
{
    /// <summary>The play money that is left of the first purse when the smallest pack was paid for.</summary>
    private const int BalanceLeft = PlayMoneyStore.StartMoney - 20;

    /// <summary>
    /// Buy adds one entry per callback, made of the product id and "bought" or the failure reason.
    /// Tests compare the entries in order, so a missing or doubled callback shows up as well as a
    /// wrong reason.
    /// </summary>
    private readonly List<string> answers = [];

    private static PurchaseController Shop => PurchaseController.Instance;

    /// <summary>
    /// Also called after a simulated restart, where it opens the server again and starts the shop
    /// anew, so that purchases left from the previous run come up again.
    /// </summary>
    private void OpenStore()
    {
        World = LocalServer.Open();
        Shop.StartInit();
        RemoteConfigController.Instance.Init();
    }

    /// <summary>
    /// Plays the part of a selling screen, whose callback hands out the rewards itself. onGiven
    /// runs only after a success and after the rewards were given, so a test can save, copy files
    /// or throw at just that point.
    /// </summary>
    private void Buy(string id, Action? onGiven = null) =>
        Shop.BuyProduct(id, "", -1, "test", (success, reason, product) =>
    {
        answers.Add($"{product} {(success ? "bought" : reason)}");
        if (!success) return;
        Shop.GiveRewards(Shop.GetProductData(product)!.rewards, "test", "test");
        onGiven?.Invoke();
    });

    /// <summary>
    /// Lets half a second pass first, so that the payment card is up and accepts the tap. A payment
    /// card must be on its way, because the lookups don't allow for null.
    /// </summary>
    private void AnswerPayment(string button)
    {
        Host.Run(.5f);
        Host.Tap(App.Root.Find<PlayMoneyCard>()!.Find<Button>(button)!);
    }

    /// <summary>
    /// A store that calls <c>onStep</c> before and after each delivery. There a test copies the player's files, as they
    /// would be if the game were killed at that moment.
    /// </summary>
    private sealed class ObservedStore(IStore store, Action onStep) : IStore, IStoreListener
    {
        /// <summary>
        /// Null until Start has run. Every store event is forwarded to it, so none may arrive
        /// before Start.
        /// </summary>
        private IStoreListener? listener;

        public IReadOnlyCollection<StoreProduct> Products => store.Products;
        public StoreProduct? Find(string id) => store.Find(id);
        public void Buy(StoreProduct product) => store.Buy(product);
        public void Start(IEnumerable<(string Id, StoreProductType Type)> products, IStoreListener storeListener)
        {
            listener = storeListener;
            // Passes this wrapper as the listener instead of the real one, so that the inner
            // store's events go through the methods below.
            store.Start(products, this);
        }

        /// <summary>
        /// Replaces the inner store by this wrapper in the call. If the inner store were handed on,
        /// a listener that keeps it would call Confirm there and skip the copies.
        /// </summary>
        public void OnInitialized(IStore _) => listener!.OnInitialized(this);
        public void OnInitializeFailed(string reason, string? message) => listener!.OnInitializeFailed(reason, message);
        public void OnPurchaseFailed(StoreProduct product, StoreFailureReason reason) =>
            listener!.OnPurchaseFailed(product, reason);

        /// <summary>
        /// The first copy shows a paid purchase that the game has not heard of yet, the second the
        /// files as they are once the listener has returned.
        /// </summary>
        public void ProcessPurchase(StoreTransaction transaction)
        {
            onStep();
            listener!.ProcessPurchase(transaction);
            onStep();
        }

        /// <summary>
        /// Copies on both sides of the confirmation cover a kill while the store still holds the
        /// purchase and a kill just after it was told to let go.
        /// </summary>
        public void Confirm(StoreProduct product)
        {
            onStep();
            store.Confirm(product);
            onStep();
        }
    }

    /// <summary>
    /// Makes one purchase while collecting copies of the data folder, then starts the game from
    /// each copy. Whichever moment a copy stands for, the player must end with one pack and one
    /// payment.
    /// </summary>
    [Fact]
    public void A_purchase_is_given_once_at_whatever_step_the_game_is_killed()
    {
        List<string> copiedFolders = [];
        void CopyFiles() => copiedFolders.Add(CopyFolder(App.DataFolder));
        World = LocalServer.Open();
        // OpenStore can't be used for this first run, because the observed store has to be in
        // place before StartInit.
        ExternalServices.Instance.Store = new ObservedStore(World.Shop, CopyFiles);
        Shop.StartInit();
        RemoteConfigController.Instance.Init();
        Buy("ngold_1", onGiven: () =>
        {
            SaveSystem.ForceFlaggedSaves();  // saves at once, as some screens do
            // The coins are on disk here although the purchase callback has not returned. A
            // restart from this copy must not add them a second time.
            CopyFiles();
        });
        AnswerPayment("pay");
        CopyFiles();
        // Copies after each of four single frames catch writes that happen only in the frames
        // after the payment.
        for (int frame = 0; frame < 4; frame++)
        {
            Host.Run(1 / 60f);
            CopyFiles();
        }
        Assert.Equal((1500, BalanceLeft), (Coins, World.Shop.AvailableMoney));
        // Six copies come from this method: one in onGiven, one after the payment and four in the
        // loop. Nine are reached only if the observed store was called more than once, so the
        // checks below can't pass on too few kill points.
        Assert.True(copiedFolders.Count >= 9);

        foreach (string folder in copiedFolders)
            for (int start = 0; start < 2; start++)
            {
                StartFromFolder(folder);
                OpenStore();
                Host.Run(.2f);
                // The number of transactions reveals a purchase that was logged twice even where
                // the coins are right.
                Assert.Equal((1500, BalanceLeft, 1, true), (Coins, World.Shop.AvailableMoney,
                    Player.NumberOfTransactions(), Player.Settings.payer));
                // An entry left here would mean that rewards are still waiting to be given.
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
        OpenStore();
        // Held until the end of the method, so saving is still delayed when the game is killed
        // below.
        using var otherPayment = SaveSystem.DelaySaving(App, "another payment");
        Buy("ngold_1");
        AnswerPayment("pay");
        // These coins exist only in memory. The same total after the restart therefore comes from
        // a new delivery, and 3000 would mean that it was given twice.
        Assert.Equal(1500, Coins);
        KillAndRestart();
        OpenStore();
        Assert.Equal((1500, BalanceLeft), (Coins, World.Shop.AvailableMoney));
    }

    [Theory, InlineData("pay"), InlineData("cancel")]
    public void Repeated_taps_on_a_price_do_not_answer_the_payment_dialog(string button)
    {
        OpenStore();
        Buy("ngold_1");
        Host.Run(.5f);
        // The position is remembered from a first dialog, so that later clicks can land where the
        // button will be before the next dialog is ready.
        var buttonCenter = App.Root.Find<PlayMoneyCard>()!.Find<Button>(button)!.Center;
        AnswerPayment("cancel");
        Host.Run(1);
        Host.Click(buttonCenter);
        Buy("ngold_1");
        // Clicks .15, .30 and .45 seconds after the purchase began, like a player who keeps
        // tapping the price. The card must survive all three.
        for (int i = 0; i < 3; i++)
        {
            Host.Run(.15f);
            Host.Click(buttonCenter);
        }
        Assert.NotNull(App.Root.Find<PlayMoneyCard>());
        // After a second without clicks the same position works again. Both buttons close the
        // card, so the last check holds for "pay" and "cancel" alike.
        Host.Run(1);
        Host.Click(buttonCenter);
        Host.Run(.3f);
        Assert.Null(App.Root.Find<PlayMoneyCard>());
    }

    [Fact]
    public void The_screen_is_unblocked_after_every_answer_of_the_store()
    {
        // Comes before OpenStore on purpose: with no store started, the answer must be
        // PurchasingUnavailable rather than silence.
        Buy("ngold_1");
        OpenStore();
        Buy("no such thing");
        Buy("ngold_1");
        AnswerPayment("cancel");
        Buy("ngold_1");
        Host.Run(.5f);
        // If enter did pay, the fourth answer would be "bought" instead of UserCancelled.
        Host.Press(Key.Enter);  // enter pays nothing
        Host.Press(Key.Escape);
        Buy("ngold_6");
        Host.Run(.5f);
        Host.Press(Key.Enter);  // enter presses the only button, "ok"
        // Five calls of Buy, five answers, in the order of the calls.
        Assert.Equal(["ngold_1 PurchasingUnavailable", "no such thing ProductUnavailable", "ngold_1 UserCancelled",
            "ngold_1 UserCancelled", "ngold_6 PaymentDeclined"], answers);
        Assert.Equal((0, PlayMoneyStore.StartMoney, false),
            (Coins, World.Shop.AvailableMoney, ZimoSceneManager.Instance.IsBlockLoaderOn));

        Host.Run(.3f);
        Buy("ngold_1");
        // With the card gone neither button can answer, so only the shop's own time limit can free
        // the player. After 16 seconds the "go on" button must be there.
        App.Root.Find<PlayMoneyCard>()!.Remove();  // the store never answers
        Host.Run(16);
        Host.Tap(App.Root.Find<Button>("go on")!);
        Assert.Equal("ngold_1 ExistingPurchasePending", answers[^1]);
        Assert.False(ZimoSceneManager.Instance.IsBlockLoaderOn);
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Ui));

        var lateRewards = Shop.AllProducts["ngold_1"].rewards;
        // The store answers after the player has gone on. The same transaction id arrives twice
        // and is then replayed, yet the coins, 0 until now, must grow by one reward only.
        Shop.ProcessPurchase(new(World.Shop.Find("ngold_1")! with { transactionID = "late" }));
        Shop.ProcessPurchase(new(World.Shop.Find("ngold_1")! with { transactionID = "late" }));
        Shop.DebugReplayLastPurchase();
        Assert.Equal(lateRewards[0].amount, Coins);
    }

    /// <summary>Every reason that a store may give for a refusal is explained in words.</summary>
    [Fact]
    public void Every_reason_for_a_failed_purchase_is_explained_in_a_sentence()
    {
        // Goes through the enum itself, so a newly added reason is checked without a change here.
        foreach (var reason in Enum.GetValues<StoreFailureReason>())
        {
            PurchaseManager.ShowFailure(reason);
            Host.Run(1);
            string message = App.Root.Find<InfoPopup>()!.Find<PopupText>()!.Text;
            // A bare enum name such as UserCancelled fails, since it has neither a space nor a
            // full stop.
            Assert.True(message.Contains(' ') && message.EndsWith('.'), $"{reason}: {message}");
            // Closed before the next round, so that the lookup finds the popup of the next reason
            // and not this one.
            PopupManager.Instance.CloseAllPopups();
            Host.Run(1);
        }
    }

    [Fact]
    public void A_purchase_is_given_even_if_its_screen_throws()
    {
        OpenStore();
        Buy("ngold_1", onGiven: () => throw new InvalidOperationException("after the reward"));
        AnswerPayment("pay");
        Assert.Equal(1500, Coins);
        // This callback throws before giving anything, so the 5000 coins that bring the total from
        // 1500 to 6500 must come from the shop itself.
        Shop.BuyProduct("ngold_2", "", -1, "test", (_, _, _) => throw new InvalidOperationException("before it"));
        Shop.ProcessPurchase(new(World.Shop.Find("ngold_2")! with { transactionID = "x" }));
        Assert.Equal((6500, 2), (Coins, Player.SegmentationLevel));  // offers go by the dearest purchase
    }

    /// <summary>After a restart the popup that sold the pass is gone, and coins can't replace a pass.</summary>
    [Fact]
    public void A_purchase_that_cannot_be_given_yet_stays_with_the_store()
    {
        OpenStore();
        // Delivered without a preceding BuyProduct, so no callback is waiting for it, as after a
        // restart.
        Shop.ProcessPurchase(new(new("season_pass", "", "Z 1", 1, "ZIM") { transactionID = "1" }));
        // A transaction listed as handled would count as given, and the player would lose the
        // pass.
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
        const float coinsWonPerDay = 961;
        OpenStore();
        Assert.Equal("Z 20", Shop.GetDisplayPrice("ngold_1"));
        for (int pack = 1; pack <= 6; pack++)
        {
            float days = (float)World.Shop.Find("ngold_" + pack)!.localizedPrice / PlayMoneyStore.MoneyPerDay;
            float coinsBoughtPerDay = Shop.GetProductData("ngold_" + pack)!.rewards[0].amount / days;
            Assert.InRange(days, 1, 365);
            // With 961 coins won per day, a third is reached at 480.5 bought coins per day: 480.5
            // / (480.5 + 961) = 1/3. Raising a reward or lowering a price beyond that fails here.
            Assert.InRange(coinsBoughtPerDay / (coinsBoughtPerDay + coinsWonPerDay), 0, 1 / 3f);
        }
        // Only the clock moves. Nothing was bought, so the purse must hold the start money plus
        // ten daily amounts.
        Now += TimeSpan.FromDays(10);
        Assert.Equal(PlayMoneyStore.StartMoney + 10 * PlayMoneyStore.MoneyPerDay, World.Shop.AvailableMoney);
    }

    [Fact]
    public void Prices_are_written_in_the_language_that_the_player_has_chosen_meanwhile()
    {
        OpenStore();
        Assert.Equal("Z 1,000", Shop.GetDisplayPrice("ngold_new_6"));
        LanguageController.Instance.ChangeLanguage(Language.German);
        // The shop is not started again in between, so a price text kept from the first call would
        // still show the comma.
        Assert.Equal("Z 1.000", Shop.GetDisplayPrice("ngold_new_6"));
    }

    /// <summary>An event whose purchases only the event itself can give.</summary>
    private sealed class DeliveringEvent() : LiveEvent((EventName)900, "theatre", ""), IProductSeller
    {
        public bool IsOpen { get; set; }
        public List<string> Given { get; } = [];
        public override DateTime EndTime => DateTime.MaxValue;
        public override void UpdateRun() { }
        protected override void OnEnabled(Owner subscriptions) { }
        public bool HandlesProduct(string product) => product == "ngold_1";
        public bool CanDeliver(string product) => IsOpen;
        public void Deliver(OwedPurchase purchase) =>
            Given.Add($"{purchase.details} {purchase.rewards[0].amount}");
    }

    [Fact]
    public void An_event_purchase_waits_with_the_store_until_its_event_can_give_it()
    {
        OpenStore();
        EventsManager.Instance.Add(new DeliveringEvent());
        Shop.BuyProduct("ngold_1", "", -1, "test", (_, reason, _) => answers.Add($"{reason}"),
            shownPurchase: new("ngold_1", [new(Consumable.Coin, 7)], 3, "box 4"));
        AnswerPayment("pay");
        // The payment went through, but the event is closed, so the buyer is told that the
        // purchase is pending.
        Assert.Equal([$"{StoreFailureReason.ExistingPurchasePending}"], answers);

        KillAndRestart();
        var deliveringEvent = new DeliveringEvent();
        // Added before the store opens, because the store repeats the purchase on opening and the
        // shop must find the event that claims it.
        EventsManager.Instance.Add(deliveringEvent);
        OpenStore();
        Assert.Empty(deliveringEvent.Given);
        deliveringEvent.IsOpen = true;
        // Opening the event delivers nothing by itself. This call makes the shop try again.
        Shop.StartInit();  // every new screen calls this as well
        Assert.Equal(["box 4 7"], deliveringEvent.Given);
        Assert.Equal((0, BalanceLeft), (Coins, World.Shop.AvailableMoney));
        Host.Run(.2f);
        KillAndRestart();
        // The new event is open from the start, so a second delivery of the same purchase would
        // appear in its empty list.
        EventsManager.Instance.Add(deliveringEvent = new DeliveringEvent { IsOpen = true });
        OpenStore();
        Assert.Empty(deliveringEvent.Given);
    }
}
