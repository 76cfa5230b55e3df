/*
 * Registers the jigsaw's rows on the debug pages; the actions run later, when a tester uses a row.
 * Most go through the event controller or the player's currencies, as the game's own code does.
 * Rows that write to the player data directly have to save it themselves, for which ChangeData
 * exists.
 */
namespace Zimoweave;

/// <summary>Gives testers packs, pieces and complete segments of the jigsaw.</summary>
public sealed class JigsawDebugRows : DebugRows
{
    private const string Reason = "debug";

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();
    private static JigsawPlayerData Data => Jigsaw.PlayerData;
    /// <summary>
    /// Without event data this is empty, and so is MissingPieces.
    /// </summary>
    private static IEnumerable<int> AllPieces => Enumerable.Range(0, Jigsaw.EventData?.numberOfPieces ?? 0);
    private static IEnumerable<int> MissingPieces => AllPieces.Where(piece => !Data.HasPiece(piece));
    /// <summary>The missing pieces of the first segment that isn't complete.</summary>
    private static int[] NextSegment => Jigsaw.segments
        .Select(segment => segment.Except(Data.placedPieces).ToArray())
        .FirstOrDefault(missing => missing.Length > 0) ?? [];

    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Button(60, "Enable Jigsaw", TestRuns.Start<Jigsaw>);
        var page = pages.Dev;
        AddPack(16, "ADD common pack", Consumable.jigsaw_pack_common);
        AddPack(17, "ADD rare pack", Consumable.jigsaw_pack_rare);
        AddPack(18, "ADD epic pack", Consumable.jigsaw_pack_epic);
        page.Button(19, "Open PUZZLE PACK", () => Open(PopupType.JigsawPackOpener));
        // Draws with repetition from all pieces, so the same piece can come twice, or be one that
        // the player already has.
        page.Number(20, "ADD PUZZLE", count => Jigsaw.AddPuzzlePieces(
            [.. Enumerable.Range(0, count).Select(_ => App.Current.Random.Next(AllPieces.Count()))], Reason));
        page.Number(21, "ADD NEW PUZZLE", count => Jigsaw.AddPuzzlePieces(
            MissingPieces.ToList().ShuffleList(count), Reason));
        page.Number(22, "ADD PUZZLE DUPLICATES", count => ChangeData(() => Data.duplicates += count));
        // The query is lazy and reads the player data, so it's copied to a fixed list before the
        // controller gets it.
        page.Button(23, "Add All Puzzle Pieces", () => Jigsaw.AddPuzzlePieces([.. MissingPieces], Reason));
        // NextSegment goes by placed pieces, not by owned ones. It can contain pieces that still
        // wait to be placed, and stays the same until some are placed.
        page.Button(24, "Add Pieces For Next Segment", () => Jigsaw.AddPuzzlePieces(NextSegment, Reason));
        // Places the missing pieces directly, without handing them to AddPuzzlePieces first.
        page.Button(25, "Solve Next Segment", () => Jigsaw.PlacePieces(NextSegment));
        // Without purchase times there is no pause, and the default date lies before today, so
        // packs for coins and for videos are available again. The count of bought bundles stays.
        page.Button(26, "Clear Barter Data", () => ChangeData(() =>
        {
            Data.bartnerPacksPurchaseTime.Clear();
            Data.barterAdWatchDate = default;
            Data.barterAdWatchesToday = 0;
        }));
        page.Button(27, "Clear Puzzle Data", () =>
        {
            // Replaces the progress with a fresh record that keeps just the values belonging to
            // the run, such as its version and seed. Everything else returns to its default. It's
            // saved before the scene changes.
            new JigsawPlayerData
            {
                version = Data.version, ended = Data.ended, EndTime = Data.EndTime,
                seedForRandomization = Data.seedForRandomization,
            }.Save();
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.SplashScreen);
        });
        page.Button(28, "Place Puzzle Pieces", () => Jigsaw.PlacePieces(Data.piecesForPlacement));
        page.Button(29, "Reset Jigsaw Popup Cooldown", () => PopupQueue.Instance.ClearCooldown("jigsaw_puzzle"));
        page.Number(30, "ADD JOKER",
            count => Player.Currencies.Increase(Consumable.jigsaw_joker, count, "debug_tool", "debug_tool"));
        page.Button(46, "Open Jigsaw Start popup", () =>
        {
            // The check comes first so that the tester reads what to do, instead of getting a
            // popup without data.
            if (Jigsaw.EventData == null)
                throw new DebugRowException("No active Jigsaw event - use 'Enable Jigsaw' first");
            Open(PopupType.JigsawStart);
        });

        void AddPack(int place, string label, Consumable pack) => page.Number(place, label,
            count => Player.Currencies.Increase(pack, count, $"jigsaw_pack_{pack}", Reason), ignores: IsNotNumber);
    }

    /// <summary>
    /// For changes to fields of Data that don't pass through the controller: without the save, they
    /// would exist in memory only.
    /// </summary>
    private static void ChangeData(Action change)
    {
        change();
        Data.Save();
    }
}
