namespace Zimoweave;

/// <summary>One number of a clue strip: the length of a run of filled cells, in line order.</summary>
public sealed class PairText(List<Vector2Int> tileIndexes)
{
    public List<Vector2Int> TileIndexes => tileIndexes;
    /// <summary>True once the run is found. The number then stays grey.</summary>
    public bool isSolved { get; private set; }
    public int GetNumber() => tileIndexes.Count;
    public void GreyOut() => isSolved = true;
}
