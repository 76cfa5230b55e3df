namespace Zimoweave;

/// <summary>The covers that hide the numbers of a clue strip.</summary>
public sealed partial class PairHolder
{
    private readonly List<PairsCover> covers = [];

    public IReadOnlyList<PairsCover> Covers => covers;
    /// <summary>Raised when a cover is added (true) or removed (false).</summary>
    public readonly Signal<PairsCover, bool> CoverChanged = new();

    /// <summary>
    /// Covers the numbers if there is a hedge on the line. If they are covered already, updates the cover.
    /// </summary>
    public void ActivateHedgeCover()
    {
        if (covers.OfType<HedgePairsCover>().FirstOrDefault() is { } cover) cover.Changed.Raise();
        else if (HaveHedgeTile()) AddCover(new HedgePairsCover(board, this));
    }

    /// <summary>
    /// Covers the numbers if there is ice on the line. If they are covered already, updates the cover.
    /// </summary>
    public void ActivateFrostCover()
    {
        if (covers.OfType<FrostPairsCover>().FirstOrDefault() is { } cover) cover.Changed.Raise();
        else if (HaveFrostTile()) AddCover(new FrostPairsCover(board, this));
    }

    private void AddCover(PairsCover cover)
    {
        covers.Add(cover);
        CoverChanged.Raise(cover, true);
    }

    internal void RemoveCover(PairsCover cover)
    {
        covers.Remove(cover);
        CoverChanged.Raise(cover, false);
        cover.End();
    }

    internal void RemoveCovers()
    {
        foreach (var cover in covers) cover.End();
        covers.Clear();
    }
}
