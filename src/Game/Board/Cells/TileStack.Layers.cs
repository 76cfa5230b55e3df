namespace Zimoweave;

/// <summary>The layers of a cell: adds and removes them, and brings up the next one.</summary>
public sealed partial class TileStack
{
    public void AddToStack(TileType type) => tilesStack.Add(type);
    public bool HaveRemainingLayers() => tilesStack.Count > 0;

    /// <summary>Puts a new layer on top during play. The current layer comes back when the new one is solved.</summary>
    public void InsertAsCurrentLayer(TileType type)
    {
        tilesStack.InsertRange(0, [type, currentTileType]);
        LoadNext();
    }

    /// <summary>Removes the layer of a creature that has left the cell, even if another layer covers it.</summary>
    public void RemoveCreature(TileType creature)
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
        SetCurrentTile(TileManager.MakeTile(type), type);
        CurrentTile!.Init(this);
        ChangedInputMode(Game.inputMode);
        TileManager.moveEnded.Raise();
    }

    private void SetCurrentTile(Tile tile, TileType type)
    {
        var oldTile = CurrentTile;
        CurrentTile = tile;
        currentTileType = type;
        TileLoaded.Raise(tile);
        oldTile?.End();
    }

    /// <summary>
    /// Called once by the board, after all layers were added. With any state but Default the cell lies outside the
    /// puzzle and starts solved.
    /// </summary>
    public void SetupTile(TileState state, bool shouldBeFilled, bool isLocked)
    {
        ShouldBeFilled = shouldBeFilled;
        isLockTile = isLocked;
        State = state;  // read while the top layer is loaded, which then sets it to Default
        LoadNext();
        ApplyStartState(state);
    }

    private void ApplyStartState(TileState state)
    {
        if (state != TileState.Default)
        {
            ForceSolveAll();
            Game.levelStats.tilesFilledOnStart++;
        }
        Show(!Game.IsTutorial);
    }

    /// <summary>Replaces the cell's tile and state when a non-stop board has moved its cells.</summary>
    public void InjectPreloadedTile(TileState state, Tile tile, TileType type, bool shouldBeFilled)
    {
        ShouldBeFilled = shouldBeFilled;
        State = state;
        IsAutoSolved = false;
        SetCurrentTile(tile, type);
    }
}
