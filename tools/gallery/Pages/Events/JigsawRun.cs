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
    }

    private void Table(string name, int placed, int waiting) => Play(name, host =>
    {
        Begin(host, placed, waiting);
        Open(host, PopupType.JigsawPuzzle, 2);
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
    }
}
