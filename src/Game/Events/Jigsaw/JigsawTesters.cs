/*
 * Fills the developer page with rows that change the wallet, the tray or the board of the jigsaw.
 * Pieces go through the controller's own methods, so duplicates are counted and complete segments
 * pay as in play. Changes made directly to the player's data are saved here.
 */
namespace Zimoweave;

/// <summary>Packs, pieces and finished parts for whoever tries the jigsaw out.</summary>
public sealed class JigsawTesters : TestersRows
{
    private const string Reason = "debug";

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();
    private static JigsawPlayerData Data => Jigsaw.PlayerData;
    private static IEnumerable<int> All => Enumerable.Range(0, Jigsaw.EventData?.numberOfPieces ?? 0);
    /// <summary>
    /// Pieces in the tray count as left, since only the board is checked. If a segment of 0 to 3
    /// has 0 placed and 1 in the tray, this gives 1, 2, 3, and adding them counts 1 as a duplicate.
    /// </summary>
    private static int[] NextSegment => Jigsaw.segments
        .Select(part => part.Except(Data.placedPieces).ToArray()).FirstOrDefault(left => left.Length > 0) ?? [];

    public override void Fill(TestersPages pages)
    {
        var page = pages.Dev;
        page.Number(70, "ADD common pack", count => Add(Consumable.jigsaw_pack_common, count));
        page.Number(71, "ADD rare pack", count => Add(Consumable.jigsaw_pack_rare, count));
        page.Number(72, "ADD epic pack", count => Add(Consumable.jigsaw_pack_epic, count));
        page.Number(73, "ADD JOKER", count => Add(Consumable.jigsaw_joker, count));
        page.Number(74, "ADD PUZZLE", count => Jigsaw.AddPuzzlePieces(
            [.. Enumerable.Range(0, count).Select(_ => App.Current.Random.Next(All.Count()))], Reason));
        page.Number(75, "ADD NEW PUZZLE", count => Jigsaw.AddPuzzlePieces(
            [.. All.Where(piece => !Data.Has(piece)).ToList().ShuffleList(count)], Reason));
        page.Number(76, "ADD PUZZLE DUPLICATES", count => Set(() => Data.duplicates += count));
        page.Button(77, "Add All Puzzle Pieces", () => Jigsaw.AddPuzzlePieces([.. All.Where(p => !Data.Has(p))], Reason));
        page.Button(78, "Add Pieces For Next Segment", () => Jigsaw.AddPuzzlePieces(NextSegment, Reason));
        // The pieces needn't be in the tray: removing an absent one changes nothing.
        page.Button(79, "Solve Next Segment", () => Jigsaw.PlacePieces(NextSegment));
        // PlacePieces copies this list before its loop, which removes pieces from the same list.
        page.Button(80, "Place Puzzle Pieces", () => Jigsaw.PlacePieces(Data.piecesForPlacement));
        page.Button(81, "Clear Barter Data", () => Set(() =>
        {
            // The count of bundles bought in this run stays.
            Data.bartnerPacksPurchaseTime.Clear();
            (Data.barterAdWatchDate, Data.barterAdWatchesToday) = (default, 0);
        }));
        // What isn't copied starts afresh, so segments can pay again, while the kept seed leaves
        // the golden pieces unchanged.
        page.Button(82, "Clear Puzzle Data", () => new JigsawPlayerData
        {
            version = Data.version, ended = Data.ended, EndTime = Data.EndTime,
            seedForRandomization = Data.seedForRandomization,
        }.Save());
        page.Button(83, "Reset Jigsaw Popup Cooldown", () => PopupQueue.Instance.ClearCooldown("jigsaw_puzzle"));
        page.Button(84, "Open Jigsaw Start popup", () => PopupManager.Instance.ShowPopupNow(PopupType.JigsawStart));
    }

    private static void Add(Consumable what, int count) => Player.Currencies.Increase(what, count, Reason, "debug_tool");

    private static void Set(Action change)
    {
        change();
        Data.Save();
    }
}
