/*
 * Adds test rows to the debug pages and holds the code behind them. Fill registers the buttons,
 * whose callbacks run only later and read the game's state at that moment. Passing goes through
 * GameManager.DebugPassLevel, which solves cells on the live board and then lets CheckForEndgame
 * judge the result. Failing ends the game directly, except in Zimodoku mode. The info text only
 * reads state.
 */
namespace Zimoweave;

/// <summary>Test buttons that end the current level, or show where it comes from.</summary>
public sealed class LevelDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        pages.Level.Button(1, "FAIL", Fail, stays: true);
        pages.Level.Button(2, "PASS", () => Game.DebugPassLevel());
        pages.Level.Button(3, "PASS skip col7", () => Game.DebugPassLevel(exceptColumn: 7));
        pages.Level.Text(4, "Add FTL Light", _ => { }, ignores: IsEmpty);
        pages.Utility.Button(11, "Level Info", () =>
            DebugTool.Instance.ShowDebugPopup("Level Info", LevelInfoText()));
        pages.Dev.Button(61, "TriggerCurrentFlow", PlayLevelButtonUi.TriggerCurrentFlow.Raise);
    }

    /// <summary>
    /// Zimodoku doesn't go through EndGame here: its own failure popup opens and receives the
    /// scene's ContinueGame as a callback.
    /// </summary>
    private static void Fail()
    {
        if (!Game.IsZimodokuMode)
        {
            Game.EndGame(false);
            return;
        }
        var scene = Require(App.Current.Root.Find<SceneGameZimodoku>());
        Open(PopupType.ZimodokuLevelFailed, (Action)scene.ContinueGame);
    }

    public static string LevelInfoText()
    {
        // In a tutorial this is the tutorial's board, while the file number below still belongs to
        // LevelModel.
        if (Game.CurrentModel is not { } level) return "No level model is loaded right now.";
        var elo = EloSystemController.Instance;
        string difficulty = "<empty>", shownDifficulty = "<empty>";
        if (!string.IsNullOrEmpty(level.difficulty))
        {
            // Spaces become underscores for the text lookup, so "Very Hard" is looked up as
            // "Very_Hard".
            difficulty = level.difficulty;
            shownDifficulty = Text.Misc(difficulty.Replace(' ', '_'));
        }
        string features = string.Join(", ", level.GetLevelFeatures());
        return $"""
            LEVEL
              progression level: {Game.currentLevel}
              loaded level file: Level{Game.loadedModelNumber}
              served by elo: {DescribeServedLevel()}
              level name: {level.levelName} (v{level.levelVersion})

            DIFFICULTY
              raw json value: {difficulty}
              shown on the play popup: {shownDifficulty}
              IsHardLevel: {level.IsHardLevel}

            BOARD
              grid: {level.levelPattern.GetLength(0)}x{level.levelPattern.GetLength(1)}
              lives: {level.lives} (no mistake: {level.IsNoMistake})
              level type: {level.levelType}
              game mode: {level.gameMode}
              features: {(features == "" ? "none" : features)}

            """;

        // Asks in the same order as ResolveContentLevel: served level first, then spike level.
        // With 41 levels passed, the spike lookup is for 42.
        string DescribeServedLevel()
        {
            int servedLevel = elo.GetServedLevel();
            if (servedLevel > 0) return $"yes (Level{servedLevel})";
            int spikeLevel = elo.GetSpikeLevel(Game.currentLevel + 1);
            return spikeLevel > 0 ? $"spike (Level{spikeLevel})" : "no";
        }
    }
}

// Methods for test buttons.
public sealed partial class GameManager
{
    /// <summary>Solves the whole board and so wins the level, or solves everything except one column.</summary>
    public void DebugPassLevel(int exceptColumn = -1)
    {
        if (tileManager is not { } board) return;
        // Three layers become one, so no further layer follows the solved board. With an excepted
        // column, the layers stay.
        if (exceptColumn < 0 && board.multilayerComponent is { HasMoreLayers: true } layers)
            layers.levelLayers.RemoveRange(1, layers.levelLayers.Count - 1);
        // Iterates over a copy, so solving may change the board's cells. The default -1 excludes
        // no column.
        foreach (var cell in board.Cells.ToArray())
            if (cell.TileIndex.y != exceptColumn) cell.ForceSolveAll();
        CheckForEndgame();
    }
}
