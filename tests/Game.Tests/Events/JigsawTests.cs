/*
 * Checks the jigsaw event by driving its controller, its saved player data and its popups against
 * a simulated clock, wallet and server. A test announces a configuration through Begin, then
 * usually sets the board, tray and paid segments by hand, and lets a call, a tap or the passing of
 * time change them. SetPieces leaves claimedBoardRewards alone, so a test that begins with full
 * segments states which of them were paid, or their prizes come on top. Prizes are checked as
 * differences in coins. Tests that restart the game read the controller and its data anew
 * afterwards, through the static properties of the base class.
 */
using Newtonsoft.Json.Linq;

/// <summary>
/// The rules of the jigsaw event. Also checks that nothing is lost or paid twice when the game is killed.
/// </summary>
public sealed class JigsawTests : JigsawTestBase
{
    /// <summary>
    /// The same queue entry is asked twice, so the answer has to come from the pieces at the time
    /// of asking. With two of four pieces placed the popup is due, and with all four it isn't.
    /// </summary>
    [Fact]
    public void A_finished_picture_does_not_open_by_itself()
    {
        Begin(change: MakeSmall);
        Jigsaw.MarkIntroSeen();
        SetPieces([0, 1], []);
        Jigsaw.UpdateRun();
        var popup = PopupQueue.Instance.Get("jigsaw_puzzle")!;
        Assert.True(PopupQueue.Instance.IsDue(popup));
        SetPieces([0, 1, 2, 3], []);
        Assert.False(PopupQueue.Instance.IsDue(popup));
    }

    /// <summary>
    /// The run releases its pieces step by step. A time 40 days before the start has to give the
    /// same pieces as the start itself, and one hour before the end all of them have to be
    /// available.
    /// </summary>
    [Fact]
    public void The_first_pieces_are_active_before_the_run_and_all_pieces_in_its_last_hours()
    {
        Begin();
        var order = new PieceOrder(Jigsaw.EventData!, seed: 1);
        var run = Jigsaw.EventData!.CustomConditions!;
        Assert.Equal(order.GetActivePieces(run.DateStart), order.GetActivePieces(run.DateStart.AddDays(-40)));
        Assert.Equal(Jigsaw.EventData.numberOfPieces, order.GetActivePieces(run.DateEnd.AddHours(-1)).Length);
    }

