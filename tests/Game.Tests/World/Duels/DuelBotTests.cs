/*
 * Plays duels against the server's bot by writing the player's side into the realtime database and
 * reading the bot's side back. StartDuel comes first in each duel: it queues the player, takes
 * matchPath and playerIndex from the answered queue entry, and writes the match. The properties
 * below read through those two fields, so they follow whichever duel was started last. One test
 * plays a full duel and keeps its own board in step with the database; the others alter scores,
 * turns or stored text and watch the bot's strength, its cells and the restart.
 */
using Newtonsoft.Json.Linq;

/// <summary>
/// A player waits alone for a duel, and a bot of the server plays against them. The test writes the player's moves into
/// the realtime database, as a game does.
/// </summary>
public sealed class DuelBotTests : WorldTestBase
{
    private const string Queue = "zimo_clash_matches_queue";
    private const int PlayerAvatar = 4;
    private readonly RealtimeClient liveClient;
    private readonly DuelBoard board;
    private string matchPath = "";
    private int playerIndex;

    public DuelBotTests()
    {
        liveClient = new();
        var level = new LevelModel();
        level.Setup(TextAsset.Load("ZimoClash/ClashLevel3")!, GameMode.ZimoClash);
        board = new(level.levelPattern);
    }

    private JToken? Match => World.Realtime[matchPath];
    /// <summary>
    /// Gives -1 both when the match is missing and before the first turn, so it never equals a
    /// player's index then.
    /// </summary>
    private int Turn => (int?)Match?["playerTurnIndex"] ?? -1;
    private JToken Bot => Match!["players"]![1 - playerIndex]!;
    /// <summary>
    /// The bot's strength is read from its id: "house_37" gives 37. An id without a number after
    /// the prefix throws.
    /// </summary>
    private int Strength => int.Parse($"{Bot["info"]!["uniqueId"]}"["house_".Length..]);
    private int BotScore => (int)Bot["score"]!;
    /// <summary>
    /// Before the bot's first cell there may be no such object, and an empty one then gives a count
    /// of 0.
    /// </summary>
    private JObject BotCells => Match!["players"]![1 - playerIndex]!["solvedTiles"] as JObject ?? [];

    private void StartDuel()
    {
        string key = $"{Queue}/{liveClient.NewKey()}";
        liveClient.Set(key, new JObject { ["uniqueId"] = "me", ["matchId"] = "", ["categoryOrder"] = "1,2,3" });
        Assert.True(Host.RunUntil(() => (string?)World.Realtime[key]?["matchId"] is { Length: > 0 }, 8));
        var entry = World.Realtime[key]!;
        matchPath = $"zimo_clash_matches/{entry["matchId"]}";
        // The place in otherPlayers decides who is who: index 0 begins, and the bot is at 1 -
        // playerIndex.
        playerIndex = entry["otherPlayers"]!.Select(id => (string?)id).ToList().IndexOf("me");
        liveClient.Set(matchPath, new JObject
        {
            ["levelName"] = "3", ["playerTurnIndex"] = -1, ["turnConfirmed"] = false,
            ["players"] = new JArray(entry["otherPlayers"]!.Select(id => new JObject
            {
                ["info"] = new JObject { ["uniqueId"] = id, ["avatar"] = PlayerAvatar },
                ["isInMatch"] = (string?)id == "me", ["score"] = 0,
            })),
        });
        // The match was written with the bot absent and no turn open. The first turn is opened
        // only after the bot has marked itself as present.
        Assert.True(Host.RunUntil(() => (bool?)Match?["players"]?[1 - playerIndex]?["isInMatch"] == true));
        liveClient.Set($"{matchPath}/playerTurnIndex", 0);
        Host.Step(2);
    }

    [Fact]
    public void The_bot_and_the_player_fill_the_board_in_turns()
    {
        StartDuel();
        var random = new Random(1);
        var mind = new DuelMind(board, DuelHabits.Of(50), random);
        for (int turns = 0; !board.IsDone; turns++)
        {
            // Fails the test if the duel goes past 60 turns, where the loop might otherwise never
            // end.
            Assert.InRange(turns, 0, 60);
            int score = BotScore, cells = BotCells.Count;
            if (Turn == playerIndex)
            {
                Host.Run(3);
                Assert.Equal((score, cells), (BotScore, BotCells.Count));  // the bot waits for its turn
                var stroke = mind.Next(15, mustPlay: true)!;
                // Each cell goes to the key "x_y", such as "3_7", with the result of playing it on
                // the local board as its value. The turn is handed over only after the whole
                // stroke is written.
                foreach (var cell in stroke.Cells)
                    liveClient.Set($"{matchPath}/players/{playerIndex}/solvedTiles/{cell.x}_{cell.y}",
                        board.Play(cell, stroke.Fills));
                liveClient.Set($"{matchPath}/playerTurnIndex", 1 - playerIndex);
                Host.Step(2);
                continue;
            }
            Assert.True(Host.RunUntil(() => Turn == playerIndex, 15.5f));
            // The list holds the bot's cells from earlier turns too, so those are settled again
            // each time.
            foreach (var cell in BotCells.Properties().Select(cell => cell.Name.Split('_')))
                board.Settle(new(int.Parse(cell[0]), int.Parse(cell[1])));
        }
        Assert.InRange(BotScore, 100, 900);
    }

