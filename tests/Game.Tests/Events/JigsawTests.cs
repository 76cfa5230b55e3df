using System.Numerics;
using Newtonsoft.Json.Linq;

/// <summary>
/// The jigsaw event, played by touches and keys. Also checks that nothing is lost or paid twice when the game is
/// killed.
/// </summary>
public sealed class JigsawTests : EventTest
{
    private static JigsawEventController Jigsaw => Event<JigsawEventController>();
    private static JigsawPlayerData Data => Jigsaw.PlayerData;
    private static int Packs => Wallet.Get(Consumable.jigsaw_pack_common);

    private void Begin(int version = 1, double hours = 300, Action<JObject>? change = null)
    {
        Player.SetLevelAndChapter(70, false);
        Player.Settings.onboardingCompleted = true;
        var line = JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(line => (string?)line["kind"] == "Jigsaw");
        var config = Config(version, hours, line["config"]!);
        change?.Invoke(config);
        Announce(EventName.Jigsaw, config);
    }

    /// <summary>
    /// Changes the configuration to a tiny puzzle: four pieces in two parts, and in each pack two pieces that the
    /// player doesn't have.
    /// </summary>
    private static void MakeSmall(JObject config)
    {
        config["numberOfPieces"] = 4;
        config["numberOfBuckets"] = 2;
        config["activeBuckets"] = 2;
        config["boardMilestoneRewards"] = JArray.Parse(
            """[[{ "type": 10, "amount": 50 }], [{ "type": 10, "amount": 7 }]]""");
        config["packs"] = JObject.Parse("""{ "jigsaw_pack_common": { "newPieces": 2 } }""");
    }

    private static void SetPieces(int[] placed, int[] waiting)
    {
        Data.placedPieces = [.. placed];
        Data.piecesForPlacement = [.. waiting];
        Data.freePack = false;
        Data.InfoPopupSeen = true;
        Data.Save();
    }

    private T Open<T>(PopupType type) where T : PopupBase
    {
        PopupManager.Instance.ShowPopupNow(type);
        Host.Run(1);
        return (T)PopupManager.Instance.RetrievePopupBaseByType(type)!;
    }

    private void WaitFor(PopupType type) => Assert.True(
        Host.RunUntil(() => PopupManager.TransitionsInProgress == 0
            && PopupManager.Instance.GetCurrentPopupType() == type),
        $"{PopupManager.Instance.GetCurrentPopupType()}, not {type}");

    private bool WaitUntil(Func<bool> condition) => Host.RunUntil(condition, 40);

    private void Press(string button)
    {
        Button? FindButton() =>
            App.Root.All<Button>()
                .FirstOrDefault(candidate => candidate is { IsVisible: true } && candidate.Name == button);
        Assert.True(Host.RunUntil(() => FindButton() != null), button);
        Host.Run(.5f);
        Host.Tap(FindButton()!);
    }

    /// <summary>
    /// Pulls a piece out of the tray and then over the table. A finger carries the piece above itself, so it has to aim
    /// lower.
    /// </summary>
    private void Drag(JigsawPiece piece, Vector2 to)
    {
        var from = piece.Center;
        if (!App.Input.HasMouse) to += new Vector2(0, piece.HeightAboveFinger);
        Host.Drag(from, from - new Vector2(0, 60), to, to);
        Host.Run(1);
    }

    private static JigsawPiece Piece(PopupBase table, int index) =>
        table.All<JigsawPiece>().Single(piece => piece.Index == index);

    [Fact]
    public void A_finished_picture_does_not_open_by_itself()
    {
        Begin(change: MakeSmall);
        Jigsaw.MarkIntroSeen();
        SetPieces([0, 1], []);
        Jigsaw.Check();
        var popup = PopupQueue.Instance.Get("jigsaw_puzzle")!;
        Assert.True(PopupQueue.Instance.IsDue(popup));
        SetPieces([0, 1, 2, 3], []);
        Assert.False(PopupQueue.Instance.IsDue(popup));
    }

