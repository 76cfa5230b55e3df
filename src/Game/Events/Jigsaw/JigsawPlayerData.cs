using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The player's pieces. Each piece is either on the board (placedPieces) or in the tray (piecesForPlacement), never
/// both.
/// </summary>
[Stored("Jigsaw")]
public sealed class JigsawPlayerData : PlayerEventData
{
    /// <summary>Not used any more, but kept for older versions of the game.</summary>
    public int progress;
    public List<int> placedPieces = [], piecesForPlacement = [];
    /// <summary>
    /// The number of pieces that were drawn though the player had them, and that haven't been exchanged yet.
    /// </summary>
    public int duplicates;
    /// <summary>When the run ends, in UTC.</summary>
    public DateTime EndTime;
    public bool InfoPopupSeen;
    /// <summary>True until the player has opened a pack in this run: the first pack is free.</summary>
    public bool freePack = true;
    /// <summary>
    /// A number from 0 to 999 that decides how the pieces are cut, in which order they come, and which are golden.
    /// </summary>
    public int seedForRandomization;
    /// <summary>
    /// The segments that have paid. If all of them have, the whole picture has been paid, too.
    /// </summary>
    public List<int> claimedBoardRewards = [];

    // ---- the barter corner, by the server's clock
    /// <summary>When each kind of pack was last bought.</summary>
    [JsonProperty(ItemConverterType = typeof(PastTimeConverter))]
    public Dictionary<Consumable, DateTime> bartnerPacksPurchaseTime = [];
    /// <summary>The day of the last visit, in UTC.</summary>
    public DateTime BarterCornerVisitedDate;
    /// <summary>The day to which barterAdWatchesToday belongs.</summary>
    [JsonConverter(typeof(PastTimeConverter))] public DateTime barterAdWatchDate;
    /// <summary>The number of videos watched on that day, and of bundles bought in this run.</summary>
    public int barterAdWatchesToday, barterBundlePurchases;

    internal override long RunProgress => placedPieces.Count + piecesForPlacement.Count;
    internal override string Revision => $"{base.Revision} {duplicates}";

    /// <summary>
    /// Adds the other device's pieces to the tray, because the packs that held them are spent. Segments that they
    /// complete pay when the pieces are placed.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (JigsawPlayerData)other;
        if (theirs.seedForRandomization != seedForRandomization) return;
        int[] gained = [.. theirs.placedPieces.Concat(theirs.piecesForPlacement).Where(piece => !HasPiece(piece))];
        piecesForPlacement.AddRange(gained);
        // The whole picture is paid together with the last segment. If neither device has got that far, one segment has
        // to stay unpaid, so that this payment still comes.
        int segmentCount = EventsManager.Get<JigsawEventController>().segments.Count;
        bool isPicturePaid = claimedBoardRewards.Count >= segmentCount
            || theirs.claimedBoardRewards.Count >= segmentCount;
        var claimed = claimedBoardRewards.Union(theirs.claimedBoardRewards);
        claimedBoardRewards = [.. isPicturePaid ? claimed : claimed.Take(segmentCount - 1)];
    }

    public bool HasPiece(int piece) => placedPieces.Contains(piece) || piecesForPlacement.Contains(piece);
}
