namespace Zimoweave.Gallery;

/// <summary>The jigsaw as the player meets it.</summary>
public sealed class JigsawRun : Page
{
    private static readonly DateTime wednesday = new(2026, 2, 18, 12, 0, 0, DateTimeKind.Utc);

    private static JigsawEventController Run => EventsManager.Get<JigsawEventController>();

    public JigsawRun()
    {
        Table("puzzle begun", 12, 5);
        Table("puzzle full tray", 20, 40);
        Table("puzzle done", 64, 0);
        Table("puzzle leaving", 20, 7, host => host.Tap(host.App.Root.Find<RoundButton>("close")!));
        Told("puzzle begins", PopupType.JigsawStart);
        Told("puzzle explained", PopupType.JigsawEventInfo, 3.4f);
        Told("puzzle stall", PopupType.JigsawBarterCorner);
        Packs("puzzle pack", 0, (Consumable.jigsaw_pack_rare, 1));
        Packs("puzzle pack opened", 1, (Consumable.jigsaw_pack_epic, 1));
        Packs("puzzle packs", 0, (Consumable.jigsaw_pack_common, 4), (Consumable.jigsaw_pack_epic, 4));
    }

    private void Told(string name, PopupType popup, float after = 2) => Play(name, host =>
    {
        Begin(host, 24, 3);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        Open(host, popup, after);
    });

    /// <summary>Over the table, after so many taps.</summary>
    private void Packs(string name, int taps, params (Consumable Kind, int Count)[] packs) => Play(name, host =>
    {
        Begin(host, 24, 3);
        foreach (var (kind, count) in packs) Player.Currencies.Increase(kind, count, "", "");
        Open(host, PopupType.JigsawPuzzle, 2.5f);
        var screen = host.App.Root.Extent;
        for (int i = 0; i < taps; i++)
        {
            host.Drag(screen / 2);
            host.Run(2.5f);
        }
    });

    private void Table(string name, int placed, int waiting, Action<HeadlessHost>? then = null, float after = 1) =>
        Play(name, host =>
    {
        Begin(host, placed, waiting);
        Open(host, PopupType.JigsawPuzzle, 2);
        if (then == null) return;
        then(host);
        host.Run(after);
    });

    private static void Begin(HeadlessHost host, int placed, int waiting)
    {
        Events.At(host, wednesday, 60);
        var data = Run.PlayerData;
        int[] order = [.. Enumerable.Range(0, 64).OrderBy(piece => piece * 37 % 64)];
        data.placedPieces = [.. order.Take(placed)];
        data.piecesForPlacement = [.. order.Skip(placed).Take(waiting)];
        data.InfoPopupSeen = true;
        data.freePack = false;
        data.duplicates = 7;
        if (placed == 64) data.claimedBoardRewards = [.. Enumerable.Range(0, 8)];
    }
}
