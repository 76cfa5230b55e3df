namespace Zimoweave;

// What stands above the board: lives, the level or its clock, coins, and the counters below them.
public sealed partial class SceneGame
{
    /// <summary>In a wide window the counters stay in the middle, with the board.</summary>
    private Node TopBar(Node title) => new()
    {
        Width = Length.Stage, Height = 290, Anchor = Place.Top,
        Children =
        [
            new Node
            {
                Width = Length.Fill, Height = 96, Anchor = Place.Top, Offset = new(0, 70),
                Padding = (36, 0), Layout = Layout.Row(14),
                Children =
                [
                    new LivesUiIndicator { Active = !Game.IsTutorial },
                    title,
                    .. When(Game.Mode.CostsEnergy, () => new EnergyUiIndicator { Loose = true, Offset = new(-20, 0) }),
                    new CoinsUiIndicator(),
                    tools.pauseMenuButton = new RoundButton("gear", options.Toggle, 96)
                    {
                        Name = "pause", Children = [new TutorialObjectIdentifier(UiType.SettingsButton)],
                    },
                    new TutorialObjectIdentifier(UiType.TopBanner),
                ],
            },
            AtTheRight(
            [
                new WormsLevelUiIndicator(tileManager), new MLCounter(tileManager),
                .. When(Game.Mode.RefillsBoard, () => new NonstopScore()),
                new EventCounters(tileManager, BoardView),
            ]),
            new BonusElementUi { Anchor = Place.TopLeft, Offset = new(36, 186) },
        ],
    };

    /// <summary>In the corner below the coins, one below the other.</summary>
    private static Node AtTheRight(Node[] counters)
    {
        foreach (var counter in counters) counter.Anchor = Place.Right;
        return new Node
        {
            Anchor = Place.TopRight, Offset = new(-36, 186), Layout = Layout.Column(12, 0), Children = counters,
        };
    }

    /// <summary>The number of the level; in other modes, the clock.</summary>
    private Node Title()
    {
        if (Game.Mode.Clock(tileManager) is { } clock) return clock;
        return new Label(Game.IsTutorial ? "" : Game.Mode.Title + Warning())
        {
            Width = Length.Fill, FontSize = 58, Weight = 800, Color = Palette.Paper,
            Outline = new(0x50205080), OutlineWidth = 7,
            Children = [new TutorialObjectIdentifier(UiType.LevelNumber)],
        };
    }

    /// <summary>A sign at the level's number: one life, or a hard level.</summary>
    private static string Warning() => Game.IsBombLevel ? " <icon=bomb>" : Game.IsHardLevel ? " <icon=fire>" : "";
}
