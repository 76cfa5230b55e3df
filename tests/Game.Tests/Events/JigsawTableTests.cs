/*
 * Plays the jigsaw table through simulated touches, mouse and keys, and compares the saved data
 * with what is on the screen. A typical test begins a run, sets placed and waiting pieces, opens
 * the table, sends input and then lets Host run, because movements and popups take time. Tests
 * that add pieces while the table is open must call SetupPiecesForPlacing themselves to bring them
 * into the tray. Several tests cover the table with another popup in the middle of a movement,
 * where data and display could drift apart.
 */
using Newtonsoft.Json.Linq;

/// <summary>The table of the jigsaw, played by touches and keys.</summary>
public sealed class JigsawTableTests : JigsawTestBase
{
    /// <summary>
    /// Drags from a piece in the tray into a direction (in degrees). True if the piece comes out of the tray.
    /// </summary>
    private bool ComesOut(BaseBoardPiece piece, int degrees)
    {
        var from = piece.Draggable.Center;
        // The y axis of the screen points down, so the angle is negated to make 90 degrees point
        // up. Dividing by 57.3 turns degrees into radians.
        var direction = Vector2.Transform(new(1, 0), Matrix3x2.CreateRotation(-degrees / 57.3f));
        App.Input.Send(TouchPhase.Press, from);
        // The finger moves 50 pixels in ten steps with a frame before each, so the tray sees a
        // gradual drag and can choose between scrolling and handing out the piece.
        for (int i = 1; i <= 10; i++)
        {
            Host.Step();
            App.Input.Send(TouchPhase.Drag, from + direction * i * 5);
        }
        Host.Step();
        // Must be read before the release, which ends the hold. Letting go at the starting point
        // and waiting a second brings the piece back for the next direction.
        bool isHeld = piece.Draggable.IsHeld;
        App.Input.Send(TouchPhase.Release, from);
        Host.Run(1);
        return isHeld;
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_piece_dragged_out_of_the_tray_stays_only_in_its_correct_place(bool byMouse)
    {
        App.Input.HasMouse = byMouse;
        Begin();
        SetPieces([], [9, 20, 21]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var board = table.Find<PuzzleBoard>()!;

        // Place 43 belongs to another piece, so piece 20 has to return to the tray and the data
        // stay as they were.
        Drag(Piece(table, 20), board.GetCorrectPosition(43));
        Assert.Equal([9, 20, 21], Data.piecesForPlacement);

        // The offset of (40, -30) is 50 pixels long, so this also checks that a piece snaps into
        // place from a short distance.
        Drag(Piece(table, 20), board.GetCorrectPosition(20) + new Vector2(40, -30));
        Assert.Equal([9, 21], Data.piecesForPlacement);
        Assert.Equal([20], Data.placedPieces);
        Assert.True(Piece(table, 20).IsPlaced);
    }

    /// <summary>
    /// With 8 pieces even a sideways drag takes one out. With 40 the tray scrolls, so drags at 0
    /// and 12 degrees belong to scrolling and those from 20 degrees on to the piece.
    /// </summary>
    [Theory, InlineData(8, 0), InlineData(40, 20)]
    public void A_piece_can_be_dragged_out_in_any_direction_unless_a_full_tray_scrolls(int waiting, int minDegrees)
    {
        Begin();
        SetPieces([], [.. Enumerable.Range(10, waiting)]);
        var piece = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle).Find<PuzzleBoardPieceHolder>()!.Pieces[1];
        int[] angles = [0, 12, 20, 30, 45, 90, 135, 150];
        // The same piece is dragged once per angle, one after another, which works only because
        // ComesOut puts it back each time.
        Assert.Equal(angles.Where(angle => angle >= minDegrees), angles.Where(angle => ComesOut(piece, angle)));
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
            // The piece is lifted 200 pixels out of the tray and stays held while the window
            // changes its size.
            var from = Piece(table, 20).Center;
            App.Input.Send(TouchPhase.Press, from);
            App.Input.Send(TouchPhase.Drag, from - new Vector2(0, 200));
            Host.Run(.2f);
        }
        App.Resize(1600, 900);
        Host.Run(.5f);
        var board = table.Find<PuzzleBoard>()!;
        // Makes sure that the resize really changed the layout; otherwise the test would prove
        // nothing.
        Assert.True(board.ActualSize.X > 1.3f * sizeBefore);
        Assert.Equal(isHeld, Piece(table, 20).IsHeld);
        if (!isHeld) Drag(Piece(table, 20), board.GetCorrectPosition(20));
        else
        {
            // A held piece floats above the finger. The finger must therefore let go that much
            // below the target for the piece itself to be over its place.
            var distance = new Vector2(0, Piece(table, 20).HeightAboveFinger);
            App.Input.Send(TouchPhase.Release, board.GetCorrectPosition(20) + distance);
            Host.Run(1);
        }
        Assert.Equal([20], Data.placedPieces);
    }

