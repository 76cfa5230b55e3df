/*
 * Shows the jigsaw event from its packs to the finished picture, with the pieces moved by
 * simulated touches. The scenes start with Begin, apart from the look previews, and it writes a
 * repeatable spread of placed and waiting pieces into the player's data. PlayTable, PlayPopup and
 * PlayPacks then open a popup and let it run. Dragging goes through Hold; Drop adds the release,
 * while HoldOver leaves the piece in the hand.
 */
namespace Zimoweave.Gallery;

/// <summary>The jigsaw event as players see it.</summary>
public sealed class JigsawRun : Page
{
    private static readonly DateTime wednesday = new(2026, 2, 18, 12, 0, 0, DateTimeKind.Utc);

    private static JigsawEventController Event => EventsManager.Get<JigsawEventController>();

    public JigsawRun()
    {
        PlayTable("puzzle begun", 12, 5);
        PlayTable("puzzle full tray", 20, 40);
        PlayTable("puzzle done", 64, 0);
        PlayTable("puzzle leaving", 20, 7, host => host.Tap(host.App.Root.Find<RoundButton>("close")!));
        PlayTable("puzzle piece in the hand", 20, 9, host => HoldOver(host, new(.4f, .3f)), .15f);
        PlayTable("puzzle place glows", 20, 9, host => HoldOver(host, new(.1f, .4f)), 7);
        PlayTable("puzzle joker", 20, 3, host =>
        {
            // Sorting makes the choice repeatable. ElementAt takes the 21st free place and throws
            // if there are fewer. The tray count of 3 is what makes Begin hand out the joker.
            int freePlace = EventsManager.Get<JigsawEventController>().GetPossibleJokerPlacements().Order()
                .ElementAt(20);
            Drop<PuzzleBoardPieceJoker>(host, freePlace);
        });
        PlayTable("puzzle part shines", 63, 1, PlaceLastPiece, .75f);
        foreach (float seconds in new[] { 1f, 3f })
            PlayTable($"puzzle wakes {seconds:0.0}", 63, 1, host =>
            {
                PlaceLastPiece(host);
                // Lets the placed piece settle, then steps until the reward popup is in front;
                // that wait has no limit of its own.
                host.Run(2.2f);
                while (PopupManager.Instance.GetCurrentPopupType() != PopupType.Reward) host.Step();
                host.Run(3);
                // Several buttons can bear this name, so the last visible one is taken.
                host.Tap(host.App.Root.All<BigButton>()
                    .Last(button => button is { IsVisible: true, Name: "continue" }));
                // Ends when the first beam appears, or after 900 steps. The 1 or 3 seconds of the
                // scene are counted from there.
                for (int i = 0; i < 900 && !host.App.Root.All<JigsawBeam>().Any(); i++)
                {
                    Thread.Sleep(4);  // another thread paints the picture, in real time
                    host.Step();
                }
            }, seconds);
        foreach (string look in new[] { "Harbour", "Greenhouse", "Kitchen", "Reef", "SnowFair" })
            Show($"puzzle look {look}", () => new LookPreview(look, look + "/v1", "panda"));
        PlayPopup("puzzle begins", PopupType.JigsawStart);
        PlayPopup("puzzle explained", PopupType.JigsawEventInfo, 3.4f);
        PlayPopup("puzzle stall", PopupType.JigsawBarterCorner);
        PlayPacks("puzzle pack", 0, (Consumable.jigsaw_pack_rare, 1));
        // The extra true selects the overload that marks the pack as the free first one.
        PlayPacks("puzzle first pack", 0, true, (Consumable.jigsaw_pack_common, 1));
        PlayPacks("puzzle pack opened", 1, (Consumable.jigsaw_pack_epic, 1));
        PlayPacks("puzzle packs", 0, (Consumable.jigsaw_pack_common, 4), (Consumable.jigsaw_pack_epic, 4));
        PlayPacks("puzzle packs at once", -1, (Consumable.jigsaw_pack_common, 4), (Consumable.jigsaw_pack_epic, 4));
    }

    private static void PlaceLastPiece(HeadlessHost host)
    {
        // The piece is dropped on the place with its own index, which is where it belongs. With 63
        // of 64 placed, it completes the board.
        Drop<PuzzleBoardPiece>(host, host.App.Root.Find<PuzzleBoardPiece>()!.Index);
    }

    private static void Drop<T>(HeadlessHost host, int place) where T : BaseBoardPiece
    {
        var piece = host.App.Root.Find<T>()!.Draggable;
        var target = host.App.Root.Find<PuzzleBoard>()!.GetCorrectPosition(place);
        // The piece floats above the finger, so the finger has to end lower than the target by
        // that height for the piece itself to arrive there.
        Hold<T>(host, target - piece.Center + new System.Numerics.Vector2(0, piece.HeightAboveFinger));
        host.App.Input.Send(TouchPhase.Release, host.App.Input.Pointer);
    }

