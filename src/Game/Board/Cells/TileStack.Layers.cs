namespace Zimoweave;

/// <summary>The layers of a cell: how they come to lie on each other, and which one is on top.</summary>
public sealed partial class TileStack
{
    public void AddToStack(TileType type) => tilesStack.Add(type);
    public bool HaveRemainingLayers() => tilesStack.Count > 0;

    /// <summary>Something lands on the cell during play: what was on top waits beneath it.</summary>
    public void InsertAsCurrentLayer(TileType type)
    {
        tilesStack.InsertRange(0, [type, currentTileType]);
        LoadNext();
    }

    /// <summary>A creature has left the cell: its layer goes, also from beneath what lies over it.</summary>
    public void FreeFrom(TileType creature)
    {
        if (currentTileType == creature) SolveCurrentTile(true);
        else tilesStack.Remove(creature);
    }

    private void LoadNext()
    {
        if (tilesStack.Count == 0) return;
        var type = tilesStack[0];
        LoadTile(type);
        tilesStack.RemoveAt(0);
        State = TileState.Default;
    }

    private void LoadTile(TileType type)
    {
        Put(TileManager.MakeTile(type), type);
        CurrentTile!.Init(this);
        ChangedInputMode(Game.inputMode);
        TileManager.moveEnded.Raise();
    }

    private void Put(Tile tile, TileType type)
    {
        var before = CurrentTile;
        (CurrentTile, currentTileType) = (tile, type);
        TileLoaded.Raise(tile);
        before?.End();
    }

    /// <summary>
    /// Called once by the board, when the layers are in place. A cell outside the puzzle comes in settled.
    /// </summary>
    public void SetupTile(TileState state, bool shouldBeFilled, bool isLocked)
    {
        (ShouldBeFilled, isLockTile, State) = (shouldBeFilled, isLocked, state);
        LoadNext();
        SettleAtStart(state);
    }

    /// <summary>Takes over a tile that comes from another cell.</summary>
    public void InjectPreloadedTile(TileState state, Tile tile, TileType type, bool shouldBeFilled)
    {
        (ShouldBeFilled, State, IsAutoSolved) = (shouldBeFilled, state, false);
        Put(tile, type);
    }

    private void SettleAtStart(TileState state)
    {
        if (state != TileState.Default)
        {
            ForceSolveAll();
            Game.levelStats.tilesFilledOnStart++;
        }
        Show(!Game.IsTutorial);
    }
}