    [Fact]
    public void When_a_piece_is_placed_all_others_stay_in_their_rows()
    {
        Begin();
        SetPieces([], [.. Enumerable.Range(10, 30)]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var tray = table.Find<PuzzleBoardPieceHolder>()!;
        // Keyed by piece and not by index, since the indices shift when a piece leaves.
        var placesBefore = tray.Pieces.ToDictionary(piece => piece, piece => piece.Draggable.Center);
        Drag(Piece(table, 12), table.Find<PuzzleBoard>()!.GetCorrectPosition(12));
        Assert.Equal(29, tray.Pieces.Count);
        Assert.All(tray.Pieces, piece =>
        {
            var movement = piece.Draggable.Center - placesBefore[piece];
            // The index after the removal. The tray fills its two lines in turn, even indices in
            // the first and odd ones in the second. Piece 14 moves from index 4 to 3 and closes up
            // by one width, while piece 13 moves from 3 to 2 and stays where it is. Pieces 10 and
            // 11 lie before the gap.
            int i = tray.Pieces.ToList().IndexOf(piece);
            // Piece 12 lay in the first of two lines. The pieces after it in that line have odd numbers now.
            bool closesUp = i >= 2 && i % 2 == 1;
            Assert.Equal(closesUp ? -piece.ActualSize.X : 0, movement.X, 2f);
            Assert.Equal(0, movement.Y, 2f);
        });
    }

    [Theory, InlineData(958, 1040), InlineData(1440, 900)]
    public void A_dragged_piece_stays_visible_above_the_board_in_a_wide_window(int width, int height)
    {
        Begin();
        SetPieces([], [9, 20, 21]);
        App.Resize(width, height);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var piece = Piece(table, 20);
        App.Input.Send(TouchPhase.Press, piece.Center);
        App.Input.Send(TouchPhase.Drag, table.Find<PuzzleBoard>()!.Center);
        Host.Run(1);
        Assert.True(piece.IsHeld);
        // The hit test returns the topmost node at this point, which must be the piece or
        // something inside it. If the board were drawn above the piece, it would be hit instead.
        Assert.Contains(App.HitTest(piece.Center), piece.All<Node>().Append(piece));
    }

    /// <summary>
    /// The popup comes once shortly after the pieces start to fly and once later on their way.
    /// </summary>
    [Theory, InlineData(.1f), InlineData(.5f)]
    public void New_pieces_reach_the_tray_even_if_a_popup_covers_the_table_meanwhile(float moment)
    {
        Begin();
        SetPieces([], [0]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        // The data change behind the table's back, so the tray has to be told to fetch the new
        // pieces.
        Data.piecesForPlacement.AddRange([3, 5, 8]);
        table.Find<PuzzleBoardPieceHolder>()!.SetupPiecesForPlacing(table);
        Host.Run(moment);
        Open<SettingsPopup>(PopupType.Settings).Close();
        Host.Run(1);
        var pieces = table.All<PuzzleBoardPiece>().OrderBy(piece => piece.Center.X).ToArray();
        // An interrupted flight must leave no piece half transparent or away from its resting
        // place.
        Assert.All(pieces, piece => Assert.Equal((1, Vector2.Zero), (piece.Opacity, piece.Draggable.Translation)));
        // Pairs each piece with its right neighbour; more than 100 pixels between the centres
        // means that none lie on top of each other.
        Assert.All(pieces.Zip(pieces[1..]), pair => Assert.True(pair.Second.Center.X > pair.First.Center.X + 100));
    }

    /// <summary>
    /// However quickly enter is pressed, the prize of a complete segment is shown before the next piece is placed.
    /// </summary>
    [Fact]
    public void Enter_places_piece_after_piece_and_then_a_joker_in_a_gap()
    {
        // On the small board the first segment has two pieces and the whole picture four. Three
        // pieces go into the tray, and the joker has to fill the last gap.
        Begin(change: MakeSmall);
        SetPieces([], []);
        Wallet.Increase(Consumable.jigsaw_joker, 1, "", "");
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Data.piecesForPlacement.AddRange([.. Jigsaw.segments[0], Jigsaw.segments[1][0]]);
        table.Find<PuzzleBoardPieceHolder>()!.SetupPiecesForPlacing(table);
        Host.Run(.3f);
        Enter(1);  // while the pieces fly into the tray, enter doesn't leave the table
        Assert.Null(table.Find<PuzzleConfirmPopup>());
        // Three quick presses are more than the two pieces of the segment need. The extra one must
        // not place the third piece before the prize has been shown.
        Enter(.1f, .1f, .1f);
        Assert.Equal(Jigsaw.segments[0], Data.placedPieces);
        OpenBoxes(0);
        // Once the box has been opened, enter goes on with the piece of the next segment.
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

    [Fact]
    public void Packs_are_opened_before_the_table_comes()
    {
        Begin();
        // Without the free pack and the info popup, the pack in the wallet is the only thing that
        // comes before the table.
        Data.freePack = false;
        Data.InfoPopupSeen = true;
        Wallet.Increase(Consumable.jigsaw_pack_common, 1, "", "");
        Jigsaw.Open();
        WaitFor(PopupType.JigsawPackOpener);
        var table = PopupManager.Instance.RetrievePopupBaseByType(PopupType.JigsawPuzzle)!;
        // The table already exists at this point. It counts as hidden if it is invisible or fully
        // transparent.
        Assert.False(table.IsVisible && table.Opacity > 0);
        // before the picture is printed, only shadows of the pieces would leap out
        var picture = App.Get<JigsawPrintCache>();
        // This waits in real time and runs no frames, so the picture has to become ready
        // independently of Host.
        Assert.True(SpinWait.SpinUntil(() => picture.IsReady, 10_000));
        OpenPack();
        // After the pack, the table must have arrived completely, with no fading or sliding left
        // over.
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
        // The pack arrives while the settings cover the table, so closing them brings the table to
        // the front but not yet into view.
        Wallet.Increase(Consumable.jigsaw_pack_common, 1, "", "");
        popups.ClosePopupByType(PopupType.Settings);
        // Stops as soon as the table is in front, so that the next popup opens in the middle of
        // its return.
        Assert.True(Host.RunUntil(() => popups.TypeInFront == PopupType.JigsawPuzzle, 1));
        popups.ShowPopupNow(PopupType.GameQuit);
        Host.Run(2);
        Assert.Equal((PopupType.GameQuit, false), (popups.TypeInFront, table.IsVisible && table.Opacity > 0));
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
        // Gives a return that is still pending the time to show the table again, which would be
        // the failure.
        Host.Run(2);
        Assert.False(popups.IsAnyPopupOpened());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_table_can_be_closed_after_a_popup_covered_it_while_pieces_were_placed(bool isOver)
    {
        Begin(hours: 1);
        SetPieces([1, 2], [3, 4, 5]);
        // The run lasts one hour, so two hours later it is over before the table opens.
        if (isOver) AdvanceTime(TimeSpan.FromHours(2));
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        if (!isOver)
        {
            // In a running event, the remaining pieces are placed only after the player confirms
            // leaving. After the end, opening the table is enough.
            Press("close");
            Press("confirm");
        }
        // Waits only for the data to be empty, so the popup can cover the table while the pieces
        // are still moving.
        Assert.True(Host.RunUntil(() => Data.piecesForPlacement.Count == 0));
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        // Up to two rounds of closing and confirming, as a player would try. A button is tapped
        // only if it is visible, because the table may be closing by itself already.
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
    public void The_back_key_opens_and_closes_the_question_whether_to_leave()
    {
        Begin();
        SetPieces([1], [2]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        // Opens an explanation first, to check that the back key doesn't leave it lying beneath
        // the question.
        Host.Tap(table.All<Button>().First(button => button.Name == "aboutDuplicates"));
        Assert.NotNull(App.Root.Find<Bubble>());
        // The number of questions expected after each press: the key opens the question, closes it
        // and opens it again.
        foreach (int questions in (int[])[1, 0, 1])
        {
            Host.Press(Key.Escape);
            Host.Run(.5f);
            Assert.Equal(questions, table.All<PuzzleConfirmPopup>().Count());
            Assert.Null(App.Root.Find<Bubble>());  // the explanation beneath the question is gone
        }
    }

    [Fact]
    public void A_piece_that_lands_while_the_others_are_placed_by_themselves_counts_once()
    {
        Begin();
        SetPieces([1, 2], [3, 27]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var piece = table.All<PuzzleBoardPiece>().First(piece => piece.Index == 27).Draggable;
        // Emptied here so that the check below sees only what is logged from the drop on.
        Log.RecentLines.Clear();
        Drop(piece, table.Find<PuzzleBoard>()!.GetCorrectPosition(27));
        // Leaving is confirmed right after the drop, with no pause for landing, so piece 27 is
        // placed by hand and by the automatic placing at nearly the same time.
        App.Input.BackKey.Raise();
        Host.Step();
        Host.Tap(App.Root.All<Button>().First(button => button.Name == "confirm"));
        Host.Run(1.5f);
        Assert.DoesNotContain(Log.RecentLines, line => !line.StartsWith("info", StringComparison.Ordinal));
        // A piece counted twice would appear twice in these lists. They are sorted because the
        // order of placing doesn't matter here, and the board must agree with the saved data.
        Assert.Equal([1, 2, 3, 27], Data.placedPieces.Order());
        Assert.Equal([1, 2, 3, 27], table.Find<JigsawBoard>()!.PlacedPieces.Order());
    }

    [Theory, InlineData("no", 1), InlineData("yes", 0)]
    public void A_joker_becomes_the_missing_piece_only_if_the_player_confirms_it(string answer, int jokersLeft)
    {
        Begin();
        SetPieces([1, 2], [3]);
        Wallet.Increase(Consumable.jigsaw_joker, 1, "", "");
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var joker = table.Find<PuzzleBoardPieceJoker>()!.Draggable;
        // Place 27 is empty and its piece is not in the tray, so the joker can stand in for it.
        Drop(joker, table.Find<PuzzleBoard>()!.GetCorrectPosition(27));
        Press(answer);
        Host.Run(1);
        // A refusal must change nothing: the joker stays in the wallet and in the tray. A
        // confirmation uses it up and places piece 27.
        Assert.Equal((jokersLeft, jokersLeft == 0),
            (Wallet.Get(Consumable.jigsaw_joker), Data.placedPieces.Contains(27)));
        Assert.Equal(jokersLeft == 1, table.Find<PuzzleBoardPieceJoker>() != null);
    }

    [Fact]
    public void A_joker_that_was_won_as_a_prize_appears_in_the_tray_at_once()
    {
        // Makes a joker the prize of the first board reward.
        Begin(change: config => config["boardMilestoneRewards"]![0] = new JArray(new JObject
        {
            ["type"] = (int)Consumable.jigsaw_joker, ["amount"] = 1,
        }));
        SetPieces([.. Enumerable.Range(1, 31)], [0]);
        // Rewards 1 to 3 count as claimed, so only reward 0, the joker, is due when piece 0 lands.
        Data.claimedBoardRewards = [1, 2, 3];
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Drag(Piece(table, 0), table.Find<PuzzleBoard>()!.GetCorrectPosition(0));
        OpenBoxes(paidBefore: 3);
        Host.Run(1);
        var tray = table.Find<PuzzleBoardPieceHolder>()!;
        // The last piece has just left the tray, so it must be fully visible again for the joker
        // that arrives as its only content.
        Assert.Equal((1, 1), (Wallet.Get(Consumable.jigsaw_joker), tray.Opacity));
        Assert.Equal(1, Assert.IsType<PuzzleBoardPieceJoker>(Assert.Single(tray.Pieces)).Opacity);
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
        // The resting place in the tray, to recognise later whether the joker has come back.
        var from = joker.Center;
        Log.RecentLines.Clear();
        Drop(joker, table.Find<PuzzleBoard>()!.GetCorrectPosition(27));
        // The popup opens either right at the drop or eight frames later.
        Host.Step(frames);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(2);
        Assert.DoesNotContain(Log.RecentLines, line => line.StartsWith("error", StringComparison.Ordinal));
        // Both outcomes leave the joker usable: the question is still open, or the joker is back
        // within 2 pixels of its start. It must not get stuck in between.
        Assert.True(table.Find<JokerConfirmPopUp>() != null || Vector2.Distance(from, joker.Center) < 2);
    }

    [Fact]
    public void The_back_key_takes_a_joker_from_its_place_and_doesnt_leave_the_table()
    {
        Begin();
        SetPieces([1, 2, 3], [4]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        // Starts as null, so that no answer at all can be told from the answer "no".
        bool? isSure = null;
        table.Add(new JokerConfirmPopUp(new(500, 900), answer => isSure = answer));
        Host.Press(Key.Escape);
        Host.Run(1);
        // The key must be used up by the joker's question as a refusal and not reach the table,
        // which would ask about leaving.
        Assert.Equal((false, null), (isSure, table.Find<PuzzleConfirmPopup>()));
    }

    [Fact]
    public void The_mouse_shows_no_hand_where_the_box_of_a_paid_segment_was()
    {
        Begin(change: MakeSmall);
        SetPieces([], Jigsaw.segments[0]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var box = table.Find<SegmentBox>()!;
        // Checks first that the box does show the hand, or the check at the end would pass for a
        // box that never did.
        Assert.True(IsHandOn(box));
        PlaceAllPieces(table);
        // The same box as before is used, since the mouse must no longer react at its old place
        // once the prize is paid.
        Assert.False(IsHandOn(box));
    }
}
