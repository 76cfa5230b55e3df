using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Which pieces the player has, and where they are. A piece is waiting or placed, never both.</summary>
[Stored("Jigsaw")]
public sealed class JigsawPlayerData : PlayerEventData
{
    /// <summary>Kept for older versions; nothing counts it.</summary>
    public int progress;
    public List<int> placedPieces = [], piecesForPlacement = [];
    /// <summary>Drawn although the player had them, and not yet exchanged.</summary>
    public int duplicates;
    /// <summary>UTC.</summary>
    public DateTime EndTime;
    public bool InfoPopupSeen;
    /// <summary>A first pack is a gift, until one has been opened.</summary>
    public bool freePack = true;
    /// <summary>From 0 to 999: by it the pieces are cut, put in order, and some of them golden.</summary>
    public int seedForRandomization;
    /// <summary>The parts of the picture that have paid. With the last one the whole picture has, too.</summary>
    public List<int> claimedBoardRewards = [];

    // ---- the corner where packs are traded: by the server's clock
    [JsonProperty(ItemConverterType = typeof(NotAhead))]
    public Dictionary<Consumable, DateTime> bartnerPacksPurchaseTime = [];
    /// <summary>UTC.</summary>
    public DateTime BarterCornerVisitedDate;
    /// <summary>The day to which the count belongs.</summary>
    [JsonConverter(typeof(NotAhead))] public DateTime barterAdWatchDate;
    public int barterAdWatchesToday, barterBundlePurchases;

    internal override long Reached => placedPieces.Count + piecesForPlacement.Count;
    internal override string Stand => $"{base.Stand} {duplicates}";

    /// <summary>Packs that were opened here are spent: what was in them lies in the tray, and pays from there.</summary>
    internal override void Unite(SaveData other)
    {
        var theirs = (JigsawPlayerData)other;
        if (theirs.seedForRandomization != seedForRandomization) return;
        piecesForPlacement.AddRange(theirs.placedPieces.Concat(theirs.piecesForPlacement).Where(piece => !Has(piece))
            .ToArray());
        // The whole picture pays with the last part: where neither has got that far, one is still to come.
        var (mine, their, all) = (claimedBoardRewards, theirs.claimedBoardRewards,
            claimedBoardRewards.Union(theirs.claimedBoardRewards));
        int parts = EventsManager.Get<JigsawEventController>().segments.Count;
        claimedBoardRewards = [.. Math.Max(mine.Count, their.Count) < parts ? all.Take(parts - 1) : all];
    }

    public bool Has(int piece) => placedPieces.Contains(piece) || piecesForPlacement.Contains(piece);
}
