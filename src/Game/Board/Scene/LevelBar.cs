namespace Zimoweave;

/// <summary>
/// Shows lives, the level's number or clock, coins, the menu button, and counters below them. All this lies above the
/// board or, in a wide window, on both sides of it.
/// </summary>
public sealed class LevelBar : Node
{
    /// <summary>The lower end of the row with lives, level and coins.</summary>
    public const float RowBottom = 186;
    public const float SideMargin = 36;
    private const float RowMiddle = 118, LineHeight = 146, WideScale = 1.5f, Gap = 14, CounterGap = 12;
    private static readonly Layout rowLayout = Layout.Row(Gap);

    private readonly Node row, lives, title, menuButton;
    private readonly CountersColumn counterColumn, freedColumn;
    private readonly WormsLevelUiIndicator worms;
    private readonly BonusElementUi bonus = new();
    private readonly CoinsUiIndicator coins;
    private readonly Node? energy;

    public LevelBar(TileManager board, BoardView view, ZimoButton menuButton)
    {
        Height = 290;
        Anchor = Place.Top;
        this.menuButton = menuButton;
        coins = new CoinsUiIndicator();
        menuButton.Anchor = Place.Right;
        menuButton.Add(new TutorialObjectIdentifier(UiType.SettingsButton));
        if (Game.Mode.CostsEnergy)
        {
            energy = new EnergyUiIndicator
            {
                IgnoresLayout = true, Anchor = Place.Right,
                Offset = new(-CoinsRightMargin - coins.Width.Value - Gap, 0),
                Coins = coins,
                Width = coins.IgnoresLayout ? 300 : 264,  // leaves space for the lives
            };
        }
        Children =
        [
            row = new Node
            {
                Width = Length.Fill, Height = 96, Anchor = Place.Top, Offset = new(0, RowMiddle - 48),
                Children =
                [
                    lives = new LivesUiIndicator { Active = !Game.IsTutorial },
                    title = CreateTitle(board),
                    .. When(energy != null, () => energy!),
                    coins,
                    menuButton,
                    new TutorialObjectIdentifier(UiType.TopBanner),
                ],
            },
            counterColumn = new CountersColumn
            {
                Layout = Layout.Column(CounterGap, 0), Children =
                [
                    worms = new WormsLevelUiIndicator(board), new MLCounter(board),
                    .. When(Game.Mode.RefillsBoard, () => new NonstopScore()), new EventCounters(board, view),
                ],
            },
            freedColumn = new CountersColumn { Children = [bonus] },
        ];
        lives.PaintsAtScale = title.PaintsAtScale = true;
        PlaceAboveBoard(Length.FillCapped);
    }

    /// <summary>The areas on the screen that show the level's counters and what the player has freed in it.</summary>
    public IEnumerable<Rect> CounterAreas =>
        new Node[] { counterColumn, bonus }.Where(node => node.Opacity > 0).Select(node => node.Bounds);
    /// <summary>The upper edge of what lies below the counters: the board or, in a wide window, the switch.</summary>
    public float CountersBottom
    {
        set
        {
            float height = value - RowBottom - CounterGap;
            counterColumn.AvailableSpace = counterColumn.AvailableSpace with { Y = height };
        }
    }

    /// <summary>Lets the title step aside for popups, which show the coins in its place.</summary>
    protected override void OnEnter() => _ = new UiPopupInteraction(title);

    /// <summary>
    /// The distance of the coins from the right edge. Where they are always visible, they lie beside the menu button;
    /// otherwise they cover it.
    /// </summary>
    private float CoinsRightMargin => coins.IgnoresLayout ? SideMargin : SideMargin + menuButton.Width.Value + Gap;

    public void PlaceAboveBoard(Length width)
    {
        Width = width;
        row.Layout = rowLayout;
        row.Padding = (SideMargin, 0);
        title.Width = Length.Fill;
        lives.Offset = title.Offset = menuButton.Offset = default;
        lives.Scale = title.Scale = 1;
        coins.Offset = new(coins.IgnoresLayout ? -SideMargin : 0, 0);  // covers the menu button
        counterColumn.PlaceAt(Place.TopRight, new(-SideMargin, RowBottom), maxScale: 1, maxWidth: float.MaxValue);
        Align(Place.Right, wormsInRow: 4);
        freedColumn.PlaceAt(Place.TopLeft, new(SideMargin, RowBottom), maxScale: 1, maxWidth: float.MaxValue);
    }

    /// <summary>
    /// Places everything on both sides of the board. Coins and energy can also be seen above popups, so they lie at the
    /// upper right as on the map.
    /// </summary>
    public void PlaceBesideBoard(SideColumn left, SideColumn right)
    {
        Width = Length.Fill;
        row.Layout = Layout.Anchored;
        row.Padding = default;
        lives.Scale = title.Scale = WideScale;
        title.Width = (left.Width - 40) / WideScale;
        lives.Offset = new(left.Middle, 0);
        title.Offset = new(left.Middle, LineHeight);
        menuButton.Offset = new(-SideMargin, 0);
        coins.Offset = new(-CoinsRightMargin, 0);
        freedColumn.PlaceAt(Place.Top, new(left.Middle, RowBottom + LineHeight), WideScale, left.Width - 2 * Gap);
        counterColumn.PlaceAt(Place.Top, new(right.Middle, RowBottom), WideScale, right.Width - 2 * Gap);
        Align(Place.Center, wormsInRow: 2);
    }

    private void Align(Vector2 anchor, int wormsInRow)
    {
        foreach (var counter in counterColumn.Children) counter.Anchor = anchor;
        worms.MaxPerRow = wormsInRow;
    }

    /// <summary>Creates the label with the level's number or, in some modes, a clock.</summary>
    private static Node CreateTitle(TileManager board)
    {
        if (Game.Mode.CreateClock(board) is { } clock) return clock;
        return new Label(Game.IsTutorial ? "" : Game.Mode.Title + GetWarningIcon())
        {
            FontSize = 58, Weight = 800, Colour = Palette.Paper, OutlineColour = new(0xB02A4A8C), OutlineWidth = 9,
            Children = [new TutorialObjectIdentifier(UiType.LevelNumber)],
        };
    }

    /// <summary>
    /// Returns the icon beside the level's number: a bomb for a level with one life, a fire for a hard one.
    /// </summary>
    private static string GetWarningIcon()
    {
        if (Game.IsBombLevel) return " <icon=bomb>";
        return Game.IsHardLevel ? " <icon=fire>" : "";
    }

    /// <summary>A column that shrinks as a whole when its counters don't fit.</summary>
    private sealed class CountersColumn : Node
    {
        private float maxScale = 1;

        public Vector2 AvailableSpace
        {
            get;
            set
            {
                field = value;
                OnArranged();
            }
        } = new(float.MaxValue);

        public CountersColumn() => PaintsAtScale = true;

        public void PlaceAt(Vector2 anchor, Vector2 offset, float maxScale, float maxWidth)
        {
            Anchor = anchor;
            Offset = offset;
            this.maxScale = maxScale;
            AvailableSpace = AvailableSpace with { X = maxWidth };
        }

        protected override void OnArranged()
        {
            var scales = AvailableSpace / Vector2.Max(Vector2.One, ActualSize);
            Scale = MathF.Min(maxScale, MathF.Min(scales.X, scales.Y));
            Origin = Anchor;
        }
    }
}
