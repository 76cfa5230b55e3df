/*
 * Runs the tutorial as a coroutine that gives the rule board and the drawn toy box the same cells
 * for each step, then waits until the tray is empty and no candies fly. Skipping empties the tray
 * too, so it leaves through the same waits and closing code. The rule board stays in tutorial mode
 * afterwards, until its Begin is called.
 */
using Cell = (int Row, int Column);

namespace Zimoweave;

// The tutorial of the first game. The player completes a column, a row and a square that each lack one block, and then
// lays a block anywhere. After that the real game begins.
public sealed partial class SceneGameZimodoku
{
    private static readonly Cell middleCell = (4, 4);

    /// <summary>
    /// A null test fills no cells and allows the block anywhere. The other tests also match the
    /// middle cell, which PrepareStep leaves free.
    /// </summary>
    private static readonly (string TextKey, Func<Cell, bool>? IsFilled)[] tutorialSteps =
    [
        ("zimodoku_column", cell => cell.Column == middleCell.Column),
        ("zimodoku_row", cell => cell.Row == middleCell.Row),
        ("zimodoku_square", cell => cell is { Row: > 2 and < 6, Column: > 2 and < 6 }), ("zimodoku_anywhere", null),
    ];

    private Steps RunTutorial()
    {
        bool isSkipped = false;
        int step = 0;
        tutorial.Begin(table, onSkipped: () =>
        {
            isSkipped = true;
            shapeShifterUi.Clear();
            PopupManager.Instance.Keys.ReturnToBoard();
        });
        new TutorialStartEvent(TutorialType.Zimodoku, Game.currentLevel + 1).Send();
        for (; step < tutorialSteps.Length && !isSkipped; step++)
        {
            try { PrepareStep(tutorialSteps[step].IsFilled); }
            catch (Exception e) { AnalyticsController.ReportError("Zimodoku tutorial", e, "Zimodoku"); }
            yield return Wait.Seconds(.5f);
            if (shapeShifterUi.OnlyShape is { } block)  // null if the player has laid it already, or has skipped
                tutorial.Ask(Text.Tutorials(tutorialSteps[step].TextKey), block, middleCell);
            yield return Wait.Until(() => shapeShifterUi.OnlyShape == null);
            tutorial.HideMessage();
            yield return Wait.Until(() => activeFlyingCandies == 0);
        }
        // The loop still adds one after a skip, so step counts the steps begun: a skip during the
        // second sends 2, a full run 4.
        new TutorialFinishEvent(TutorialType.Zimodoku, isSkipped, step, Game.currentLevel + 1).Send();
        AttributionManager.LogTutorialPassed(TutorialType.Zimodoku);
        Player.Tutorials.Complete(TutorialType.Zimodoku);
        tutorial.Active = false;
        pointsUi.Active = true;
        table.Box.Clear();
    }

    private void PrepareStep(Func<Cell, bool>? isFilled)
    {
        // For the row this gives the eight cells of row 4 without column 4, so a block at (4, 4)
        // completes it.
        Cell[] cells = [.. ZimodokuBoard.Cells.Where(cell => cell != middleCell && isFilled?.Invoke(cell) == true)];
        zimodokuBoard.SetUpTutorial(cells, isFilled == null ? null : middleCell);
        table.Box.Clear();
        foreach (var (i, (row, column)) in cells.Index())
            table.Box.Put(row, column, (BlockKind)(i % BlockKinds.Count), knocks: true);
        shapeShifterUi.IntroduceShapes();
    }
}
