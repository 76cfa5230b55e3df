using System.Numerics;
using Newtonsoft.Json.Linq;

/// <summary>The jigsaw as the player's finger meets it, and what must hold whenever the game is killed.</summary>
public sealed class JigsawTests : EventTest
{
    private static JigsawEventController Jigsaw => Event<JigsawEventController>();
    private static JigsawPlayerData Data => Jigsaw.PlayerData;

    private void Begin(int version = 1, double hours = 300, Action<JObject>? change = null)
    {
        Player.SetLevelAndChapter(70, false);
        Player.Settings.onboardingCompleted = true;
        var line = JArray.Parse(App.Assets.Text("world/calendar.json")!).First(one => (string?)one["kind"] == "Jigsaw");
        var config = Config(version, hours, line["config"]!);
        change?.Invoke(config);
        Announce(EventName.Jigsaw, config);
    }

    private T Open<T>(PopupType type) where T : PopupBase
    {
        PopupManager.Instance.ShowPopupNow(type);
        Host.Run(1);
        return (T)PopupManager.Instance.RetrievePopupBaseByType(type)!;
    }

    /// <summary>Out of the tray, and then over the table.</summary>
    private void Drag(JigsawPiece piece, Vector2 to)
    {
        var from = piece.Center;
        Host.Drag(from, from - new Vector2(0, 60), to + new Vector2(0, piece.High), to + new Vector2(0, piece.High));
        Host.Run(1);
    }

    [Fact]
    public void A_piece_is_pulled_out_of_the_tray_and_stays_only_where_it_belongs()
    {
        Begin();
        (Data.piecesForPlacement, Data.freePack, Data.InfoPopupSeen) = ([9, 20, 21], false, true);
        var popup = Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        var board = popup.Find<PuzzleBoard>()!;
        JigsawPiece Piece(int index) => popup.All<JigsawPiece>().Single(piece => piece.Index == index);

        Drag(Piece(20), board.GetCorrectPosition(43));
        Assert.Equal([9, 20, 21], Data.piecesForPlacement);

        Drag(Piece(20), board.GetCorrectPosition(20) + new Vector2(40, -30));
        Assert.Equal([9, 21], Data.piecesForPlacement);
        Assert.Equal([20], Data.placedPieces);
        Assert.True(Piece(20).IsPlaced);
    }
}
