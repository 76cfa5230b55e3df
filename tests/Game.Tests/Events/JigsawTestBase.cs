using Newtonsoft.Json.Linq;

/// <summary>The base of tests of the jigsaw event: begins a run, opens its screens and places pieces.</summary>
public abstract class JigsawTestBase : EventTestBase
{
    protected static JigsawEventController Jigsaw => Event<JigsawEventController>();
    protected static JigsawPlayerData Data => Jigsaw.PlayerData;
    protected static int Packs => Wallet.Get(Consumable.jigsaw_pack_common);

    /// <summary>Begins a run that ends in so many hours.</summary>
    /// <param name="change">Changes the configuration of the run.</param>
    protected void Begin(int version = 1, double hours = 300, Action<JObject>? change = null)
    {
        Player.SetLevelAndChapter(70, false);
        Player.Settings.onboardingCompleted = true;
        var config = Config(version, hours, CalendarConfig(EventName.Jigsaw));
        change?.Invoke(config);
        Announce(EventName.Jigsaw, config);
    }

    /// <summary>
    /// Changes the configuration to a tiny puzzle: four pieces in two segments, and in each pack two pieces that the
    /// player doesn't have.
    /// </summary>
    protected static void MakeSmall(JObject config)
    {
        config["numberOfPieces"] = 4;
        config["numberOfBuckets"] = 2;
        config["activeBuckets"] = 2;
        config["boardMilestoneRewards"] = JArray.Parse(
            """[[{ "type": 10, "amount": 50 }], [{ "type": 10, "amount": 7 }]]""");
        config["packs"] = JObject.Parse("""{ "jigsaw_pack_common": { "newPieces": 2 } }""");
    }

    /// <summary>
    /// Sets which pieces lie on the board, and which wait in the tray. The usual picture has 64 pieces in 8 segments;
    /// pieces 0 to 31 are its lower half, segments 0 to 3.
    /// </summary>
    protected static void SetPieces(int[] placed, int[] waiting)
    {
        Data.placedPieces = [.. placed];
        Data.piecesForPlacement = [.. waiting];
        Data.freePack = false;
        Data.InfoPopupSeen = true;
        Data.Save();
    }

    protected T Open<T>(PopupType type) where T : PopupBase
    {
        PopupManager.Instance.ShowPopupNow(type);
        Host.Run(1);
        return (T)PopupManager.Instance.RetrievePopupBaseByType(type)!;
    }

    protected void WaitFor(PopupType type) => Assert.True(
        Host.RunUntil(() => PopupManager.TransitionsInProgress == 0
            && PopupManager.Instance.GetCurrentPopupType() == type),
        $"{PopupManager.Instance.GetCurrentPopupType()}, not {type}");

    protected bool WaitUntil(Func<bool> condition) => Host.RunUntil(condition, 40);

    protected void Press(string button)
    {
        Button? FindButton() =>
            App.Root.All<Button>()
                .FirstOrDefault(candidate => candidate is { IsVisible: true } && candidate.Name == button);
        Assert.True(Host.RunUntil(() => FindButton() != null), button);
        Host.Run(.5f);
        Host.Tap(FindButton()!);
    }

    /// <summary>Drags a piece from the tray to a place on the table, and waits until it has landed.</summary>
    protected void Drag(JigsawPiece piece, Vector2 to)
    {
        Drop(piece, to);
        Host.Run(1);
    }

    /// <summary>
    /// Pulls a piece out of the tray, and drops it on the table. A finger carries the piece above itself, so it has to
    /// aim lower.
    /// </summary>
    protected void Drop(Draggable piece, Vector2 to)
    {
        var from = piece.Center;
        if (!App.Input.HasMouse) to += new Vector2(0, piece.HeightAboveFinger);
        Host.Drag(from, from - new Vector2(0, 60), to, to);
    }

    protected static JigsawPiece Piece(PopupBase table, int index) =>
        table.All<JigsawPiece>().Single(piece => piece.Index == index);

    protected void OpenPack()
    {
        WaitFor(PopupType.JigsawPackOpener);
        for (int i = 0; i < 2; i++)
        {
            Host.Run(2);
            Host.Click(App.Root.ActualSize / 2);
        }
        WaitFor(PopupType.JigsawPuzzle);
        Host.Run(1);
    }

    /// <summary>Places all pieces that are in the tray, and opens the prizes that come for them.</summary>
    protected void PlaceAllPieces(PopupBase table)
    {
        while (Data.piecesForPlacement is [var piece, ..])
        {
            int paid = Data.claimedBoardRewards.Count;
            Drag(Piece(table, piece), table.Find<PuzzleBoard>()!.GetCorrectPosition(piece));
            Assert.DoesNotContain(piece, Data.piecesForPlacement);
            OpenBoxes(paid);
        }
    }

    /// <summary>
    /// Opens the prizes of all segments that were paid since then, and the one of the whole picture if that is
    /// complete.
    /// </summary>
    protected void OpenBoxes(int paidBefore)
    {
        int boxes = Data.claimedBoardRewards.Count - paidBefore + (Jigsaw.IsBoardCompleted ? 1 : 0);
        for (int i = 0; i < boxes; i++)
        {
            Assert.True(WaitUntil(() => PopupManager.Instance.GetCurrentPopupType() == PopupType.Reward));
            Press("continue");
            Assert.True(WaitUntil(() => PopupManager.Instance.GetCurrentPopupType() != PopupType.Reward));
            Host.Run(.5f);
        }
    }
}
