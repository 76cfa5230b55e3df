namespace Zimoweave;

/// <summary>Soap over a cell. It is washed off when a plain cell beside it is solved.</summary>
public sealed class TileSoap : Tile
{
    private bool isWashedOff;

    public override bool IsCorrect(InputMode inputMode) => true;
    public override bool Interact(InputMode inputMode, bool isCorrect) => false;

    public override void Init(TileStack tileStack)
    {
        base.Init(tileStack);
        Listen(TileStack.OnTileSolved, CheckSolve);
    }

    private void CheckSolve(Vector2Int cell)
    {
        if (!tileStack.IsSolved()) Solve(IsNextTo(cell) && Board[cell].IsInteractableType());
    }

    public override void Solve(bool isCorrect)
    {
        if (isWashedOff) return;  // two neighbours may be solved at once
        if (isCorrect) Deactivate();
        else Changed.Raise();  // redraws the edges, because soap beside it may have gone
    }

    private void Deactivate()
    {
        isWashedOff = true;
        Game.levelStats.soapTilesSolved++;
        SoapBubbleSpawner.PopSoapBubbles.Raise(TileManager.GetMiddle(tileStack.TileIndex));
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
        Board.unsolvedSoaptiles--;
        tileStack.CurrentTileSolved(false);
        TileManager.moveEnded.Raise();
    }

    public override void AddToSnapshot(BaseSnapshot snapshot) =>
        (snapshot as RegularSnapshot)?.soapTiles.Add(tileStack.GetMatrixIndex());
}
