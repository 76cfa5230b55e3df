namespace Zimoweave;

/// <summary>
/// The non-stop board. It keeps its cells and clue strips after a move, and works out new clues from the cells that are
/// there now.
/// </summary>
public sealed partial class TileManager
{
    public NonstopLevelSceneHandler? nonStop { get; private set; }

    /// <summary>Updates the clues after cells have moved, and gives the player time for the next line.</summary>
    public void AdjustBoard()
    {
        ClearBoard();
        foreach (var strip in pairHolders) strip.Refresh();
        MakeSolution();
        Game.endlessTimer = Game.NonStop.Timer;
        nonStop?.timer.TimerStart();
    }
}