    /// <summary>
    /// Plays six duels in a row. The player leads by so many points (or is behind), and the match is either finished or
    /// left in the middle.
    /// </summary>
    [Theory]
    [InlineData(500, true, 1)]
    [InlineData(-500, true, -1)]
    [InlineData(-500, false, 0)]
    public void The_bot_adapts_its_strength_to_the_last_duels(int lead, bool isFinished, int expectedChange)
    {
        StartDuel();
        // Six duels lie between this value and the final one. Integer division by 17 rounds
        // towards zero: from 20 to 36 gives 0, from 20 to 37 gives 1.
        int firstStrength = Strength;
        for (int duels = 0; duels < 6; duels++)
        {
            Assert.NotEqual(PlayerAvatar, (int)Bot["info"]!["avatar"]!);
            liveClient.Set($"{matchPath}/players/{playerIndex}/score", lead);
            Host.Run(.3f);
            // Removing the match stands for a finished duel; clearing only the player's presence
            // stands for leaving it midway.
            if (isFinished) liveClient.Set(matchPath, null);
            else liveClient.Set($"{matchPath}/players/{playerIndex}/isInMatch", false);
            Host.Run(.3f);
            StartDuel();
        }
        // a difference of up to 16 is chance
        Assert.Equal(expectedChange, Math.Sign((Strength - firstStrength) / 17));
    }

    [Fact]
    public void The_bot_stops_playing_when_its_turn_has_passed()
    {
        StartDuel();
        liveClient.Set($"{matchPath}/playerTurnIndex", 1 - playerIndex);
        Assert.True(Host.RunUntil(() => BotCells.Count > 0, 16));
        // Takes the turn back once the bot has placed at least one cell. The count is read two
        // steps later and must stay the same through a run longer than a turn.
        liveClient.Set($"{matchPath}/playerTurnIndex", playerIndex);
        Host.Step(2);
        int cells = BotCells.Count;
        Host.Run(20);
        Assert.Equal((playerIndex, cells), (Turn, BotCells.Count));
    }

    /// <summary>Anybody may write into the realtime database, and it is stored.</summary>
    [Fact]
    public void Invalid_live_data_stops_neither_a_duel_nor_the_start_of_the_game()
    {
        liveClient.Set(Queue, JObject.Parse("""{ "0": 5, "0/0": { "uniqueId": "a" }, "00": { "uniqueId": [1] } }"""));
        liveClient.Set("zimo_clash_matches",
            JObject.Parse("""{ "a": 5, "b": { "players": 5 }, "c": { "players": [5, {}] } }"""));
        liveClient.Set("zimo_clash_matches" + string.Concat(Enumerable.Repeat("/deep", 99)), 5);
        StartDuel();
        Assert.Null(World.Realtime["zimo_clash_matches/deep"]);
        liveClient.Set($"{matchPath}/startTime", Now.Ticks);
        Host.Step(3);

        string storedDuels = "";
        // The first restart changes nothing: it only copies the stored duels, and shows that a
        // sound duel survives.
        StartWith(store => storedDuels = store.GetString("duels"));
        Assert.NotNull(Match);
        var invalidDuels = JObject.Parse(storedDuels);
        invalidDuels["a"] = 5;
        // The copy is damaged while the sound duel stays as it was, so exactly one of the three
        // entries may come back.
        invalidDuels["b"] = invalidDuels.First!.First!.DeepClone();
        invalidDuels["b"]!["players"]![0]!["info"] = 5;
        StartWith(store => store.Set("duels", $"{invalidDuels}"));
        Assert.NotNull(Match);
        Assert.Single((JObject)World.Realtime["zimo_clash_matches"]!);
        // Text that can't be parsed must cost only the duels: the server still opens, without a
        // match.
        StartWith(store => store.Set("duels", "{["));
        Assert.Null(Match);

        // The store is changed between quitting and opening, and ended before the server opens, so
        // that the new World starts from the changed text.
        void StartWith(Action<Preferences> change)
        {
            QuitAndRestart();
            var store = new Preferences(Path.Combine(App.DataFolder, "world"));
            change(store);
            store.End();
            World = LocalServer.Open();
        }
    }
}
