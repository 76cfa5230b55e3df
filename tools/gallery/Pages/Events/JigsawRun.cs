namespace Zimoweave.Gallery;

/// <summary>The jigsaw event as players see it.</summary>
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
        Table("puzzle piece in the hand", 20, 9, host => HoldOver(host, new(.4f, .3f)), .15f);
        Table("puzzle place glows", 20, 9, host => HoldOver(host, new(.1f, .4f)), 7);
        Table("puzzle joker", 20, 3, host =>
        {
            int free = EventsManager.Get<JigsawEventController>().GetPossibleJokerPlacements().Order().ElementAt(20);
            Drop<PuzzleBoardPieceJoker>(host, free);
        });
        Table("puzzle part shines", 63, 1, PutLast, .75f);
        foreach (float seconds in new[] { 1f, 3f })
            Table($"puzzle wakes {seconds:0.0}", 63, 1, host =>
            {
                PutLast(host);
                host.Run(2.2f);
                while (PopupManager.Instance.GetCurrentPopupType() != PopupType.Reward) host.Step();
                host.Run(3);
                host.Tap(host.App.Root.All<BigButton>()
                    .Last(button => button is { IsVisible: true, Name: "continue" }));
                for (int i = 0; i < 900 && !host.App.Root.All<JigsawBeam>().Any(); i++)
                {
                    Thread.Sleep(4);                         // another thread paints the picture, in real time
                    host.Step();
                }
            }, seconds);
        foreach (string look in new[] { "Harbour", "Greenhouse", "Kitchen", "Reef", "SnowFair" })
            Show($"puzzle look {look}", () => new LookPreview(look, look + "/v1", "panda"));
        PlayPopup("puzzle begins", PopupType.JigsawStart);
        PlayPopup("puzzle explained", PopupType.JigsawEventInfo, 3.4f);
        PlayPopup("puzzle stall", PopupType.JigsawBarterCorner);
        Packs("puzzle pack", 0, (Consumable.jigsaw_pack_rare, 1));
        Packs("puzzle first pack", 0, true, (Consumable.jigsaw_pack_common, 1));
        Packs("puzzle pack opened", 1, (Consumable.jigsaw_pack_epic, 1));
        Packs("puzzle packs", 0, (Consumable.jigsaw_pack_common, 4), (Consumable.jigsaw_pack_epic, 4));
        Packs("puzzle packs at once", -1, (Consumable.jigsaw_pack_common, 4), (Consumable.jigsaw_pack_epic, 4));
    }

    private static void PutLast(HeadlessHost host)
    {
        Drop<PuzzleBoardPiece>(host, host.App.Root.Find<PuzzleBoardPiece>()!.Index);
    }

    private static void Drop<T>(HeadlessHost host, int place) where T : BaseBoardPiece
    {
        var thing = host.App.Root.Find<T>()!.Draggable;
        var to = host.App.Root.Find<PuzzleBoard>()!.GetCorrectPosition(place);
        Hold<T>(host, to - thing.Center + new System.Numerics.Vector2(0, thing.High));
        host.App.Input.Send(Phase.Release, host.App.Input.Pointer);
    }

    /// <param name="part">The point to hold the piece over, from (0, 0) in the upper left corner of the board to (1,
    /// 1).</param>
    private static void HoldOver(HeadlessHost host, System.Numerics.Vector2 part)
    {
        var board = host.App.Root.Find<PuzzleBoard>()!;
        var from = host.App.Root.Find<PuzzleBoardPiece>()!.Draggable.Center;
        Hold<PuzzleBoardPiece>(host, board.ToScreen(board.ActualSize * part) - from);
    }

    private static void Hold<T>(HeadlessHost host, System.Numerics.Vector2 way) where T : BaseBoardPiece
    {
        var from = host.App.Root.Find<T>()!.Draggable.Center;
        host.App.Input.Send(Phase.Press, from);
        host.Step();
        for (int i = 1; i <= 12; i++)
        {
            host.App.Input.Send(Phase.Drag, from + way * i / 12);
            host.Step();
        }
    }

    private void PlayPopup(string name, PopupType popup, float after = 2) => Play(name, host =>
    {
        Begin(host, 24, 3);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        host.Run(.5f);
        Open(host, popup, after);
    });

    /// <summary>Adds a picture of packs of pieces that are being opened, before the jigsaw itself appears.</summary>
    /// <param name="taps">How often the player has tapped so far; -1 opens all packs at once.</param>
    private void Packs(string name, int taps, params (Consumable Kind, int Count)[] packs) =>
        Packs(name, taps, false, packs);

    private void Packs(string name, int taps, bool isFirst, params (Consumable Kind, int Count)[] packs) =>
        Play(name, host =>
    {
        Begin(host, 24, 3);
        Run.PlayerData.freePack = isFirst;
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        foreach (var (kind, count) in packs) Player.Currencies.Increase(kind, count, "", "");
        Open(host, PopupType.JigsawPuzzle, 2.5f);
        var screen = host.App.Root.ActualSize;
        if (taps < 0)
        {
            host.Tap(host.App.Root.Find<BigButton>("all")!);
            host.Run(4);
        }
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
        Player.Settings.installTimestamp = wednesday.AddDays(-60).Ticks;
        Events.At(host, wednesday, 60);
        Player.UpdateServerTime(wednesday);
        var data = Run.PlayerData;
        int[] order = [.. Enumerable.Range(0, 64).OrderBy(piece => piece * 37 % 64)];
        data.placedPieces = [.. order.Take(placed)];
        data.piecesForPlacement = [.. order.Skip(placed).Take(waiting)];
        data.InfoPopupSeen = true;
        data.freePack = false;
        data.duplicates = 7;
        if (waiting == 3) Player.Currencies.Increase(Consumable.jigsaw_joker, 1, "", "");
        if (placed == 64) data.claimedBoardRewards = [.. Enumerable.Range(0, 8)];
        if (placed == 63)
            data.claimedBoardRewards = [.. Enumerable.Range(0, 8).Where(part => Run.CountMissing(part) == 0)];
    }
}
