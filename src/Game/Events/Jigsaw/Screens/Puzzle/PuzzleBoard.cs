namespace Zimoweave;

/// <summary>
/// The board with the pieces that the player has placed, and the prize box of each segment of the picture.
/// </summary>
public sealed class PuzzleBoard : Node
{
    /// <summary>The number of missing pieces at which the finished picture is painted in advance.</summary>
    private const int PrepareFinishAt = 3;

    private readonly JigsawBoard board;
    private readonly JigsawCardboard cardboard;
    private readonly float cellSize;
    private readonly Dictionary<int, SegmentBox> boxes = [];
    private readonly Particles dust = new() { Size = Length.Fill };
    private Node? darkenedPlaces;

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    public PuzzleBoard(JigsawCardboard cardboard, float width)
    {
        this.cardboard = cardboard;
        cellSize = width / cardboard.Columns;
        Size = width;
        board = Add(new JigsawBoard(cardboard, width) { IsDarker = IsDarker });
        foreach (int piece in Jigsaw.PlayerData.placedPieces) board.PlacePiece(piece);
        for (int segment = 0; segment < Jigsaw.segments.Count; segment++)
            if (!Jigsaw.PlayerData.claimedBoardRewards.Contains(segment)) boxes[segment] = Add(MakeBox(segment));
        Add(dust);
    }

    /// <summary>True for every other segment, so that neighbouring segments have different colours.</summary>
    private static bool IsDarker(int piece)
    {
        int segment = Jigsaw.FindSegment(piece), columns = Jigsaw.segments.Count / 2;
        return (segment % columns + segment / columns) % 2 == 1;
    }

    /// <summary>Creates the box of a segment, above or below the middle of the segment.</summary>
    private SegmentBox MakeBox(int segment)
    {
        var pieces = Jigsaw.segments[segment];
        bool isBelow = segment < Jigsaw.segments.Count / 2;
        float middle = (float)pieces.Average(piece => piece % cardboard.Columns + .5f) / cardboard.Columns;
        return new SegmentBox(segment, board)
        {
            Anchor = V(middle, isBelow ? 1 : 0), Pivot = V(.5f, isBelow ? 0 : 1), Offset = V(0, isBelow ? 8 : -8),
        };
    }

    /// <summary>Returns the middle of a piece's place, on the screen.</summary>
    public Vector2 GetCorrectPosition(int piece) => board.ToScreen(board.GetTopLeft(piece) + V(cellSize, cellSize) / 2);

    /// <summary>Returns the place of a piece if the piece is dropped near it, or null if it is too far away.</summary>
    public Vector2? FindDropPlace(int piece, Vector2 position, float range = 1)
    {
        var correctPosition = GetCorrectPosition(piece);
        return Vector2.Distance(position, correctPosition) <= range * cellSize / 2 ? correctPosition : null;
    }

    /// <summary>Returns the nearest place for a joker, or null if none is near enough.</summary>
    /// <param name="range">The distance that is allowed: 1 is the distance at which a place takes the joker.</param>
    public int? FindJokerPlace(Vector2 position, float range = 1)
    {
        int[] nearPieces = [.. Jigsaw.GetPossibleJokerPlacements()
            .Where(piece => FindDropPlace(piece, position, range) != null)];
        if (nearPieces.Length == 0) return null;
        return nearPieces.MinBy(piece => Vector2.Distance(GetCorrectPosition(piece), position));
    }

    /// <summary>
    /// Returns the best place for a joker: that of a golden piece, because these are rare, or else one in the segment
    /// that misses the fewest pieces. Returns null if there is no place for a joker.
    /// </summary>
    public int? FindBestJokerPlace()
    {
        var freePlaces = Jigsaw.GetPossibleJokerPlacements();
        var goldenPieces = Jigsaw.goldenPieces;
        int? best = null;
        foreach (int segment in Enumerable.Range(0, Jigsaw.segments.Count).OrderBy(Jigsaw.CountMissing))
            foreach (int piece in Jigsaw.segments[segment].Where(freePlaces.Contains))
            {
                if (goldenPieces.Contains(piece)) return piece;
                best ??= piece;
            }
        return best;
    }

    /// <summary>True while a joker is held: then only the places where it can be laid are bright.</summary>
    public bool IsJokerHeld
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!value)
            {
                darkenedPlaces!.FadeOut(.2f);
                return;
            }
            darkenedPlaces?.Remove();
            darkenedPlaces = board.DarkenPlaces(Enumerable.Range(0, cardboard.Count).Where(Jigsaw.IsDuplicate));
            darkenedPlaces.FadeIn(.2f);
        }
    }

    /// <summary>Shows how a piece clicks into its place.</summary>
    public void SolvePosition(int piece)
    {
        board.PlacePiece(piece).SnapIn();
        dust.Burst(dust.ToLocal(GetCorrectPosition(piece)), 12, 420, 15, .6f, Palette.Paper, Palette.Sun);
        foreach (var box in boxes.Values) box.UpdateCount();
        if (cardboard.Count - board.PlacedPieces.Count() <= PrepareFinishAt) board.PrepareFinish();
    }

    public Node ShowHint(int piece) => board.ShowHint(piece);

    /// <summary>Lets a complete segment shine, before its box opens.</summary>
    public Routine Glow(int segment) => board.Start(board.Glow(Jigsaw.segments[segment]));

    /// <summary>Removes the box of a segment that has paid, and returns its picture so that it can be opened.</summary>
    public Node? TakeBox(int segment)
    {
        if (!boxes.Remove(segment, out var box)) return null;
        box.Touchable = false;
        box.FadeOut(.2f);
        return box.Box;
    }

    // ---- the whole picture
    public Routine Finish() => board.Finish();
    public void ShowFinishedPicture() => board.ShowFinishedPicture();
}

/// <summary>
/// The prize box of a segment, with the number of pieces that are in place there. While it is touched, it tells what it
/// holds.
/// </summary>
public sealed class SegmentBox : ZimoButton
{
    private readonly int segment;
    private readonly JigsawBoard board;
    private readonly Label count = new() { FontSize = 42, Weight = 800 };

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();
    private List<Reward> Rewards => Jigsaw.EventData?.boardMilestoneRewards[segment] ?? [];

    public SegmentBox(int segment, JigsawBoard board)
    {
        this.segment = segment;
        this.board = board;
        Width = 188;
        Height = 66;
        Radius = 33;
        Fill = Palette.Glass;
        Shadow = 12;
        Padding = new(76, 0, 20, 0);
        Box = new RewardBoxSkin(84, BoxesRank.Gold) { Anchor = Place.Left, Offset = V(-82, -8) };
        Children = [Box, count];
        OnPointerDownAction = () => RewardPreview.Show(this, Rewards);
        UpdateCount();
    }

    public RewardBoxSkin Box { get; }

    public void UpdateCount()
    {
        int[] pieces = Jigsaw.segments[segment];
        count.Text = $"{pieces.Intersect(board.PlacedPieces).Count()}/{pieces.Length}";
    }
}
