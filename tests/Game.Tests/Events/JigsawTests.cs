using System.Numerics;
using Newtonsoft.Json.Linq;

/// <summary>The jigsaw as the player's finger meets it, and what must hold whenever the game is killed.</summary>
public sealed class JigsawTests : EventTest
{
    private const int Pack = (int)Consumable.jigsaw_pack_common;

    private static JigsawEventController Jigsaw => Event<JigsawEventController>();
    private static JigsawPlayerData Data => Jigsaw.PlayerData;
    private static int Packs => Wallet.Get(Consumable.jigsaw_pack_common);

    private void Begin(int version = 1, double hours = 300, Action<JObject>? change = null)
    {
        Player.SetLevelAndChapter(70, false);
        Player.Settings.onboardingCompleted = true;
        var line = JArray.Parse(App.Assets.Text("world/calendar.json")!).First(one => (string?)one["kind"] == "Jigsaw");
        var config = Config(version, hours, line["config"]!);
        change?.Invoke(config);
        Announce(EventName.Jigsaw, config);
    }

    /// <summary>Four pieces in two parts; each pack holds two that the player doesn't have.</summary>
    private static void MakeSmall(JObject config)
    {
        (config["numberOfPieces"], config["numberOfBuckets"], config["activeBuckets"]) = (4, 2, 2);
        config["boardMilestoneRewards"] = JArray.Parse("""[[{ "type": 10, "amount": 50 }], [{ "type": 10, "amount": 7 }]]""");
        config["packs"] = JObject.Parse("""{ "jigsaw_pack_common": { "newPieces": 2 } }""");
    }

    private static void Has(int[] placed, int[] waiting)
    {
        (Data.placedPieces, Data.piecesForPlacement, Data.freePack, Data.InfoPopupSeen) =
            ([.. placed], [.. waiting], false, true);
        Data.Save();
    }

    private T Open<T>(PopupType type) where T : PopupBase
    {
        PopupManager.Instance.ShowPopupNow(type);
        Host.Run(1);
        return (T)PopupManager.Instance.RetrievePopupBaseByType(type)!;
    }

    private void WaitFor(PopupType type) => Assert.True(
        Host.RunUntil(() => PopupManager.Instance.GetCurrentPopupType() == type && PopupManager.TransitionsInProgress == 0),
        $"{PopupManager.Instance.GetCurrentPopupType()}, not {type}");

    /// <summary>Pictures are painted beside the game, in real time.</summary>
    private bool Comes(Func<bool> test) => Host.RunUntil(() =>
    {
        Thread.Sleep(1);
        return test();
    }, 40);

    private void Press(string button)
    {
        Button? Find() => App.Root.All<Button>().FirstOrDefault(one => one is { Shown: true } && one.Name == button);
        Assert.True(Host.RunUntil(() => Find() != null), button);
        Host.Run(.5f);
        Host.Tap(Find()!);
    }

    /// <summary>Out of the tray, and then over the table.</summary>
    private void Drag(JigsawPiece piece, Vector2 to)
    {
        var from = piece.Center;
        Host.Drag(from, from - new Vector2(0, 60), to + new Vector2(0, piece.High), to + new Vector2(0, piece.High));
        Host.Run(1);
    }

    private static JigsawPiece Piece(PopupBase table, int index) =>
        table.All<JigsawPiece>().Single(piece => piece.Index == index);

    [Fact]
    public void A_piece_is_pulled_out_of_the_tray_and_stays_only_where_it_belongs()
    {
        Begin();
        Has([], [9, 20, 21]);
        var table = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var board = table.Find<PuzzleBoard>()!;

        Drag(Piece(table, 20), board.GetCorrectPosition(43));
        Assert.Equal([9, 20, 21], Data.piecesForPlacement);

        Drag(Piece(table, 20), board.GetCorrectPosition(20) + new Vector2(40, -30));
        Assert.Equal([9, 21], Data.piecesForPlacement);
        Assert.Equal([20], Data.placedPieces);
        Assert.True(Piece(table, 20).IsPlaced);
    }

    [Fact]
    public void From_the_first_pack_to_the_living_picture()
    {
        Begin(change: MakeSmall);
        int coins = Coins;
        Jigsaw.Open();
        WaitFor(PopupType.JigsawEventInfo);
        Press("ok");
        OpenPack();
        var table = PopupManager.Instance.RetrievePopupBaseByType(PopupType.JigsawPuzzle)!;
        Assert.Equal((2, 0), (Data.piecesForPlacement.Count, Packs));
        Place(table);

        Wallet.Increase(Consumable.jigsaw_pack_common, 1, "", "");
        Press("barter");
        WaitFor(PopupType.JigsawBarterCorner);
        Press("close");
        OpenPack();
        Place(table);
        Assert.Equal((4, 357), (Data.placedPieces.Count, Coins - coins));         // two parts, and the whole picture
        Assert.Contains(Player.CosmeticsSave.cosmeticsSave, look => look.id == "ZuzaZovav");

        Assert.True(Comes(() => table.Find<PuzzleDone>() != null));
        Assert.NotNull(table.Find<LivingPicture>());
        Press("continue");
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
    }

    private void OpenPack()
    {
        WaitFor(PopupType.JigsawPackOpener);
        for (int i = 0; i < 2; i++)
        {
            Host.Run(2);
            Host.Drag(App.Root.Extent / 2);
        }
        WaitFor(PopupType.JigsawPuzzle);
        Host.Run(1);
    }

    /// <summary>All that is in the tray; the boxes that come for it are opened.</summary>
    private void Place(PopupBase table)
    {
        int paid = Data.claimedBoardRewards.Count;
        foreach (int piece in Data.piecesForPlacement.ToArray())
            Drag(Piece(table, piece), table.Find<PuzzleBoard>()!.GetCorrectPosition(piece));
        Assert.Empty(Data.piecesForPlacement);
        int boxes = Data.claimedBoardRewards.Count - paid + (Jigsaw.IsBoardCompleted ? 1 : 0);
        for (int i = 0; i < boxes; i++)
        {
            Assert.True(Comes(() => PopupManager.Instance.GetCurrentPopupType() == PopupType.Reward));
            Press("continue");
            Assert.True(Comes(() => PopupManager.Instance.GetCurrentPopupType() != PopupType.Reward));
        }
    }
}
