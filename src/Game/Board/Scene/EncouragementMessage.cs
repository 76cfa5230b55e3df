namespace Zimoweave;

/// <summary>
/// Praise at the upper edge of the board, where it hides no cell. Each word comes once a board,
/// seldom enough to be worth something.
/// </summary>
public sealed class EncouragementMessage : Node
{
    private sealed record Message(string TextKey, int Priority, Tone Tone);

    private static readonly Message awesome = new("awesome", 4, Tone.Blue);
    private static readonly Message genius = new("genius", 4, Tone.Violet);
    private static readonly Message nice = new("nice", 1, Tone.Green);
    private const float Way = 40, Edge = 30;
    private static readonly Curve arch = along => 4 * along * (1 - along);

    /// <summary>
    /// How far above the board, and beside its middle: over Zimo's feelers or next to him, never over the face.
    /// </summary>
    public float Rise = 70, Aside;
    /// <summary>They stand at the upper right, and what was freed at the upper left.</summary>
    public Node Counters = null!, Freed = null!;
    /// <summary>Who stands at the left, below the counters: it is said there, too, at his other side.</summary>
    public Node? Neighbour;

    private readonly TileManager board;
    private readonly HashSet<Message> said = [];
    private PairHolder? watched;
    private Message? current;
    private TextCurveShape? shown;

    public EncouragementMessage(TileManager board)
    {
        this.board = board;
        (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);
    }

    protected override void OnEnter()
    {
        Listen(board.Made, Setup);
        Listen(TileStack.OnTileSolved, _ => TileSolved());
        Listen(board.AutoFilled, _ => TryShowMessage(nice));
        Listen(GameManager.OnLifeLost, (_, _) => shown?.FadeOut(.15f));         // no praise for a mistake
    }

    /// <summary>Watches the hardest line: the one whose cells lie in the most pieces.</summary>
    private void Setup()
    {
        said.Clear();
        watched = Game.IsTutorial ? null : board.PairHolders
            .OrderBy(strip => (float)strip.GetFilledTilesCount() / strip.GetNumbersCount())
            .ThenBy(strip => strip.GetNumbersCount())
            .First();
    }

    private void TileSolved()
    {
        if (!TileManager.boardReadyToPlay || watched?.IsAllSolved() != true) return;
        TryShowMessage(board.GridSize.x == 15 ? genius : awesome);
    }

    private void TryShowMessage(Message message)
    {
        if (watched == null || !TileManager.boardReadyToPlay) return;
        if (message.Priority < (current?.Priority ?? 0) || !said.Add(message)) return;
        shown?.Remove();
        current = message;
        bool hasBoss = board.theBoss != null;                   // who hits a boss wants to see its face
        shown = Add(new TextCurveShape(Text.Misc(message.TextKey))
        {
            Anchor = hasBoss && Aside == 0 ? new(.3f, 0) : Place.Top, Pivot = Place.Center,
            FontSize = Aside != 0 ? 100 : hasBoss ? 110 : 140, VertexCurve = arch, CurveScale = 34,
            Outline = message.Tone.Edge, OutlineWidth = 13,
        });
        shown.Start(Play(shown));
    }

    private Steps Play(TextCurveShape label)
    {
        var (aside, size) = PlaceFor(label);
        label.Tween(1.3f, t => label.Shift = new(aside, -Rise - Way * t), Ease.Linear);
        label.Tween(.32f, t => label.Scale = size * t, Ease.Back(2.4f));
        yield return Wait.Seconds(.95f);
        yield return label.FadeOut(.3f);
        if (shown == label) (current, shown) = (null, null);
        label.Remove();
    }

    /// <summary>How far beside its place it is said, and how large, for it not to lie under the counters.</summary>
    private (float Aside, float Size) PlaceFor(TextCurveShape label)
    {
        if (Aside < 0) return (Aside, 1);
        var middle = ToScreen(new(Extent.X * label.Anchor.X, -Rise - Way));
        float left = Edge + ((Neighbour ?? (IsBeside(Freed) ? Freed : null))?.Bounds.Right ?? 0);
        float right = Aside > 0 ? middle.X - Aside                                      // at Zimo's other side
            : (IsBeside(Counters) ? Counters.Bounds.Left : App.Current.Extent.X) - Edge;
        float wide = label.TextWidth, size = MathF.Min(1, (right - left) / wide), half = size * wide / 2;
        return (MathF.Max(left + half, MathF.Min(middle.X, right - half)) - middle.X, size);

        bool IsBeside(Node counters) => Neighbour == null && counters.Opacity > 0
            && middle.Y - .3f * label.FontSize <= counters.Bounds.Bottom;
    }
}
