namespace Zimoweave;

/// <summary>The table with the picture, and the tray with the pieces that are still to be placed.</summary>
public sealed partial class JigsawPuzzlePopup : PopupBase
{
    /// <summary>In an upright window, the height of everything above and below the board.</summary>
    private const float HeightAroundBoard = 1024;
    /// <summary>In an upright window of this height or more, the tray has two lines.</summary>
    private const float TwoLineTrayHeight = 2200;
    /// <summary>In half a screen the tray stands beside the board. This is the height of everything else.</summary>
    private const float HeightWithoutTray = 820;
    /// <summary>
    /// In a wide window, the width of everything beside the board: the tray, and the column with the title.
    /// </summary>
    private const float WidthBesideBoard = 1640, ColumnWidth = 960;
    /// <summary>The space that the prize boxes take up above the board, and again below it.</summary>
    private const float BoxMargin = 110;

    /// <summary>The number of pieces on the board when the popup was opened.</summary>
    private readonly int placedPiecesStart = Data.placedPieces.Count;
    private Node title = null!, controls = null!;
    private PuzzleBoard board = null!;
    private PuzzleBoardPieceHolder tray = null!;
    private JigsawGoal goal = null!;
    private DuplicatesButton duplicates = null!;
    private InfoButton duplicatesInfo = null!;
    private BarterButton barterButton = null!;

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();
    private static JigsawPlayerData Data => Jigsaw.PlayerData;

    protected override Node Build()
    {
        canBeClosed = false;
        return FillScreen(new JigsawTable(), MakeTable(), RoundButton.ScreenClose(ConfirmClose, top: 50));
    }

    protected override void AfterOnSnow(object? param) => Jigsaw.GiveFreePack();

    /// <summary>The width and height of the board.</summary>
    private static float BoardSize
    {
        get
        {
            var window = App.Current.ScreenSize;
            if (IsWide) return MathF.Min(window.Y - 2 * BoxMargin, window.X - WidthBesideBoard);
            if (IsHalfScreen) return window.Y - HeightWithoutTray;
            return Math.Clamp(window.Y - HeightAroundBoard, 800, 1000);
        }
    }
    private static int TrayLines => IsWide || IsHalfScreen || App.Current.ScreenSize.Y > TwoLineTrayHeight ? 2 : 1;

    /// <summary>Arranges the board, the tray and everything else as the window has room for them.</summary>
    private Node MakeTable()
    {
        bool isTrayVertical = IsWide || IsHalfScreen;
        var cardboard = JigsawCardboardCache.Current;
        board = new PuzzleBoard(cardboard, BoardSize);
        tray = new PuzzleBoardPieceHolder(cardboard, board, BoardSize / cardboard.Columns, TrayLines, isTrayVertical,
            tray?.Pieces)
        {
            PiecePlaced = paidSegments => Start(ShowPlacingResult(paidSegments)),
        };
        goal = new JigsawGoal();
        controls = MakeControls();
        var middle = new Node { Size = Length.Fill, Children = [board] };
        title = MakeTitle();
        if (IsWide)
            return MakeRow(new(0, 0, 60, 0), tray, middle,
                new Node { Width = ColumnWidth, Layout = Layout.Column(70), Children = [title, goal, controls] });
        if (IsHalfScreen) return MakeRow(padding: default, tray, MakeColumn(title, goal, middle, controls));
        return MakeColumn(title, goal, middle, tray, controls);
    }

    private static Node MakeRow(Insets padding, params Node[] children) => new()
    {
        Size = Length.Fill, Padding = padding, Layout = Layout.Row(), Children = children,
    };

    private static Node MakeColumn(params Node[] children) => new()
    {
        Size = Length.Fill, Padding = new(0, 36, 0, 44), Layout = Layout.Column(24),
        Children = children,
    };