    [Fact]
    public void The_first_pieces_are_active_if_the_clock_is_set_to_before_the_run()
    {
        Begin();
        var order = new PieceOrder(Jigsaw.EventData!, seed: 1);
        var start = Jigsaw.EventData!.CustomConditions!.DateStart;
        Assert.Equal(order.GetActivePieces(start), order.GetActivePieces(start.AddDays(-40)));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_piece_dragged_out_of_the_tray_stays_only_in_its_correct_place(bool byMouse)
    {
        App.Input.HasMouse = byMouse;
        Begin();
        SetPieces([], [9, 20, 21]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var board = table.Find<PuzzleBoard>()!;

        Drag(Piece(table, 20), board.GetCorrectPosition(43));
        Assert.Equal([9, 20, 21], Data.piecesForPlacement);

        Drag(Piece(table, 20), board.GetCorrectPosition(20) + new Vector2(40, -30));
        Assert.Equal([9, 21], Data.piecesForPlacement);
        Assert.Equal([20], Data.placedPieces);
        Assert.True(Piece(table, 20).IsPlaced);
    }

    /// <summary>
    /// However quickly enter is pressed, the prize of a finished part is shown before the next piece is placed.
    /// </summary>
    [Fact]
    public void Enter_places_piece_after_piece_and_then_a_joker_in_a_gap()
    {
        Begin(change: MakeSmall);
        SetPieces([], []);
        Wallet.Increase(Consumable.jigsaw_joker, 1, "", "");
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Data.piecesForPlacement.AddRange([.. Jigsaw.segments[0], Jigsaw.segments[1][0]]);
        table.Find<PuzzleBoardPieceHolder>()!.SetupPiecesForPlacing(table);
        Host.Run(.3f);
        Enter(1);  // while the pieces fly into the tray, enter doesn't leave the table
        Assert.Null(table.Find<PuzzleConfirmPopup>());
        Enter(.1f, .1f, .1f);
        Assert.Equal(Jigsaw.segments[0], Data.placedPieces);
        OpenBoxes(0);
        Enter(1);
        Assert.Equal(3, Data.placedPieces.Count);
        Enter(1, 1, 1, 1);  // selects the joker, takes it to the gap, selects "yes", and confirms
        Assert.Equal((4, 0), (Data.placedPieces.Count, Wallet.Get(Consumable.jigsaw_joker)));
        OpenBoxes(1);

        void Enter(params float[] pauses)
        {
            foreach (float pause in pauses)
            {
                Host.Press(Key.Enter);
                Host.Run(pause);
            }
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_piece_can_still_be_placed_after_the_window_and_the_board_have_grown(bool isHeld)
    {
        Begin();
        SetPieces([], [9, 20, 21]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        float sizeBefore = table.Find<PuzzleBoard>()!.ActualSize.X;
        if (isHeld)
        {
            var from = Piece(table, 20).Center;
            App.Input.Send(Phase.Press, from);
            App.Input.Send(Phase.Drag, from - new Vector2(0, 200));
            Host.Run(.2f);
        }
        App.Resize(1600, 900);
        Host.Run(.5f);
        var board = table.Find<PuzzleBoard>()!;
        Assert.True(board.ActualSize.X > 1.3f * sizeBefore);
        Assert.Equal(isHeld, Piece(table, 20).IsHeld);
        if (!isHeld) Drag(Piece(table, 20), board.GetCorrectPosition(20));
        else
        {
            var distance = new Vector2(0, Piece(table, 20).HeightAboveFinger);
            App.Input.Send(Phase.Release, board.GetCorrectPosition(20) + distance);
            Host.Run(1);
        }
        Assert.Equal([20], Data.placedPieces);
    }

    [Theory, InlineData(958, 1040), InlineData(1440, 900)]
    public void A_dragged_piece_stays_visible_above_the_board_in_a_wide_window(int width, int height)
    {
        Begin();
        SetPieces([], [9, 20, 21]);
        App.Resize(width, height);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var piece = Piece(table, 20);
        App.Input.Send(Phase.Press, piece.Center);
        App.Input.Send(Phase.Drag, table.Find<PuzzleBoard>()!.Center);
        Host.Run(1);
        Assert.True(piece.IsHeld);
        Assert.Contains(App.HitTest(piece.Center), piece.All<Node>().Append(piece));
    }

    /// <summary>
    /// Drags from a piece in the tray into a direction (in degrees). True if the piece comes out of the tray.
    /// </summary>
    private bool ComesOut(BaseBoardPiece piece, int degrees)
    {
        var from = piece.Draggable.Center;
        var direction = Vector2.Transform(new(1, 0), Matrix3x2.CreateRotation(-degrees / 57.3f));
        App.Input.Send(Phase.Press, from);
        for (int i = 1; i <= 10; i++)
        {
            Host.Step();
            App.Input.Send(Phase.Drag, from + direction * i * 5);
        }
        Host.Step();
        bool isHeld = piece.Draggable.IsHeld;
        App.Input.Send(Phase.Release, from);
        Host.Run(1);
        return isHeld;
    }

    [Theory, InlineData(8, 0), InlineData(40, 20)]
    public void A_piece_can_be_dragged_out_in_any_direction_unless_a_full_tray_scrolls(int waiting, int minDegrees)
    {
        Begin();
        SetPieces([], [.. Enumerable.Range(10, waiting)]);
        var piece = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle).Find<PuzzleBoardPieceHolder>()!.Pieces[1];
        int[] angles = [0, 12, 20, 30, 45, 90, 135, 150];
        Assert.Equal(angles.Where(angle => angle >= minDegrees), angles.Where(angle => ComesOut(piece, angle)));
    }

    [Fact]
    public void When_a_piece_is_placed_all_others_stay_in_their_rows()
    {
        Begin();
        SetPieces([], [.. Enumerable.Range(10, 30)]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var tray = table.Find<PuzzleBoardPieceHolder>()!;
        var placesBefore = tray.Pieces.ToDictionary(piece => piece, piece => piece.Draggable.Center);
        Drag(Piece(table, 12), table.Find<PuzzleBoard>()!.GetCorrectPosition(12));
        Assert.Equal(29, tray.Pieces.Count);
        Assert.All(tray.Pieces, piece =>
        {
            var movement = piece.Draggable.Center - placesBefore[piece];
            int i = tray.Pieces.ToList().IndexOf(piece);
            bool closesUp = i >= 2 && i % 2 == 1;
            Assert.Equal(closesUp ? -piece.ActualSize.X : 0, movement.X, 2f);
            Assert.Equal(0, movement.Y, 2f);
        });
    }

    [Theory, InlineData(.1f), InlineData(.5f)]
    public void New_pieces_reach_the_tray_even_if_a_popup_covers_the_table_meanwhile(float moment)
    {
        Begin();
        SetPieces([], [0]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Data.piecesForPlacement.AddRange([3, 5, 8]);
        table.Find<PuzzleBoardPieceHolder>()!.SetupPiecesForPlacing(table);
        Host.Run(moment);
        Open<SettingsPopup>(PopupType.Settings).Close();
        Host.Run(1);
        var pieces = table.All<PuzzleBoardPiece>().OrderBy(piece => piece.Center.X).ToArray();
        Assert.All(pieces, piece => Assert.Equal((1, Vector2.Zero), (piece.Opacity, piece.Draggable.Translation)));
        Assert.All(pieces.Zip(pieces[1..]), pair => Assert.True(pair.Second.Center.X > pair.First.Center.X + 100));
    }

    [Fact]
    public void A_puzzle_can_be_played_from_the_first_pack_to_the_finished_picture()
    {
        Begin(change: MakeSmall);
        int coins = Coins;
        Jigsaw.Open();
        WaitFor(PopupType.JigsawEventInfo);
        Press("ok");
        OpenPack();
        var table = PopupManager.Instance.RetrievePopupBaseByType(PopupType.JigsawPuzzle)!;
        Assert.Equal((2, 0), (Data.piecesForPlacement.Count, Packs));
        PlaceAllPieces(table);

        Wallet.Increase(Consumable.jigsaw_pack_common, 1, "", "");
        Press("barter");
        WaitFor(PopupType.JigsawBarterCorner);
        Press("close");
        OpenPack();
        PlaceAllPieces(table);
        // the prizes of two parts and of the whole picture
        Assert.Equal((4, 357), (Data.placedPieces.Count, Coins - coins));
        Assert.Contains(Player.CosmeticsSave.cosmeticsSave, look => look.id == "ZuzaZovav");

        Assert.True(WaitUntil(() => table.Find<FinishedPuzzlePanel>() != null));
        Assert.NotNull(table.Find<LivingPicture>());
        Press("continue");
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));

        Jigsaw.Open();  // from now on the event opens with the finished picture
        Host.Run(.1f);
        Assert.NotNull(App.Root.Find<FinishedPuzzlePanel>());
    }

    [Fact]
    public void Packs_are_opened_before_the_table_comes()
    {
        Begin();
        Data.freePack = false;
        Data.InfoPopupSeen = true;
        Wallet.Increase(Consumable.jigsaw_pack_common, 1, "", "");
        Jigsaw.Open();
        WaitFor(PopupType.JigsawPackOpener);
        var table = PopupManager.Instance.RetrievePopupBaseByType(PopupType.JigsawPuzzle)!;
        Assert.False(table.IsVisible && table.Opacity > 0);
        // before the picture is printed, only shadows of the pieces would leap out
        var picture = App.Get<JigsawPrint>();
        Assert.True(SpinWait.SpinUntil(() => picture.IsReady, 10_000));
        OpenPack();
        Assert.Equal((1f, 0f), (table.Opacity, table.Translation.Y));
        Assert.NotEmpty(table.Find<PuzzleBoardPieceHolder>()!.Pieces);
    }

    /// <summary>The table was on its way back after another popup, but had to wait for a pack to be opened.</summary>
    [Fact]
    public void The_table_stays_hidden_if_another_popup_opens_while_it_returns()
    {
        Begin();
        Data.freePack = false;
        Data.InfoPopupSeen = true;
        Jigsaw.Open();
        Host.Run(1);
        var popups = PopupManager.Instance;
        var table = popups.RetrievePopupBaseByType(PopupType.JigsawPuzzle)!;
        popups.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        Wallet.Increase(Consumable.jigsaw_pack_common, 1, "", "");
        popups.ClosePopupByType(PopupType.Settings);
        Assert.True(Host.RunUntil(() => popups.TypeInFront == PopupType.JigsawPuzzle, 1));
        popups.ShowPopupNow(PopupType.GameQuit);
        Host.Run(2);
        Assert.Equal((PopupType.GameQuit, false), (popups.TypeInFront, table.IsVisible && table.Opacity > 0));
    }

    private void OpenPack()
    {
        WaitFor(PopupType.JigsawPackOpener);
        for (int i = 0; i < 2; i++)
        {
            Host.Run(2);
            Host.Click(App.Root.ActualSize / 2);
        }
        WaitFor(PopupType.JigsawPuzzle);
        Host.Run(1);
    }

    /// <summary>Places all pieces that are in the tray, and opens the prizes that come for them.</summary>
    private void PlaceAllPieces(PopupBase table)
    {
        while (Data.piecesForPlacement is [var piece, ..])
        {
            int paid = Data.claimedBoardRewards.Count;
            Drag(Piece(table, piece), table.Find<PuzzleBoard>()!.GetCorrectPosition(piece));
            Assert.DoesNotContain(piece, Data.piecesForPlacement);
            OpenBoxes(paid);
        }
    }

    private void OpenBoxes(int paidBefore)
    {
        int boxes = Data.claimedBoardRewards.Count - paidBefore + (Jigsaw.IsBoardCompleted ? 1 : 0);
        for (int i = 0; i < boxes; i++)
        {
            Assert.True(WaitUntil(() => PopupManager.Instance.GetCurrentPopupType() == PopupType.Reward));
            Press("continue");
            Assert.True(WaitUntil(() => PopupManager.Instance.GetCurrentPopupType() != PopupType.Reward));
            Host.Run(.5f);
        }
    }

    [Fact]
    public void Duplicate_pieces_are_exchanged_for_new_ones_and_the_remainder_is_kept()
    {
        Begin();
        Data.duplicates = 2 * Jigsaw.DuplicatesExchangeRate + 3;
        Assert.Equal((2, 3), (Jigsaw.ExchangeDuplicatesForNewPiece().Count, Data.duplicates));
    }

    // ---- what is paid and what it buys
    private static string CurrentState =>
        $"{Coins} coins, {Packs} packs, {Wallet.Get(Consumable.jigsaw_joker)} jokers, "
        + $"{Data.duplicates} twice, {Data.piecesForPlacement.Count} waiting, {Data.placedPieces.Count} placed, "
        + $"{Data.claimedBoardRewards.Count} paid, {Data.bartnerPacksPurchaseTime.Count} bought";

    public static TheoryData<string> Trades => ["packs", "last piece", "joker", "stall", "twins", "everything"];

    [Theory, MemberData(nameof(Trades))]
    public void A_kill_during_a_trade_saves_both_the_price_and_the_goods_or_neither(string trade)
    {
        Begin();
        SetPieces([.. Enumerable.Range(0, 64).Except([0, 9, 33])], [9]);
        Data.claimedBoardRewards = [.. Enumerable.Range(1, 7).Except([4])];
        Data.duplicates = 9;
        Wallet.Increase([new(Consumable.Coin, 500), new(Consumable.jigsaw_joker, 1),
            new(Consumable.jigsaw_pack_common, 1)], "", "");
        Host.Step();
        string stateBefore = CurrentState;
        Action runTrade = trade switch
        {
            "packs" => () => Jigsaw.OpenPacks(),
            "last piece" => () => Jigsaw.PlacePieces(9),
            "joker" => () => Jigsaw.PlaceJoker(33),
            "stall" => () => Jigsaw.BuyPack(Jigsaw.BarterItems.First(item => !item.watchAdd)),
            "twins" => () => Jigsaw.ExchangeDuplicatesForNewPiece(),
            _ => () => Jigsaw.PlaceEverything(),
        };
        runTrade();
        Assert.NotEqual(stateBefore, CurrentState);
        KillAndRestart();
        Assert.Equal(stateBefore, CurrentState);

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
        new JigsawPlayerData { version = 1, ended = false, seedForRandomization = 800 }.Save();
        EventRecords.MergeServerCopies(new() { ["Jigsaw"] = copy });
        Assert.Equal([1, 2, 40], Data.placedPieces);
        Assert.Equal([5, 6], Data.piecesForPlacement);
        Assert.Equal(golden, Jigsaw.goldenPieces.Order());
        Assert.Equal([5, 7, 44, 45], golden);  // these must be the same in every version of the game
    }

    [Fact]
    public void The_next_run_has_parts_and_golden_pieces_of_its_own()
    {
        Begin();
        Data.seedForRandomization = 7;
        int[] golden = [.. Jigsaw.goldenPieces];
        Begin(2, change: config => (config["numberOfPieces"], config["numberOfBuckets"]) = (100, 20));
        Data.seedForRandomization = 8;
        Assert.Equal([10, 15, 15, 10, 10, 15, 15, 10], Jigsaw.segments.Select(part => part.Length));
        Assert.NotEqual(golden, Jigsaw.goldenPieces);
    }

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

    [Fact]
    public void Pieces_placed_on_two_devices_are_merged_and_still_pay_the_whole_picture()
    {
        Begin(change: MakeSmall);
        SetPieces(Jigsaw.segments[1], []);
        Jigsaw.CheckForSegmentReward();
        string otherDevice = RecordText.Write(Data);
        Data.claimedBoardRewards = [];
        SetPieces(Jigsaw.segments[0], []);
        Jigsaw.CheckForSegmentReward();
        int coins = Coins;
        EventRecords.MergeServerCopies(new() { ["Jigsaw"] = otherDevice });
        Jigsaw.PlaceEverything();
        Assert.Equal((4, 2), (Data.placedPieces.Count, Data.claimedBoardRewards.Count));
        Assert.True(Coins - coins >= 300, $"{Coins - coins}");
    }

    // ---- the end
    [Fact]
    public void All_packs_are_opened_and_all_pieces_placed_and_paid_once_when_time_is_up()
    {
        Begin(hours: 1);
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
        Assert.InRange(Data.placedPieces.Count, 35, 37);  // the pieces of the pack and two jokers are placed, too
        OpenBoxes(paidBefore: 2);
        Assert.True(WaitUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        Assert.Equal((50, 0), (Coins - coins, Wallet.Get(Consumable.jigsaw_joker)));

        Wallet.Increase(Consumable.jigsaw_pack_common, 1, "", "");  // this pack waits for the next run
        Jigsaw.Check();
        Assert.Equal((EventState.Unavailable, 1, 0), (Jigsaw.State, Packs, Jigsaw.UnopenedPacks));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_table_can_be_closed_after_a_popup_covered_it_while_pieces_were_placed(bool isOver)
    {
        Begin(hours: 1);
        SetPieces([1, 2], [3, 4, 5]);
        if (isOver) AdvanceTime(TimeSpan.FromHours(2));
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        if (!isOver)
        {
            Press("close");
            Press("confirm");
        }
        Assert.True(Host.RunUntil(() => Data.piecesForPlacement.Count == 0));
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        for (int i = 0; i < 2 && !table.Ended; i++)
        {
            Host.Run(4);
            foreach (string button in (string[])["close", "confirm"])
            {
                var visibleButton = table.All<Button>().FirstOrDefault(candidate =>
                    candidate.IsVisible && candidate.Name == button);
                if (visibleButton != null) Host.Tap(visibleButton);
            }
        }
        Host.Run(4);
        Assert.True(table.Ended);
    }

    [Fact]
    public void Remaining_pieces_are_placed_and_paid_when_the_server_withdraws_the_event()
    {
        Begin();
        SetPieces([.. Enumerable.Range(0, 32).Except([0])], [0]);
        Data.claimedBoardRewards = [2, 3];
        var (table, coins) = (Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle), Coins);
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>> { [Jigsaw.Kind] = [] });
        Jigsaw.Check();
        OpenBoxes(paidBefore: Data.claimedBoardRewards.Count - 2);
        Assert.True(WaitUntil(() => table.Ended));
        Assert.Equal((32, true), (Data.placedPieces.Count, Data.ended));
        Assert.True(Coins > coins);
    }

    [Fact]
    public void The_back_key_opens_and_closes_the_question_whether_to_leave()
    {
        Begin();
        SetPieces([1], [2]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Host.Tap(table.All<Button>().First(button => button.Name == "aboutDuplicates"));
        Assert.NotNull(App.Root.Find<Bubble>());
        foreach (int questions in (int[])[1, 0, 1])
        {
            Host.Press(Key.Escape);
            Host.Run(.5f);
            Assert.Equal(questions, table.All<PuzzleConfirmPopup>().Count());
            Assert.Null(App.Root.Find<Bubble>());  // the explanation beneath the question is gone
        }
    }

    [Fact]
    public void The_start_popup_does_not_lead_to_the_table_after_the_run_has_ended()
    {
        Begin(hours: 1);
        var first = Open<JigsawStartPopup>(PopupType.JigsawStart);
        AdvanceTime(TimeSpan.FromHours(2));
        first.Close();
        Host.Run(2);
        Assert.Equal((false, false), (Jigsaw.isEventActive, PopupManager.Instance.IsAnyPopupOpened()));
    }

    [Fact]
    public void The_back_key_takes_a_joker_from_its_place_and_doesnt_leave_the_table()
    {
        Begin();
        SetPieces([1, 2, 3], [4]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        bool? isSure = null;
        table.Add(new JokerConfirmPopUp(new(500, 900), answer => isSure = answer));
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.Equal((false, null), (isSure, table.Find<PuzzleConfirmPopup>()));
    }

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
        bool? isSure = null;
        table.Add(new JokerConfirmPopUp(new(500, 900), answer => isSure = answer));
        AdvanceTime(TimeSpan.FromHours(2));
        Assert.True(WaitUntil(() => table.Ended));
        Assert.NotNull(App.Root.Find<Notice>());  // a notice explains why the table has closed
        Assert.Equal((3, 2, false), (Data.placedPieces.Count, Wallet.Get(Consumable.jigsaw_joker), isSure));
    }

    [Fact]
    public void A_part_that_is_done_and_was_never_paid_is_paid_at_the_next_look()
    {
        Begin();
        SetPieces([.. Enumerable.Range(0, 64)], []);
        Data.claimedBoardRewards = [0, 1, 2, 3, 4, 5];
        int coins = Coins;
        Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Assert.Equal((8, 375), (Data.claimedBoardRewards.Count, Coins - coins));  // two parts, the whole picture once
        Assert.Empty(Jigsaw.CheckForSegmentReward());
    }

    // ---- packs
    [Fact]
    public void A_pack_contains_its_promised_new_pieces_however_few_are_missing()
    {
        Begin();
        var packs = Jigsaw.EventData!.packs;
        for (int i = 0; i < 300; i++)
        {
            int[] all = [.. Enumerable.Range(0, 64)];
            App.Random.Shuffle(all);
            int owned = App.Random.Next(65);
            SetPieces(all[..(owned / 2)], all[(owned / 2)..owned]);
            foreach (var (kind, content) in packs)
            {
                var pieces = Jigsaw.GetPiecesForPack(kind);
                Assert.Equal(content.Pieces, pieces.Distinct().Count());
                Assert.True(pieces.Count(piece => !Data.HasPiece(piece)) >= Math.Min(content.newPieces, 64 - owned));
            }
        }
    }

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
        static string Prize() => string.Join(' ', CurrentPrize.Of("quest_master", usual));
        Assert.Equal("100x Coin", Prize());
        Begin();
        Assert.Equal("100x Coin 1x jigsaw_pack_rare", Prize());
        Assert.Equal("110000x Coin 2x jigsaw_pack_epic",
            string.Join(' ', Event<BonusShopOfferController>().IncludeBonusShopGold("ngold_6")));
        SetPieces([.. Enumerable.Range(0, 60)], [60, 61, 62, 63]);
        Assert.Equal("100x Coin", Prize());
    }

    private static readonly List<Reward> usual = [new(Consumable.Coin, 100)];

    [Theory, InlineData("no", 1), InlineData("yes", 0)]
    public void A_joker_becomes_the_missing_piece_only_if_the_player_confirms_it(string answer, int jokersLeft)
    {
        Begin();
        SetPieces([1, 2], [3]);
        Wallet.Increase(Consumable.jigsaw_joker, 1, "", "");
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var joker = table.Find<PuzzleBoardPieceJoker>()!.Draggable;
        var board = table.Find<PuzzleBoard>()!;
        Vector2 from = joker.Center, to = board.GetCorrectPosition(27) + new Vector2(0, joker.HeightAboveFinger);
        Host.Drag(from, from - new Vector2(0, 60), to, to);
        Press(answer);
        Host.Run(1);
        Assert.Equal((jokersLeft, jokersLeft == 0),
            (Wallet.Get(Consumable.jigsaw_joker), Data.placedPieces.Contains(27)));
        Assert.Equal(jokersLeft == 1, table.Find<PuzzleBoardPieceJoker>() != null);
    }

    [Fact]
    public void A_joker_that_was_won_as_a_prize_appears_in_the_tray_at_once()
    {
        Begin(change: config => config["boardMilestoneRewards"]![0] = new JArray(new JObject
        {
            ["type"] = (int)Consumable.jigsaw_joker, ["amount"] = 1,
        }));
        SetPieces([.. Enumerable.Range(1, 31)], [0]);
        Data.claimedBoardRewards = [1, 2, 3];
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Drag(Piece(table, 0), table.Find<PuzzleBoard>()!.GetCorrectPosition(0));
        OpenBoxes(paidBefore: 3);
        Host.Run(1);
        var tray = table.Find<PuzzleBoardPieceHolder>()!;
        Assert.Equal((1, 1), (Wallet.Get(Consumable.jigsaw_joker), tray.Opacity));
        Assert.Equal(1, Assert.IsType<PuzzleBoardPieceJoker>(Assert.Single(tray.Pieces)).Opacity);
    }

    [Fact]
    public void A_piece_that_lands_while_the_others_are_placed_by_themselves_counts_once()
    {
        Begin();
        SetPieces([1, 2], [3, 27]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var piece = table.All<PuzzleBoardPiece>().First(piece => piece.Index == 27).Draggable;
        Vector2 to = table.Find<PuzzleBoard>()!.GetCorrectPosition(27) + new Vector2(0, piece.HeightAboveFinger);
        Log.RecentLines.Clear();
        Host.Drag(piece.Center, piece.Center - new Vector2(0, 60), to, to);
        App.Input.BackKey.Raise();
        Host.Step();
        Host.Tap(App.Root.All<Button>().First(button => button.Name == "confirm"));
        Host.Run(1.5f);
        Assert.DoesNotContain(Log.RecentLines, line => !line.StartsWith("info", StringComparison.Ordinal));
        Assert.Equal([1, 2, 3, 27], Data.placedPieces.Order());
        Assert.Equal([1, 2, 3, 27], table.Find<JigsawBoard>()!.PlacedPieces.Order());
    }

    /// <summary>Another popup pushes the table away just when the joker lands.</summary>
    [Theory, InlineData(0), InlineData(8)]
    public void A_joker_dropped_while_another_popup_opens_can_be_taken_again(int frames)
    {
        Begin();
        SetPieces([1, 2], [3]);
        Wallet.Increase(Consumable.jigsaw_joker, 1, "", "");
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var joker = table.Find<PuzzleBoardPieceJoker>()!.Draggable;
        var from = joker.Center;
        var to = table.Find<PuzzleBoard>()!.GetCorrectPosition(27) + new Vector2(0, joker.HeightAboveFinger);
        Log.RecentLines.Clear();
        Host.Drag(from, from - new Vector2(0, 60), to, to);
        Host.Step(frames);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(2);
        Assert.DoesNotContain(Log.RecentLines, line => line.StartsWith("error", StringComparison.Ordinal));
        Assert.True(table.Find<JokerConfirmPopUp>() != null || Vector2.Distance(from, joker.Center) < 2);
    }

    [Theory, InlineData(63, "1"), InlineData(64, "")]
    public void A_joker_lights_the_badge_while_a_piece_is_missing(int placedPieces, string badge)
    {
        Begin();
        SetPieces([.. Enumerable.Range(0, placedPieces)], []);
        Wallet.Increase(Consumable.jigsaw_joker, 1, "", "");
        Assert.Equal(badge, Jigsaw.BadgeText);
    }

    // ---- the stall
    [Theory, InlineData(10, 2, 12), InlineData(18, 24, 24)]
    public void A_pack_for_coins_can_be_bought_again_after_its_pause_or_at_midnight(int hour, int hoursCooldown,
        int availableHour)
    {
        Now = new DateTime(2026, 2, 18, hour, 0, 0, DateTimeKind.Utc);
        Player.UpdateServerTime(Now);
        Begin(change: config => config["barterCornerItemsData"]![1]!["hoursCooldown"] = hoursCooldown);
        var item = Jigsaw.BarterItems[1];
        Wallet.Increase(Consumable.Coin, 1000, "", "");
        Assert.True(Jigsaw.BuyPack(item));
        Assert.False(Jigsaw.BuyPack(item));
        Assert.Equal(Now.Date.AddHours(availableHour), Jigsaw.GetAvailableTime(item));
        Assert.Equal((1, 600), (Wallet.Get(item.consumable), Coins));
        Announce(EventName.Jigsaw);  // the stall closes while the player looks at it
        Assert.Equal(Now, Jigsaw.GetAvailableTime(item));
    }

    [Theory, InlineData(62, PopupType.JigsawBarterCorner), InlineData(63, PopupType.JigsawPuzzle)]
    public void The_stall_does_not_open_for_a_player_who_has_all_pieces(int placed, PopupType expectedPopup)
    {
        Begin();
        SetPieces([.. Enumerable.Range(0, placed)], [63]);
        Data.claimedBoardRewards = [.. Enumerable.Range(0, 8)];
        Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Press("barter");
        Host.Run(1);
        Assert.Equal(expectedPopup, PopupManager.Instance.GetCurrentPopupType());
    }

    [Fact]
    public void A_pack_from_the_stall_is_shown_and_then_opened_on_the_table()
    {
        Begin();
        SetPieces([1], []);
        Wallet.Increase(Consumable.Coin, 400, "", "");
        Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Press("barter");
        WaitFor(PopupType.JigsawBarterCorner);
        Press("buy");
        WaitFor(PopupType.Reward);
        Press("continue");
        OpenPack();
        Assert.Equal((0, 3),
            (Wallet.Get(Consumable.jigsaw_pack_rare), Data.piecesForPlacement.Count + Data.duplicates));
    }

    [Fact]
    public void The_stall_stays_after_a_failed_purchase_and_late_ones_count_for_their_run()
    {
        PurchaseController.Instance.StartInit();
        Begin();
        SetPieces([], []);
        Open<JigsawBarterCornerPopup>(PopupType.JigsawBarterCorner);
        Device.Instance.IsOnline = () => false;
        Press("bundle");
        WaitFor(PopupType.Info);
        PopupManager.Instance.CloseLastPopup();
        WaitFor(PopupType.JigsawBarterCorner);
        string product = Jigsaw.EventData!.barterCornerOffer!.productId!;
        Begin(version: 2);
        Jigsaw.Deliver(new("late", product, [new(Consumable.jigsaw_pack_common, 3)], 1, "EUR", version: 1));
        Assert.Equal((3, 0), (Packs, Data.barterBundlePurchases));
        Jigsaw.Deliver(new("new", product, [], 1, "EUR", version: 2));
        Assert.Equal(1, Data.barterBundlePurchases);
        foreach (int limit in (int[])[2, 1])
        {
            Jigsaw.EventData!.barterCornerOffer!.maxPurchases = limit;
            Assert.Equal(limit > 1, Jigsaw.CanBuyBundle);
        }
    }

    /// <summary>
    /// Newer data from another machine closes all popups when the table is already in front, but not yet visible.
    /// </summary>
    [Fact]
    public void The_table_stays_closed_if_all_popups_are_closed_just_as_it_returns()
    {
        Begin();
        Data.freePack = false;
        Data.InfoPopupSeen = true;
        Wallet.Increase(Consumable.jigsaw_pack_common, 1, "", "");
        Jigsaw.Open();
        WaitFor(PopupType.JigsawPackOpener);
        var popups = PopupManager.Instance;
        popups.ClosePopupByType(PopupType.JigsawPackOpener);
        Assert.True(Host.RunUntil(() => popups.TypeInFront == PopupType.JigsawPuzzle, 1));
        popups.CloseAllPopups();
        Host.Run(2);
        Assert.False(popups.IsAnyPopupOpened());
    }
}
