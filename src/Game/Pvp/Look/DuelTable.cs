namespace Zimoweave;

/// <summary>
/// The whole picture of a duel: a table in the garden with the board in it, the opponent on the far chair, and the
/// player on the near one. The table only shows what it is told, and knows no rules.
/// </summary>
public sealed class DuelTable : Node
{
    /// <summary>The depth of the table in front of and behind the board, and the greatest width of the board.</summary>
    private const float StripHeight = 132, MaxBoardWidth = 1072;
    /// <summary>
    /// For a window in which the tools stand beside the table: the height above the table, and the height of everything
    /// but the board.
    /// </summary>
    private const float HeightAbove = 220, HeightWithoutBoard = HeightAbove + 2 * StripHeight + 100;
    /// <summary>The width of the tools beside the table.</summary>
    private const float ToolsWidth = CrossButtonHelper.Thickness + 40;

    private readonly Node desk, chair, seat;
    private readonly Dictionary<DuelSide, DuelMat> mats = [];
    private readonly DuelFlag flag = new() { Anchor = Place.Top, Origin = Place.Bottom };
    private readonly DuelPennant pennant = new() { Order = 5 };
    private readonly Particles sparks = new() { Size = Length.Fill, Order = 6 };

    public readonly DuelPlayer Rival;
    public readonly DuelHand Hand;
    public readonly DuelClock Clock = new();

    /// <summary>The space for the cross switch and the boosters: below the table, or to its right.</summary>
    public readonly Node ToolArea = new();

    /// <summary>
    /// True in the tutorial, whose explanations need the space below the table unless the window is wide.
    /// </summary>
    public bool IsTutorial { get; init; }
    /// <summary>True if the tools stand beside the table, which then takes the full height of the window.</summary>
    public bool HasToolsBeside => ActualSize.IsWide() || ActualSize.IsHalfScreen() && !IsTutorial;

    /// <param name="board">The node with the board, usually a camera with a <see cref="BoardView"/>.</param>
    public DuelTable(Node board, (string Name, int Avatar) me, (string Name, int Avatar) rival)
    {
        Size = Length.Fill;
        mats[DuelSide.Rival] = new DuelMat(DuelSide.Rival, rival.Name) { Anchor = Place.Top, Offset = V(0, 14) };
        mats[DuelSide.Mine] = new DuelMat(DuelSide.Mine, me.Name) { Anchor = Place.Bottom, Offset = V(0, -44) };
        Rival = new DuelPlayer(rival.Avatar, DuelSide.Rival, 420, isSitting: true)
        {
            Anchor = Place.Top, Pivot = DuelPlayer.Feet, Origin = DuelPlayer.Feet,
        };
        desk = new Node
        {
            Anchor = Place.Top,
            Children =
            [
                new DuelWood(), mats[DuelSide.Rival], mats[DuelSide.Mine],
                new Node
                {
                    Size = Length.Fill, Padding = new(0, StripHeight, 0, StripHeight + 30),
                    Children = [new DuelInlay { Padding = 48, Children = [board] }, Clock],
                },
                Hand = new DuelHand(this) { Order = 1 },
            ],
        };
        seat = new Node
        {
            Anchor = Place.Top, Size = 240,
            Children =
            [
                new DuelChair { Width = 250, Height = 160, Offset = V(0, 34) },
                new Portrait(me.Avatar, Portrait.OwnColour, 164),
            ],
        };
        Children =
        [
            new DuelGarden(), .. MakeFireflies(), chair = new DuelChair { Anchor = Place.Top, Pivot = Place.Bottom },
            flag, Rival, desk, seat, ToolArea, pennant, sparks,
        ];
    }

    private static IEnumerable<Node> MakeFireflies() => Points("90,330 300,410 820,380 1010,300 960,440")
        .Select((position, i) =>
            new PicturePart(position.X, position.Y, Light.Noon, DrawFirefly, Moves.Twinkle(2.6f + i * .5f, i * .3f)));

    private static void DrawFirefly(ClayPen c)
    {
        c.Blur(Disc(default, 15), 10, new(0xFFFFF2A0));
        c.Dot(default, 5, new(0xFFFFFBE0));
    }

    public DuelMat this[DuelSide side] => mats[side];

