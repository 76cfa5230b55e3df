namespace Zimoweave;

/// <summary>
/// Lives, the level or its clock, coins, the gear, and the counters below them: above the board, or in a wide window at
/// both sides of it.
/// </summary>
public sealed class LevelBar : Node
{
    /// <summary>There the row of lives, level and coins ends.</summary>
    public const float Below = 186;
    private const float Middle = 118, Line = 124, Larger = 1.2f, Edge = 36, Gap = 14, Between = 12;

    private readonly Node row, lives, title, gear, freed;
    private readonly CountersColumn counters;
    private readonly CoinsUiIndicator coins;
    private readonly Node? energy;

    public LevelBar(TileManager board, BoardView view, ZimoButton gear)
    {
        (Height, Anchor, this.gear) = (290, Place.Top, gear);
        coins = new CoinsUiIndicator();
        gear.Anchor = Place.Right;
        gear.Add(new TutorialObjectIdentifier(UiType.SettingsButton));
        if (Game.Mode.CostsEnergy) energy = new EnergyUiIndicator
        {
            Loose = true, Anchor = Place.Right, Offset = new(-CoinsEnd - coins.Width.Value - Gap, 0), Coins = coins,
            Width = coins.Loose ? 300 : 264,                                        // the lives may stand beside it
        };
        Children =
        [
            row = new Node
            {
                Width = Length.Fill, Height = 96, Anchor = Place.Top, Offset = new(0, Middle - 48),
                Children =
                [
                    lives = new LivesUiIndicator { Active = !Game.IsTutorial },
                    title = Title(board),
                    .. When(energy != null, () => energy!),
                    coins,
                    gear,
                    new TutorialObjectIdentifier(UiType.TopBanner),
                ],
            },
            counters = new CountersColumn
            {
                Layout = Layout.Column(Between, 0), Children =
                [
                    AtTheRight(new WormsLevelUiIndicator(board)), AtTheRight(new MLCounter(board)),
                    .. When(Game.Mode.RefillsBoard, () => AtTheRight(new NonstopScore())),
                    AtTheRight(new EventCounters(board, view)),
                ],
            },
            freed = new BonusElementUi(),
        ];
        LieAbove();
    }

    /// <summary>The places of what is counted in this level, and of what the player has freed in it.</summary>
    public IEnumerable<Rect> Counted =>
        new[] { counters, freed }.Where(node => node.Opacity > 0).Select(node => node.Bounds);
    /// <summary>What lies below them begins there: the board, or in a wide window the switch.</summary>
    public float CountersEnd { set => counters.Room = counters.Room with { Y = value - Below - Between }; }

    private static readonly Layout inRow = Layout.Row(Gap);

    protected override void OnEnter() => _ = new UiPopupInteraction(title);         // the coins take its place

    private static Node AtTheRight(Node counter)
    {
        counter.Anchor = Place.Right;
        return counter;
    }

    /// <summary>So far from the right edge: over the gear, or beside it where coins are seen all the time.</summary>
    private float CoinsEnd => coins.Loose ? Edge : Edge + gear.Width.Value + Gap;

    public void LieAbove()
    {
        (Width, row.Layout, row.Padding, title.Width) = (Length.Stage, inRow, (Edge, 0), Length.Fill);
        lives.Offset = title.Offset = gear.Offset = default;
        lives.Scale = title.Scale = 1;
        coins.Offset = new(coins.Loose ? -Edge : 0, 0);                             // over the gear
        (counters.Anchor, counters.Offset) = (Place.TopRight, new(-Edge, Below));
        counters.Room = counters.Room with { X = float.MaxValue };
        (freed.Anchor, freed.Offset) = (Place.TopLeft, new(Edge, Below));
    }

    /// <summary>
    /// At both sides of the board. What is seen above popups, too, stands at the window's upper edge: coins and energy
    /// at the right, as on the map.
    /// </summary>
    public void LieBeside(Aisle left, Aisle right)
    {
        (Width, row.Layout, row.Padding) = (Length.Fill, Layout.Free, default);
        lives.Scale = title.Scale = Larger;
        title.Width = (left.Width - 40) / Larger;
        lives.Offset = new(left.Middle, 0);
        title.Offset = new(left.Middle, Line);
        gear.Offset = new(-Edge, 0);
        coins.Offset = new(-CoinsEnd, 0);
        (freed.Anchor, freed.Offset) = (Place.Top, new(left.Middle, Below + Line));
        (counters.Anchor, counters.Offset) = (Place.Top, new(right.Middle, Below));
        counters.Room = counters.Room with { X = right.Width - 2 * Gap };
    }

    /// <summary>Where much is counted, all of it is as small as its room asks.</summary>
    private sealed class CountersColumn : Node
    {
        public Vector2 Room { get; set { field = value; OnArranged(); } } = new(float.MaxValue);

        protected override void OnArranged()
        {
            var share = Room / Vector2.Max(Vector2.One, Extent);
            (Scale, Origin) = (MathF.Min(1, MathF.Min(share.X, share.Y)), Anchor);
        }
    }

    /// <summary>The number of the level; in other modes, the clock.</summary>
    private static Node Title(TileManager board)
    {
        if (Game.Mode.Clock(board) is { } clock) return clock;
        return new Label(Game.IsTutorial ? "" : Game.Mode.Title + Warning())
        {
            FontSize = 58, Weight = 800, Color = Palette.Paper, Outline = new(0xB02A4A8C), OutlineWidth = 9,
            Children = [new TutorialObjectIdentifier(UiType.LevelNumber)],
        };
    }

    /// <summary>A sign at the level's number: one life, or a hard level.</summary>
    private static string Warning() => Game.IsBombLevel ? " <icon=bomb>" : Game.IsHardLevel ? " <icon=fire>" : "";
}
