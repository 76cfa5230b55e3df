namespace Zimoweave;

/// <summary>A non-stop board keeps its cells and strips, and goes on with what lies there now.</summary>
public sealed partial class TileManager
{
    public NonstopLevelSceneHandler? nonStop { get; private set; }

    public void AdjustBoard()
    {
        ClearBoard();
        foreach (var strip in pairHolders) strip.Refresh();
        MakeSolution();
        Game.endlessTimer = Game.NonStop.Timer;
        nonStop?.timer.TimerStart();
    }
}