    /// <summary>
    /// True unless something happens by itself, or another node lies above. After a rebuild, an open question is asked
    /// again, and a piece that is held stays in the hand.
    /// </summary>
    protected override bool CanBeRebuilt => !isBusy && Children.Skip(1).All(child => child is PuzzleConfirmPopup);

    /// <summary>The size of the board, and a number for the arrangement of everything else.</summary>
    protected override Vector2 LayoutKey
    {
        get
        {
            int arrangement = TrayLines;
            if (IsHalfScreen) arrangement = 3;
            if (IsWide) arrangement = 4;
            return new(BoardSize, arrangement);
        }
    }

    protected override void Rebuild()
    {
        bool isAskingToLeave = Find<PuzzleConfirmPopup>() is { IsOpen: true };
        int heldIndex = tray.Pieces.TakeWhile(piece => !piece.Draggable.IsHeld).Count();
        base.Rebuild();
        if (Jigsaw.IsBoardCompleted) ShowFinishedPicture();
        else if (isAskingToLeave) ConfirmClose();
        if (heldIndex < tray.Pieces.Count) tray.Pieces[heldIndex].Draggable.ContinueDrag();
    }

    private static Node MakeTitle() => new()
    {
        Height = 190, Children =
        [
            new Ribbon(Text.LiveOps("jigsaw_title"), 660)
            {
                IgnoresLayout = false, Anchor = Place.Top, Pivot = null, Offset = default,
                Tone = Jigsaw.CardColours.Tone,
                Children = [new TimeTag(new TimeLeft(Jigsaw)) { Offset = V(0, 122) }],
            },
        ],
    };

    private Node MakeControls()
    {
        duplicates = new DuplicatesButton(OnDuplicatesExchangeClick) { Name = "duplicates" };
        duplicatesInfo = new InfoButton(OnDuplicatesInfoButtonClick, 70)
        {
            Name = "aboutDuplicates", IgnoresLayout = true, Anchor = Place.TopRight, Pivot = Place.Center,
            Offset = V(-14, 8),
        };
        barterButton = new BarterButton(() => PopupManager.Instance.ShowPopupNow(PopupType.JigsawBarterCorner));
        return new Node
        {
            Layout = Layout.Row(30),
            Children =
            [
                new InfoButton(() => Start(ShowOver(PopupType.JigsawEventInfo)), 120) { Name = "info" },
                new Node { Children = [duplicates, duplicatesInfo] },
                .. When(Jigsaw.BarterItems.Count > 0, () => barterButton),
            ],
        };
    }

    private void Refresh()
    {
        goal.UpdateUi();
        duplicates.Refresh();
        barterButton.Refresh();
    }

    private void OnDuplicatesExchangeClick()
    {
        if (Jigsaw.ExchangeDuplicatesForNewPiece().Count > 0) tray.SetupPiecesForPlacing(duplicates);
        else OnDuplicatesInfoButtonClick();
        Refresh();
    }

    private void OnDuplicatesInfoButtonClick() =>
        SpeechBubbleManager.Say(duplicatesInfo.ToScreen(V(duplicatesInfo.ActualSize.X / 2, 0)),
            Text.LiveOps("duplicates_info", ("NUMBER", Jigsaw.DuplicatesExchangeRate)), 2);

    // ---- leaving
    public override void BackButtonClose() => ConfirmClose();

    /// <summary>Closes the popup. If there is something in the tray, it first offers to place everything.</summary>
    private void ConfirmClose()
    {
        if (isBusy) return;
        if (!tray.IsEmpty && !Jigsaw.IsBoardCompleted) Add(new PuzzleConfirmPopup(() => Start(AutoPlacePieces())));
        else Close();
    }

    public override void Close(bool shouldDestroy)
    {
        int placed = Data.placedPieces.Count;
        if (shouldDestroy && !IsClosing && placed != placedPiecesStart)
            new JigsawStateEvent(placed, placed - placedPiecesStart, Data).Send();
        base.Close(shouldDestroy);
    }
}