    [Fact]
    public void A_puzzle_can_be_played_from_the_first_pack_to_the_finished_picture()
    {
        // The tiny puzzle needs two packs of two new pieces each, so both halves of the picture
        // pass through the opener, the tray and the board.
        Begin(change: MakeSmall);
        int coins = Coins;
        Jigsaw.Open();
        WaitFor(PopupType.JigsawEventInfo);
        Press("ok");
        OpenPack();
        var table = PopupManager.Instance.RetrievePopupBaseByType(PopupType.JigsawPuzzle)!;
        // The first pack is free and goes straight into the tray: two pieces wait, and no pack is
        // left in the wallet.
        Assert.Equal((2, 0), (Data.piecesForPlacement.Count, Packs));
        PlaceAllPieces(table);

        // The second pack arrives while the table is open. Leaving the barter corner leads to the
        // opener, and from there back to the same table object, which is why the variable can be
        // used again below.
        Wallet.Increase(Consumable.jigsaw_pack_common, 1, "", "");
        Press("barter");
        WaitFor(PopupType.JigsawBarterCorner);
        Press("close");
        OpenPack();
        PlaceAllPieces(table);
        // the prizes of two segments and of the whole picture
        Assert.Equal((4, 357), (Data.placedPieces.Count, Coins - coins));
        // Besides the coins (50 and 7 for the segments, 300 for the picture), the finished picture
        // brings a cosmetic item.
        Assert.Contains(Player.CosmeticsSave.cosmeticsSave, look => look.id == "ZuzaZovav");

        Assert.True(WaitUntil(() => table.Find<FinishedJigsawPanel>() != null));
        Assert.NotNull(table.Find<LivingPicture>());
        Press("continue");
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));

        Jigsaw.Open();  // from now on the event opens with the finished picture
        Host.Run(.1f);
        Assert.NotNull(App.Root.Find<FinishedJigsawPanel>());
    }

    /// <summary>
    /// Two full exchanges give two pieces and leave 3 duplicates. This holds only while the
    /// exchange rate is above 3, because a smaller one would turn the remainder into another piece.
    /// </summary>
    [Fact]
    public void Duplicate_pieces_are_exchanged_for_new_ones_and_the_remainder_is_kept()
    {
        Begin();
        Data.duplicates = 2 * Jigsaw.DuplicatesExchangeRate + 3;
        Assert.Equal((2, 3), (Jigsaw.ExchangeDuplicatesForNewPiece().Count, Data.duplicates));
    }

    /// <summary>
    /// Puts all that a trade can take or give into one text, so that a single comparison covers
    /// price and goods, and a failure shows both sides. It holds counts, not which pieces they are.
    /// </summary>
    private static string CurrentState =>
        $"{Coins} coins, {Packs} packs, {Wallet.Get(Consumable.jigsaw_joker)} jokers, "
        + $"{Data.duplicates} duplicates, {Data.piecesForPlacement.Count} waiting, {Data.placedPieces.Count} placed, "
        + $"{Data.claimedBoardRewards.Count} paid, {Data.bartnerPacksPurchaseTime.Count} bought";

    /// <summary>
    /// Each name selects a trade in the switch below. A new name needs an arm of its own there,
    /// since the last arm takes any name that no other one matches.
    /// </summary>
    public static TheoryData<string> Trades => ["packs", "last piece", "joker", "stall", "duplicates", "everything"];

    /// <summary>
    /// Runs the trade twice. The first time the game is killed before the next step, and the old
    /// state has to come back whole. The second time a step passes before the kill, and the new
    /// state has to survive whole.
    /// </summary>
    [Theory, MemberData(nameof(Trades))]
    public void A_kill_during_a_trade_saves_both_the_price_and_the_goods_or_neither(string trade)
    {
        Begin();
        // 61 pieces lie on the board, 9 waits, and 0 and 33 are missing. Piece 33 is the only gap
        // of segment 4, so the joker also earns a prize that must be saved together with it. Piece
        // 9 leaves segment 0 open, because 0 is still missing.
        SetPieces([.. Enumerable.Range(0, 64).Except([0, 9, 33])], [9]);
        Data.claimedBoardRewards = [.. Enumerable.Range(1, 7).Except([4])];  // segments 0 and 4 have gaps
        Data.duplicates = 9;
        Wallet.Increase([new(Consumable.Coin, 500), new(Consumable.jigsaw_joker, 1),
            new(Consumable.jigsaw_pack_common, 1)], "", "");
        // The step writes the prepared state to the disk. Without it, the first kill would also
        // undo the preparation.
        Host.Step();
        string stateBefore = CurrentState;
        // The lambdas read Jigsaw when they are called, not here, so the same delegate acts on the
        // new controller after the restart.
        Action runTrade = trade switch
        {
            "packs" => () => Jigsaw.OpenPacks(),
            "last piece" => () => Jigsaw.PlacePieces(9),
            "joker" => () => Jigsaw.PlaceJoker(33),
            "stall" => () => Jigsaw.BuyPack(Jigsaw.BarterItems.First(item => !item.watchAdd)),
            "duplicates" => () => Jigsaw.ExchangeDuplicatesForNewPiece(),
            _ => () => Jigsaw.PlaceEverything(),
        };
        runTrade();
        // Makes sure that the trade did something. A trade that was refused would pass the
        // comparison after the kill without proving anything.
        Assert.NotEqual(stateBefore, CurrentState);
        KillAndRestart();
        Assert.Equal(stateBefore, CurrentState);

        // After the restart the event has to be announced again before it can trade, here with the
        // configuration text that the game itself has kept.
        Announce(EventName.Jigsaw, JObject.Parse(EventsManager.GetConfigTexts(Jigsaw)[0]));
        runTrade();
        string stateAfter = CurrentState;
        Host.Step();
        KillAndRestart();
        Assert.Equal(stateAfter, CurrentState);
    }

    [Fact]
    public void Placed_waiting_and_golden_pieces_are_the_same_on_another_device()
    {
        Begin();
        Data.seedForRandomization = 7;
        SetPieces([1, 2, 40], [5, 6]);
        int[] golden = [.. Jigsaw.goldenPieces.Order()];
        string copy = Data.WriteForServer();
        QuitAndRestart();
        Player.Settings.onboardingCompleted = true;
        // The other device has already begun the same run with a seed of its own. If the merge
        // kept 800 instead of 7, the golden pieces would be drawn from the wrong seed.
        new JigsawPlayerData { version = 1, ended = false, seedForRandomization = 800 }.Save();
        EventRecords.MergeServerCopies(new() { ["Jigsaw"] = copy });
        Assert.Equal([1, 2, 40], Data.placedPieces);
        Assert.Equal([5, 6], Data.piecesForPlacement);
        Assert.Equal(golden, Jigsaw.goldenPieces.Order());
        Assert.Equal([5, 7, 44, 45], golden);  // these must be the same in every version of the game
    }

    /// <summary>
    /// Version 2 replaces the run within the same session, so segments or golden pieces that were
    /// kept from version 1 would show up here.
    /// </summary>
    [Fact]
    public void The_next_run_has_segments_and_golden_pieces_of_its_own()
    {
        Begin();
        Data.seedForRandomization = 7;
        int[] golden = [.. Jigsaw.goldenPieces];
        Begin(2, change: config =>
        {
            config["numberOfPieces"] = 100;
            config["numberOfBuckets"] = 20;
        });
        Data.seedForRandomization = 8;
        // The eight segments add up to 100 pieces. As 100 can't be divided evenly by 8, they
        // differ in size.
        Assert.Equal([10, 15, 15, 10, 10, 15, 15, 10], Jigsaw.segments.Select(segment => segment.Length));
        Assert.NotEqual(golden, Jigsaw.goldenPieces);
    }

    /// <summary>
    /// Moves the clock by 28 days per run and reads the picture from the configuration that the
    /// server sends then. As many runs as there are pictures must bring each number from 1 to Count
    /// once.
    /// </summary>
    [Fact]
    public void Each_run_of_the_calendar_brings_another_picture()
    {
        var pictures = new List<int>();
        for (int run = 0; run < JigsawPicture.Count; run++)
        {
            Now = new DateTime(2026, 5, 20, 12, 0, 0, DateTimeKind.Utc).AddDays(28 * run);
            WebServiceController.Instance.Request(WebServiceController.Instance.GetLiveEvents());
            Host.Step();
            pictures.Add((int)JObject.Parse(EventsManager.GetConfigTexts(Jigsaw)[0])["jigsawBoardId"]!);
        }
        Assert.Equal(Enumerable.Range(1, JigsawPicture.Count), pictures.Order());
    }

    /// <summary>
    /// One record plays both devices in turn: it is written out with segment 1 complete and paid,
    /// then refilled as the device that has segment 0.
    /// </summary>
    [Fact]
    public void Pieces_placed_on_two_devices_are_merged_and_still_pay_the_whole_picture()
    {
        Begin(change: MakeSmall);
        SetPieces(Jigsaw.segments[1], []);
        Jigsaw.CheckForSegmentReward();
        string otherDevice = RecordText.Write(Data);
        // Forgets the payment of segment 1, which this device knows nothing about until the merge.
        Data.claimedBoardRewards = [];
        SetPieces(Jigsaw.segments[0], []);
        Jigsaw.CheckForSegmentReward();
        // Read after both segments were paid, so their 50 and 7 coins don't count towards the 300
        // of the whole picture.
        int coins = Coins;
        EventRecords.MergeServerCopies(new() { ["Jigsaw"] = otherDevice });
        Jigsaw.PlaceEverything();
        Assert.Equal((4, 2), (Data.placedPieces.Count, Data.claimedBoardRewards.Count));
        Assert.True(Coins - coins >= 300, $"{Coins - coins}");
    }

    [Fact]
    public void All_packs_are_opened_and_all_pieces_placed_and_paid_once_when_time_is_up()
    {
        Begin(hours: 1);
        // The two waiting pieces complete the lower half, so segments 0 and 1 are still to be
        // paid, while 2 and 3 already were.
        SetPieces([.. Enumerable.Range(0, 32).Except([0, 2])], [0, 2]);
        Data.claimedBoardRewards = [2, 3];
        Wallet.Increase([new(Consumable.jigsaw_pack_rare, 1), new(Consumable.jigsaw_joker, 2)], "", "");
        int coins = Coins;
        AdvanceTime(TimeSpan.FromHours(2));
        Assert.Equal(EventState.Ending, Jigsaw.State);

        Jigsaw.Open();
        OpenPack();
        Assert.True(WaitUntil(() => Data.ended));
        Assert.Empty(Data.piecesForPlacement);
        // 30 placed, 2 waiting and 2 jokers make 34, and the pack adds one to three pieces that
        // the player didn't have.
        Assert.InRange(Data.placedPieces.Count, 35, 37);  // the pieces of the pack and two jokers are placed, too
        OpenBoxes(paidBefore: 2);
        Assert.True(WaitUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        Assert.Equal((50, 0), (Coins - coins, Wallet.Get(Consumable.jigsaw_joker)));

        Wallet.Increase(Consumable.jigsaw_pack_common, 1, "", "");  // this pack waits for the next run
        Jigsaw.UpdateRun();
        // The pack stays in the wallet but doesn't count as unopened for this run, so it can't
        // bring the ended run back.
        Assert.Equal((EventState.Unavailable, 1, 0), (Jigsaw.State, Packs, Jigsaw.UnopenedPacks));
    }

    [Fact]
    public void Remaining_pieces_are_placed_and_paid_when_the_server_withdraws_the_event()
    {
        Begin();
        SetPieces([.. Enumerable.Range(0, 32).Except([0])], [0]);
        Data.claimedBoardRewards = [2, 3];
        // The tuple is evaluated from left to right, so the coins are read after the table has
        // opened. Opening it already pays segment 1, which is complete but not marked as paid; the
        // last check is thus about segment 0, which needs the waiting piece.
        var (table, coins) = (Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle), Coins);
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>> { [Jigsaw.Kind] = [] });
        Jigsaw.UpdateRun();
        // Subtracting 2 from the current count makes OpenBoxes expect exactly two boxes, no matter
        // how many segments were paid before this line.
        OpenBoxes(paidBefore: Data.claimedBoardRewards.Count - 2);
        Assert.True(WaitUntil(() => table.Ended));
        Assert.Equal((32, true), (Data.placedPieces.Count, Data.ended));
        Assert.True(Coins > coins);
    }

    [Fact]
    public void The_start_popup_does_not_lead_to_the_table_after_the_run_has_ended()
    {
        Begin(hours: 1);
        var startPopup = Open<JigsawStartPopup>(PopupType.JigsawStart);
        AdvanceTime(TimeSpan.FromHours(2));
        startPopup.Close();
        // Leaves time for a popup that would follow the closed one, so that its absence means
        // something.
        Host.Run(2);
        Assert.Equal((false, false), (Jigsaw.isEventActive, PopupManager.Instance.IsAnyPopupOpened()));
    }

    /// <summary>
    /// Waiting pieces or unopened packs hold a run in the Ending state until the player has seen
    /// them placed. Jokers alone don't, so this run goes straight to Unavailable.
    /// </summary>
    [Fact]
    public void A_run_with_nothing_left_ends_by_itself_and_keeps_its_jokers()
    {
        Begin(hours: 1);
        SetPieces([1, 2, 3], []);
        Wallet.Increase(Consumable.jigsaw_joker, 2, "", "");
        AdvanceTime(TimeSpan.FromHours(2));
        Assert.Equal((EventState.Unavailable, true, 2),
            (Jigsaw.State, Data.ended, Wallet.Get(Consumable.jigsaw_joker)));
    }

    [Fact]
    public void An_open_table_with_only_jokers_left_closes_at_the_end_and_keeps_them()
    {
        Begin(hours: 1);
        SetPieces([1, 2, 3], []);
        Wallet.Increase(Consumable.jigsaw_joker, 2, "", "");
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Press("close");  // the table asks what should happen with the jokers
        // Null means not answered. The end of the run closes the question with "no", so neither
        // joker is placed.
        bool? isSure = null;
        table.Add(new JokerConfirmPopUp(new(500, 900), answer => isSure = answer));
        AdvanceTime(TimeSpan.FromHours(2));
        Assert.True(WaitUntil(() => table.Ended));
        Assert.NotNull(App.Root.Find<Notice>());  // a notice explains why the table has closed
        Assert.Equal((3, 2, false), (Data.placedPieces.Count, Wallet.Get(Consumable.jigsaw_joker), isSure));
    }

    /// <summary>
    /// All 64 pieces lie on the board, but segments 6 and 7 are unpaid. Opening the table pays 75
    /// coins for both and 300 for the picture, and a second check finds nothing more.
    /// </summary>
    [Fact]
    public void A_complete_segment_that_was_never_paid_is_paid_when_the_table_opens_again()
    {
        Begin();
        SetPieces([.. Enumerable.Range(0, 64)], []);
        Data.claimedBoardRewards = [0, 1, 2, 3, 4, 5];
        int coins = Coins;
        Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        // two segments were paid, and the whole picture once
        Assert.Equal((8, 375), (Data.claimedBoardRewards.Count, Coins - coins));
        Assert.Empty(Jigsaw.CheckForSegmentReward());
    }

    [Fact]
    public void A_pack_contains_its_promised_new_pieces_however_few_are_missing()
    {
        Begin();
        var packs = Jigsaw.EventData!.packs;
        for (int i = 0; i < 300; i++)
        {
            int[] all = [.. Enumerable.Range(0, 64)];
            App.Random.Shuffle(all);
            // The upper bound is exclusive, so this gives 0 to 64 pieces, including none and all.
            // With 5, two are placed and three wait; both kinds count as owned.
            int owned = App.Random.Next(65);
            SetPieces(all[..(owned / 2)], all[(owned / 2)..owned]);
            foreach (var (kind, content) in packs)
            {
                var pieces = Jigsaw.GetPiecesForPack(kind);
                Assert.Equal(content.Pieces, pieces.Distinct().Count());
                // With 63 owned pieces just one can be new, whatever the pack promises. The line
                // above also demands that no piece comes twice in a pack.
                Assert.True(pieces.Count(piece => !Data.HasPiece(piece)) >= Math.Min(content.newPieces, 64 - owned));
            }
        }
    }

    /// <summary>
    /// Each case spoils one field of a configuration that is otherwise valid, so that field alone
    /// has to stop the run. A null value replaces the field by a JSON null.
    /// </summary>
    [Theory]
    [InlineData("numberOfPieces", 60), InlineData("numberOfBuckets", 0), InlineData("bucketsChangeDays", 0)]
    [InlineData("duplicatesExchangeRate", 0), InlineData("goldenBucketFrequency", 0), InlineData("packs", null)]
    [InlineData("boardMilestoneRewards", null)]
    public void A_run_with_an_invalid_configuration_does_not_begin(string field, int? value)
    {
        Begin(change: config => config[field] = value);
        Assert.Equal(EventState.Unavailable, Jigsaw.State);
    }

    [Fact]
    public void Prizes_of_other_features_include_packs_only_while_pieces_are_missing()
    {
        List<Reward> usualPrize = [new(Consumable.Coin, 100)];
        // A function and not a value, because the prize depends on the state of the event at each
        // call.
        string Prize() => string.Join(' ', CurrentPrize.Of("quest_master", usualPrize));
        Assert.Equal("100x Coin", Prize());
        Begin();
        Assert.Equal("100x Coin 1x jigsaw_pack_rare", Prize());
        Assert.Equal("110000x Coin 2x jigsaw_pack_epic",
            string.Join(' ', Event<BonusShopOfferController>().IncludeBonusShopGold("ngold_6")));
        // Only 60 pieces are placed, but the other four wait in the tray. No piece is missing, so
        // packs would be useless although the picture isn't finished.
        SetPieces([.. Enumerable.Range(0, 60)], [60, 61, 62, 63]);
        Assert.Equal("100x Coin", Prize());
    }

    [Theory, InlineData(63, "1"), InlineData(64, "")]
    public void A_joker_lights_the_badge_while_a_piece_is_missing(int placedPieces, string badge)
    {
        Begin();
        SetPieces([.. Enumerable.Range(0, placedPieces)], []);
        Wallet.Increase(Consumable.jigsaw_joker, 1, "", "");
        Assert.Equal(badge, Jigsaw.BadgeText);
    }
}
