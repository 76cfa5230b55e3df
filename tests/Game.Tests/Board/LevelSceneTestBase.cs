/// <summary>The base of tests that play the level scene: opens a level, and reads its board.</summary>
public abstract class LevelSceneTestBase : GameTestBase
{
    protected static TileManager Board => Game.tileManager!;
    protected BoardView View => App.Root.Find<BoardView>()!;

    /// <summary>Opens a level with these rows and three lives. "#" is a cell to fill, "." one to cross.</summary>
    protected void Open(params string[] rows) => Open(RobotHand.Level(3, rows));

    protected void Open(LevelModel level)
    {
        Game.StartLevel(0);
        Game.LevelModel = level;
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => Game.tileManager?.loadedLevel == level && TileManager.boardReadyToPlay));
        Assert.False(ZimoSceneManager.Instance.SceneChangeInProgress);
    }

    /// <param name="level">The index of the level, one less than the number that players see.</param>
    protected void OpenCampaignLevel(int level)
    {
        Player.Levels.currentLevel = level;
        Game.StartLevel(level);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
    }

    /// <summary>Drags over these cells, and waits until all of them are played.</summary>
    protected void Drag(params Vector2Int[] cells)
    {
        Host.Drag([.. cells.Select(View.CellToScreen)]);
        Host.RunUntil(() => !Board.dragActive, maxSeconds: 1);
    }

    /// <summary>
    /// Returns the state of a row's cells: "?" is open, "#" filled, "." crossed, "!" a mistake. Row 0 is the lowest.
    /// </summary>
    protected static string Row(int x) =>
        string.Concat(Enumerable.Range(0, Board.GridSize.y).Select(y => SymbolOf(Board[new(x, y)])));

    private static char SymbolOf(TileStack cell)
    {
        if (!cell.IsSolved()) return '?';
        if (cell.State == TileState.Incorrect) return '!';
        return cell.ShouldBeFilled ? '#' : '.';
    }

    protected static int SolvedCount => Board.Cells.Count(cell => cell.IsSolved());

    /// <summary>Checks that only the clues of this cell's row and column are lit. Null: that no clues are.</summary>
    protected void AssertLitClues(Vector2Int? cell) => Assert.All(View.All<ClueView>(),
        clues => Assert.Equal(cell is { } litCell && clues.BelongsTo(litCell), clues.IsLit));
}
