namespace Zimoweave;

/// <summary>
/// Lives, the level or its clock, coins, the gear, and the counters below them: above the board, or in a wide window at
/// both sides of it.
/// </summary>
public sealed class LevelBar : Node
{
    private const float Middle = 118, Below = 186, Line = 124, Larger = 1.2f;

    private readonly Node row, lives, title, coins, gear, counters, freed;
    private readonly Node? energy;

    public LevelBar(TileManager board, BoardView view, ZimoButton gear)
    {
        (Height, Anchor, this.gear) = (290, Place.Top, gear);
        gear.Add(new TutorialObjectIdentifier(UiType.SettingsButton));
        if (Game.Mode.CostsEnergy) energy = new EnergyUiIndicator { Loose = true };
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
                    coins = new CoinsUiIndicator(),
                    gear,
                    new TutorialObjectIdentifier(UiType.TopBanner),
                ],
            },
            counters = new Node
            {
                Layout = Layout.Column(12, 0), Children =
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

    private static readonly Layout inRow = Layout.Row(14);

    protected override void OnEnter() => _ = new UiPopupInteraction(title);         // the coins take its place

    private static Node AtTheRight(Node counter)
    {
        counter.Anchor = Place.Right;
        return counter;
    }

    public void LieAbove()
    {
        (Width, row.Layout, row.Padding, title.Width) = (Length.Stage, inRow, (36, 0), Length.Fill);
        lives.Offset = title.Offset = gear.Offset = default;
        lives.Scale = title.Scale = 1;
        energy?.Offset = new(-20, 0);
        coins.Offset = new(coins.Loose ? -36 : 0, 0);                               // over the gear
        (counters.Anchor, counters.Offset) = (Place.TopRight, new(-36, Below));
        (freed.Anchor, freed.Offset) = (Place.TopLeft, new(36, Below));
    }

    /// <summary>In columns so wide, at both sides of a board so wide.</summary>
    public void LieBeside(float board, float column)
    {
        float far = (board + column) / 2, wide = board + 2 * column, belowCoins = coins.Loose ? 0 : Line;
        (Width, row.Layout, row.Padding) = (wide, Layout.Free, default);
        lives.Scale = title.Scale = Larger;
        title.Width = (column - 40) / Larger;
        title.Offset = new(-far, 0);
        lives.Offset = new(-far, Line);
        // On the right lie the cards of popups.
        coins.Offset = new((column + coins.Width.Value) / 2 - wide, 2 * belowCoins);
        energy?.Offset = new(-far, 2 * Line + belowCoins);
        (freed.Anchor, freed.Offset) = (Place.Top, new(-far, Below + Line + belowCoins));
        gear.Offset = new(far, 0);
        (counters.Anchor, counters.Offset) = (Place.Top, new(far, Below));
    }

    /// <summary>The number of the level; in other modes, the clock.</summary>
    private static Node Title(TileManager board)
    {
        if (Game.Mode.Clock(board) is { } clock) return clock;
        return new Label(Game.IsTutorial ? "" : Game.Mode.Title + Warning())
        {
            FontSize = 58, Weight = 800, Color = Palette.Paper, Outline = new(0x50205080), OutlineWidth = 7,
            Children = [new TutorialObjectIdentifier(UiType.LevelNumber)],
        };
    }

    /// <summary>A sign at the level's number: one life, or a hard level.</summary>
    private static string Warning() => Game.IsBombLevel ? " <icon=bomb>" : Game.IsHardLevel ? " <icon=fire>" : "";
}