    protected override void OnArranged()
    {
        bool hasToolsBeside = HasToolsBeside;
        float boardSize = hasToolsBeside ? MathF.Min(ActualSize.Y - HeightWithoutBoard, ActualSize.X - 2 * ToolsWidth)
            : MathF.Min(ActualSize.X, MaxBoardWidth);
        float spareHeight = ActualSize.Y - boardSize - 2 * StripHeight - 30;
        float deskTop = hasToolsBeside ? HeightAbove : Math.Clamp(spareHeight * .49f, 250, 470);
        desk.Width = boardSize + 8;
        desk.Height = boardSize + 2 * StripHeight + 30;
        desk.Offset = V(0, deskTop);
        float toolsTop = deskTop + boardSize + 2 * StripHeight + 70;
        ToolArea.Anchor = hasToolsBeside ? Place.Right : Place.Bottom;
        ToolArea.Width = hasToolsBeside ? (ActualSize.X - boardSize) / 2 : Length.Fill;
        ToolArea.Height = hasToolsBeside ? Length.Fill : ActualSize.Y - toolsTop;
        foreach (var mat in mats.Values) mat.Width = hasToolsBeside ? boardSize - 72 : DuelMat.FullWidth;
        float rivalSize = Math.Clamp((deskTop - 20) * 1.04f, 250, 430);
        Rival.Width = rivalSize;
        Rival.Height = rivalSize;
        Rival.Offset = V(0, deskTop + rivalSize * .05f);
        chair.Width = rivalSize * .92f;
        chair.Height = rivalSize * .78f;
        chair.Offset = V(0, deskTop + 30);
        seat.Offset = V(0, toolsTop - 218);
        flag.EnlargeIfWide(ActualSize, 1.3f);
        flag.Offset = V((chair.Width.Value + boardSize) / -4, deskTop - DuelFlag.FullHeight + 14);
    }

    /// <summary>
    /// Shows whose turn begins, and how many moves that player has. The other player's mat goes pale.
    /// </summary>
    public void Begin(DuelSide side, int moves)
    {
        foreach (var (owner, mat) in mats)
        {
            mat.IsLit = owner == side;
            mat.Moves = owner == side ? moves : 0;
        }
        Clock.Side = side;
        flag.ShowTurn(side, mats[side].PlayerName);
        ShowOpponentState();
    }

    /// <summary>True while one of the two players is offline.</summary>
    public bool IsAnyoneOffline => mats.Values.Any(mat => mat.IsOffline);

    /// <summary>Shows the opponent thinking during their own turn, unless one of the players is offline.</summary>
    public void ShowOpponentState()
    {
        bool isThinking = Clock.Side == DuelSide.Rival && !IsAnyoneOffline;
        Rival.TakePose(isThinking ? DuelPose.Think : DuelPose.Sit);
        Rival.ShowMood(isThinking ? DuelMood.Thinks : DuelMood.Calm);
    }

    /// <summary>Lets a banner with a few words cross the board.</summary>
    public Steps Announce(DuelSide side, string text) => pennant.CrossBoard(side, text);

    /// <summary>
    /// The position on the screen at which the player's speech bubbles begin: the left side of their face.
    /// </summary>
    public Vector2 SpeechPosition => seat.Center - V(70, 0);

    /// <summary>Lets points fly from a place on the screen to a player's score, which then shows the total.</summary>
    public void FlyPoints(DuelSide side, int points, Vector2 from, int total) =>
        DuelPoints.Fly(this, side, points, from, total);

    /// <summary>
    /// Shows that the opponent has made a mistake: the hand flinches, the head sinks, and the turn is over.
    /// </summary>
    public Steps ShowMistake()
    {
        flag.Hide();
        mats[DuelSide.Rival].IsLit = false;
        Hand.Flinch();
        Rival.ShowMood(DuelMood.Sweats);
        Rival.TakePose(DuelPose.Sorry);
        yield return Rival.Tween(.5f, t => Rival.Translation = V(12 * t, 0), Ease.Punch(6));
        yield return Wait.Seconds(.7f);
        Rival.ShowMood(DuelMood.Calm);
        Hand.Withdraw();
    }

    internal void Sparkle(Vector2 screenPosition, Color colour) =>
        sparks.Burst(sparks.ToLocal(screenPosition), 9, 520, 20, .6f, colour, colour.Lighter(), SKColors.White);
}