    /// <param name="fraction">The point to hold the piece over, from (0, 0) in the upper left corner of the board to
    /// (1, 1) in the lower right one.</param>
    private static void HoldOver(HeadlessHost host, System.Numerics.Vector2 fraction)
    {
        var board = host.App.Root.Find<PuzzleBoard>()!;
        var from = host.App.Root.Find<PuzzleBoardPiece>()!.Draggable.Center;
        // Measures the way for the finger, without the height that Drop adds, and sends no
        // release.
        Hold<PuzzleBoardPiece>(host, board.ToScreen(board.ActualSize * fraction) - from);
    }

    private static void Hold<T>(HeadlessHost host, System.Numerics.Vector2 distance) where T : BaseBoardPiece
    {
        var from = host.App.Root.Find<T>()!.Draggable.Center;
        host.App.Input.Send(TouchPhase.Press, from);
        host.Step();
        // Moves in 12 equal drags with a step after each, so the game sees a movement and not a
        // jump. A distance of 240 goes by 20 at a time, and the last drag ends exactly on the
        // goal.
        for (int i = 1; i <= 12; i++)
        {
            host.App.Input.Send(TouchPhase.Drag, from + distance * i / 12);
            host.Step();
        }
    }

    private void PlayPopup(string name, PopupType popup, float seconds = 2) => Play(name, host =>
    {
        Begin(host, 24, 3);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        host.Run(.5f);
        Open(host, popup, seconds);
    });

    /// <summary>Adds a picture of packs of pieces that are being opened, before the jigsaw itself appears.</summary>
    /// <param name="taps">How often the player has tapped so far; -1 opens all packs at once.</param>
    private void PlayPacks(string name, int taps, params (Consumable Kind, int Count)[] packs) =>
        PlayPacks(name, taps, false, packs);

    private void PlayPacks(string name, int taps, bool isFirst, params (Consumable Kind, int Count)[] packs) =>
        Play(name, host =>
    {
        Begin(host, 24, 3);
        // Overrides the false that Begin has just stored, so it must come after it.
        Event.PlayerData.freePack = isFirst;
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        foreach (var (kind, count) in packs) Player.Currencies.Increase(kind, count, "", "");
        Open(host, PopupType.JigsawPuzzle, 2.5f);
        var screen = host.App.Root.ActualSize;
        // For -1 the button opens the packs together, and the loop below then runs zero times.
        if (taps < 0)
        {
            host.Tap(host.App.Root.Find<BigButton>("all")!);
            host.Run(4);
        }
        for (int i = 0; i < taps; i++)
        {
            host.Click(screen / 2);
            host.Run(2.5f);
        }
    });

    private void PlayTable(string name, int placedCount, int trayCount, Action<HeadlessHost>? nextSteps = null,
        float seconds = 1) =>
        Play(name, host =>
    {
        Begin(host, placedCount, trayCount);
        Open(host, PopupType.JigsawPuzzle, 2);
        // Without next steps the scene ends after the 2 s of opening, and the seconds argument has
        // no effect.
        if (nextSteps == null) return;
        nextSteps(host);
        host.Run(seconds);
    });

    private static void Begin(HeadlessHost host, int placedCount, int trayCount)
    {
        Player.Settings.installTimestamp = wednesday.AddDays(-60).Ticks;
        Events.BeginAt(host, wednesday, 60);
        Player.UpdateServerTime(wednesday);
        var data = Event.PlayerData;
        // Mixes the 64 pieces in a fixed way. Since 37 is odd, the products modulo 64 are all
        // different, so the order has no ties: it begins 0, 45, 26, 7 and ends with 19.
        int[] order = [.. Enumerable.Range(0, 64).OrderBy(piece => piece * 37 % 64)];
        data.placedPieces = [.. order.Take(placedCount)];
        // Skips the placed pieces, so none is both on the board and in the tray. With 20 and 40,
        // four pieces are in neither.
        data.piecesForPlacement = [.. order.Skip(placedCount).Take(trayCount)];
        data.InfoPopupSeen = true;
        data.freePack = false;
        data.duplicates = 7;
        if (trayCount == 3) Player.Currencies.Increase(Consumable.jigsaw_joker, 1, "", "");
        if (placedCount == 64) data.claimedBoardRewards = [.. Enumerable.Range(0, 8)];
        // Counts only parts with nothing missing as claimed. The part that lacks piece 19 stays
        // unclaimed, so placing that piece can still earn its reward.
        if (placedCount == 63)
            data.claimedBoardRewards = [.. Enumerable.Range(0, 8).Where(part => Event.CountMissing(part) == 0)];
    }
}
