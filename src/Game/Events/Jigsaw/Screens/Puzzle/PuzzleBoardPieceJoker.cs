namespace Zimoweave;

/// <summary>
/// A joker in the tray. It becomes the missing piece of the place where it is dropped, if the player confirms that. It
/// can't take the place of a piece that is in the tray.
/// </summary>
public sealed class PuzzleBoardPieceJoker : BaseBoardPiece
{
    private const float IconScale = .94f;
    /// <summary>
    /// A place glows if the joker is this near: 1 is the distance at which the place takes the joker.
    /// </summary>
    private const float GlowRange = .63f;

    private readonly PuzzleBoardPieceHolder tray;
    private readonly PuzzleBoard board;
    private (int Piece, Node Light)? glowingPlace;

    public PuzzleBoardPieceJoker(PuzzleBoardPieceHolder tray, PuzzleBoard board, float size)
        : base(new Draggable(new Icon("puzzle-joker", size * IconScale))
        {
            Size = size * IconScale, IsInScroll = true, PickUpSound = AudioType.Jigsaw_PieceTaken,
        }, size)
    {
        this.tray = tray;
        this.board = board;
        IsCostly = true;
        OnTap = () =>
        {
            if (board.FindBestJokerPlace() is { } piece) tray.PlaceByKeyboard(this, board.GetCorrectPosition(piece));
            else Draggable.Refuse();
        };
        Draggable.FindDropPlace = position =>
        {
            // This is asked whenever the joker is moved, so the place below it always glows.
            ShowGlow(board.FindJokerPlace(position, GlowRange));
            return board.FindJokerPlace(position) is { } piece ? board.GetCorrectPosition(piece) : null;
        };
        Draggable.Dropped = position =>
        {
            if (board.FindJokerPlace(position) is { } piece) ConfirmJokerPlacement(piece);
            else Draggable.GoHome();  // another popup has moved the board away meanwhile
        };
    }

    /// <summary>True if there are only jokers in the tray: a key plays pieces first.</summary>
    public override bool IsDefault => tray.Pieces.All(piece => piece is PuzzleBoardPieceJoker);

    /// <summary>Lets the place under the joker glow, and no other.</summary>
    private void ShowGlow(int? piece)
    {
        if (piece == glowingPlace?.Piece) return;
        glowingPlace?.Light.Remove();
        glowingPlace = piece is { } free ? (free, board.ShowHint(free)) : null;
    }

    private void ConfirmJokerPlacement(int piece) =>
        Up<PopupBase>()!.Add(new JokerConfirmPopUp(Draggable.Center, isSure =>
        {
            if (isSure) tray.MoveToBoard(this, piece, EventsManager.Get<JigsawEventController>().PlaceJoker(piece));
            else Draggable.GoHome();
        }));

    protected override void Update(float delta)
    {
        base.Update(delta);
        if (!Draggable.IsHeld) ShowGlow(null);
    }

    protected override void OnLeave() => ShowGlow(null);
}

/// <summary>
/// Asks whether the joker is to lie here. The question opens beside the place, towards the middle of the board.
/// </summary>
public sealed class JokerConfirmPopUp : Node, ISmallQuestion
{
    public JokerConfirmPopUp(Vector2 jokerPosition, Action<bool> onResult)
    {
        Size = Length.Fill;
        BlocksTouches = true;
        var screen = App.Current.Root.ActualSize;
        var distance = V(jokerPosition.X > screen.X / 2 ? -170 : 170, jokerPosition.Y > screen.Y * .4f ? -190 : 190);
        Add(new Card
        {
            Anchor = Place.TopLeft, Pivot = Place.Center, Offset = jokerPosition + distance, Radius = 60, Padding = 24,
            Layout = Layout.Row(24), Children =
            [
                MakeAnswer("check-mark", "yes", result: true), MakeAnswer("cross-mark", "no", result: false),
            ],
        });

        RoundButton MakeAnswer(string icon, string name, bool result) => new(icon, () =>
        {
            Remove();
            onResult(result);
        }, 136) { Name = name };
    }

    public void Refuse() => Find<RoundButton>("no")!.OnTap!();

    protected override void OnShow()
    {
        // After a change of the window's size the place is elsewhere, so the question closes and the joker stays in the
        // tray.
        Listen(App.Current.Resizing, Refuse);
        var card = Children[0];
        card.GrowIn(.25f);
    }
}
