/*
 * Plays the chain offer as a player would, from the server's announcement to the last gift, and
 * checks the coins, the stored step and the state of the event. A test that needs the store calls
 * OpenShop first, then announces a chain and opens its popup. Each step is then a tap on the first
 * wagon, an answer to the payment card if the step has a product, and the closing of the reward,
 * which moves the train on. Steps with an empty product name are free. Other tests only announce
 * chains, to see which one runs and what ends it.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

/// <summary>The offer that looks like a train of gifts, from its first wagon to its last.</summary>
public sealed class ChainOfferTests : EventTestBase
{
    /// <summary>
    /// The event, its record and the train are looked up at each use, so these properties still
    /// give the current objects after a restart.
    /// </summary>
    private static ChainOfferController Chain => Event<ChainOfferController>();
    private static ChainOfferPlayerData Record => Chain.PlayerData;
    /// <summary>
    /// Find gives null while no train is on the screen, in spite of the exclamation mark. The tests
    /// use this to wait for the train.
    /// </summary>
    private GiftConvoy Train => App.Root.Find<GiftConvoy>()!;

    private void OpenShop()
    {
        World = LocalServer.Open();
        PurchaseController.Instance.StartInit();
        RemoteConfigController.Instance.Init();
    }

    /// <summary>
    /// Announces a chain that began an hour ago and runs for 50 more hours. Each step gives only
    /// coins, and an empty product makes it free.
    /// </summary>
    private void Begin(int version, params (string Product, int Coins)[] steps) =>
        Announce(EventName.ChainOffer, Config(version, 50, new
        {
            items = steps.Select((step, i) => new
            {
                name = step.Product, description = $"step_{i}",
                rewards = new[] { new { type = Coin, amount = step.Coins } },
            }),
        }));

    private void Open()
    {
        Chain.Open();
        // The wagons can't be touched until they have come into view, so a tap right after opening
        // would be lost.
        Host.Run(2.5f);
    }

    /// <summary>Taps on the first wagon's button.</summary>
    private void TapFirst()
    {
        // Only the wagon in front may have a button. A second one anywhere in the train fails
        // here.
        Host.Tap(Assert.Single(Train.All<BigButton>()));
        Host.Run(.5f);
    }

    /// <summary>Closes the popup with the gifts of a step, after which the train moves on.</summary>
    private void CloseReward()
    {
        // The reward popup needs time to appear before its button is tapped. The longer wait
        // afterwards lets the next wagon come to the front.
        Host.Run(3);
        Host.Tap(App.Root.Find<RewardPopup>()!.Find<BigButton>("continue")!);
        Host.Run(6);
    }

    private void Answer(string button)
    {
        Host.Tap(App.Root.Find<PlayMoneyCard>()!.Find<Button>(button)!);
        Host.Run(3);
    }

    [Fact]
    public void The_wagons_can_be_tapped_only_when_they_are_seen()
    {
        Begin(1, ("free", 10));
        Chain.Open();
        Assert.True(Host.RunUntil(() => Train is { IsVisible: true }, 2));
        var button = Assert.Single(Train.All<BigButton>());
        Assert.False(button.CanBeTouched);
        Assert.True(Host.RunUntil(() => button.CanBeTouched, 2));
        Host.Run(.2f);
        Assert.True(button.Up().All(node => node.Opacity > 0));
    }

    /// <summary>A chain ends only when a newer one has begun, or when the server announces none at all.</summary>
    [Fact]
    public void A_chain_offer_ends_only_when_a_newer_one_has_begun()
    {
        // The start is given in hours from now: -1 has already begun, and 9 is still to come.
        JObject Of(int version, int begins = -1)
        {
            var config = Config(version, 50,
                new { items = new[] { new { name = "", rewards = Array.Empty<object>() } } });
            config["CustomConditions"]!["DateStart"] = Now.AddHours(begins);
            return config;
        }

        // The announcements follow each other on the same record. Version 4 is older than the
        // running 5, and 7 hasn't begun, so both leave 5 alone. Version 6 has begun and takes
        // over, although 7 is announced with it.
        foreach (var (news, runs) in new (JObject[], int)[]
            { ([Of(5)], 5), ([Of(4)], 5), ([Of(7, begins: 9)], 5), ([Of(6), Of(7, begins: 9)], 6) })
        {
            Announce(EventName.ChainOffer, news);
            Assert.Equal((runs, EventState.InProgress), (Record.version, Chain.State));
        }
        // Without a configuration the announced list is empty, which withdraws the chain.
        Announce(EventName.ChainOffer);
        Assert.Equal(EventState.Unavailable, Chain.State);
    }

    /// <summary>
    /// Chains with variants are announced in a list of their own. Only the list in which a chain came can withdraw it.
    /// </summary>
    [Theory, InlineData("SegmentedChainOffer", "ChainOffer"), InlineData("ChainOffer", "SegmentedChainOffer")]
    public void A_chain_offer_can_only_be_withdrawn_by_its_own_list(string list, string other)
    {
        // In the segmented list the same chain is wrapped in a variant without conditions, so that
        // it suits whoever plays.
        string Of(string kind, int version)
        {
            var chain = new { items = new[] { new { name = "", rewards = Array.Empty<object>() } } };
            var variants = new[] { new { SegmentationConditions = new { }, ChainOffer = chain } };
            return $"{Config(version, 50, kind == "ChainOffer" ? chain : new { SegmentedOffers = variants })}";
        }

        // Hands over one list only and leaves the other out altogether. An empty list is thus
        // different from one that isn't mentioned.
        void Name(string kind, params string[] texts)
        {
            EventsManager.Instance.SetEvents(new Dictionary<string, List<string>> { [kind] = [.. texts] });
            Chain.UpdateRun();
        }

        Name(list, Of(list, 5));
        // Neither an empty list of the other kind nor an older chain in it may end version 5.
        foreach (string[] news in new string[][] { [], [Of(other, 4)] })
        {
            Name(other, news);
            Assert.Equal((5, EventState.InProgress), (Record.version, Chain.State));
        }
        Name(list);
        Assert.Equal(EventState.Unavailable, Chain.State);
    }

    [Fact]
    public void A_whole_chain_offer_can_be_claimed_by_touches()
    {
        OpenShop();
        AdvanceTime(TimeSpan.FromDays(900));
        Player.EventConfigData.Init();
        Announce(EventName.ChainOffer, Config(1, 50, new { existingConfig = "chainoffer_default" }));
        var steps = Chain.Items;
        // The expected coins are added up from the offer's own steps, so the test holds for
        // whatever the named configuration contains. Other gifts count as zero.
        int coins = steps.SelectMany(step => step.rewards).Sum(one => one.type == Consumable.Coin ? one.amount : 0);
        Open();
        for (int step = 0; step < steps.Count; step++)
        {
            Assert.Equal(step, Record.step);
            TapFirst();
            // Only a step with a product asks for money. A free one goes straight to its reward.
            if (steps[step].name != "") Answer("pay");
            CloseReward();
        }
        Assert.Equal((coins, true, false), (Coins, Record.ended, Chain.IsOnMap));
        Assert.Empty(Train.All<BigButton>());
        Assert.Empty(App.Input.BlockReasons);
        Assert.Single(Train.All<Zimo>());
    }

    [Fact]
    public void Time_limited_boosters_are_explained_once_after_the_chain_offer_closes()
    {
        // The booster's count and duration travel as JSON text inside the reward.
        var effect = new BoosterEffect(BoosterEffectType.TimeLimitedBooster, Consumable.BoosterShovel,
            new TimeLimitedBoosterEffect { count = 1, duration = 10 });
        var gift = new Reward(Consumable.TimeLimitedBooster, 1, JsonConvert.SerializeObject(effect));
        OpenShop();
        // There are three steps but only two are claimed, so the chain isn't finished and its
        // popup is still open afterwards.
        Announce(EventName.ChainOffer,
            Config(1, 50, new { items = Enumerable.Repeat(new { name = "", rewards = new[] { gift } }, 3) }));
        Open();
        for (int step = 0; step < 2; step++)
        {
            TapFirst();
            CloseReward();
        }
        List<PopupType> seen = [];
        // Closes the popups one at a time and notes each. The explanation must come after the
        // chain offer, and once only, although the gift was received twice.
        while (PopupManager.Instance.IsAnyPopupOpened())
        {
            seen.Add(PopupManager.Instance.GetCurrentPopupType());
            PopupManager.Instance.CloseLastPopup();
            Host.Run(1);
        }
        Assert.Equal([PopupType.ChainOffer, PopupType.LimitedTimeBoosterEffect], seen);
    }

    /// <summary>
    /// The game is killed while the store asks for the payment, and the purchase arrives later. Usually the chain then
    /// moves on by a step. If the chain is over by then, or replaced, the free gifts behind this step come along,
    /// because the player can't reach them any more.
    /// </summary>
    [Theory, InlineData(1, 1, 700, 1), InlineData(1, 60, 705, 1), InlineData(2, 1, 705, 0)]
    public void A_chain_step_paid_before_a_kill_gives_what_was_shown(int version, int hours, int coins, int step)
    {
        OpenShop();
        // The paid step gives 700 and the free one behind it 5. The 9 coins belong to another paid
        // step, so they must never come along.
        Begin(1, ("chainoffer_d_1", 700), ("", 5), ("chainoffer_d_2", 9));
        Open();
        // The payment card is left unanswered, so the purchase is still open when the game is
        // killed.
        TapFirst();
        KillAndRestart();
        Now += TimeSpan.FromHours(hours);
        OpenShop();
        // The new chain sells the same product for 10 coins. The player must still get the 700
        // that were shown at the tap.
        if (version > 1) Begin(version, ("chainoffer_d_1", 10), ("", 5));
        var bought = World.Shop.Find("chainoffer_d_1")! with { transactionID = "late" };
        PurchaseController.Instance.ProcessPurchase(new(bought));
        Host.Run(1);
        // After one hour the chain still runs: 700 coins and step 1. After 60 hours it is over, so
        // the free gift comes too: 700 + 5 = 705. With version 2 the sum is also 705, but the new
        // chain stays at step 0.
        Assert.Equal((coins, step), (Coins, Record.step));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void An_open_chain_offer_can_still_be_used_after_it_has_ended(bool isWithdrawn)
    {
        OpenShop();
        Begin(1, ("chainoffer_d_1", 700), ("", 5), ("", 6));
        Open();
        // The chain ends in one of two ways: an empty list withdraws it, or 51 hours pass, one
        // more than it lasts.
        if (isWithdrawn) Announce(EventName.ChainOffer);
        else AdvanceTime(TimeSpan.FromHours(51));
        TapFirst();
        Answer("pay");
        CloseReward();
        TapFirst();
        CloseReward();
        // Two of three steps are claimed, 700 + 5 coins. The record isn't marked as ended while
        // the popup is open, or the remaining steps would be lost. That happens once the popups
        // are closed.
        Assert.Equal((705, 2, false), (Coins, Record.step, Record.ended));
        PopupManager.Instance.CloseAllPopups();
        Host.Run(2);
        Assert.Equal((true, false), (Record.ended, Chain.IsOnMap));
    }

    [Fact]
    public void A_chain_step_that_is_unpaid_or_tapped_offline_gives_nothing_and_says_so()
    {
        OpenShop();
        Begin(1, ("chainoffer_d_1", 700), ("", 5));
        Open();
        TapFirst();
        Answer("cancel");
        Assert.Equal(PopupType.Info, PopupManager.Instance.GetCurrentPopupType());
        // A refused payment closes the train as well, and only the notice remains.
        Assert.Null(App.Root.Find<GiftConvoy>());
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        // A newer version with a free first step, so that the next tap fails for want of a network
        // and not of a payment.
        Begin(2, ("", 5), ("", 5));
        Open();
        Device.Instance.IsOnline = () => false;
        TapFirst();
        Host.Run(2);
        Assert.Equal(PopupType.Info, PopupManager.Instance.GetCurrentPopupType());
        Assert.Equal((0, 0), (Coins, Record.step));
        // A block left behind by the failed claim would make the whole screen deaf to touches.
        Assert.Empty(App.Input.BlockReasons);
    }
}
