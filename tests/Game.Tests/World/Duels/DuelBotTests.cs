using Newtonsoft.Json.Linq;
using Zimoweave.LocalServices;

/// <summary>
/// A player waits alone for a duel, and a bot of the server plays against them. The test writes the player's moves into
/// the live data, as a game does.
/// </summary>
public sealed class DuelBotTests : WorldTest
{
    private const string Queue = "zimo_clash_matches_queue";
    private const int PlayerAvatar = 4;
    private readonly LiveClient live;
    private readonly DuelBoard board;
    private string match = "";
    private int seat;

    public DuelBotTests()
    {
        live = new();
        var level = new LevelModel();
        level.Setup(TextAsset.Load("ZimoClash/ClashLevel3")!, GameMode.ZimoClash);
        board = new(level.levelPattern);
    }

    private JToken? Match => World.Live[match];
    private int Turn => (int?)Match?["playerTurnIndex"] ?? -1;
    private JToken Bot => Match!["players"]![1 - seat]!;
    private int Strength => int.Parse($"{Bot["info"]!["uniqueId"]}"["house_".Length..]);
    private int BotScore => (int)Bot["score"]!;
    private JObject BotCells => Match!["players"]![1 - seat]!["solvedTiles"] as JObject ?? [];

    private void StartDuel()
    {
        string key = $"{Queue}/{live.NewKey()}";
        live.Set(key, new JObject { ["uniqueId"] = "me", ["matchId"] = "", ["categoryOrder"] = "1,2,3" });
        Assert.True(Host.RunUntil(() => (string?)World.Live[key]?["matchId"] is { Length: > 0 }, 8));
        var entry = World.Live[key]!;
        match = $"zimo_clash_matches/{entry["matchId"]}";
        seat = entry["otherPlayers"]!.Select(id => (string?)id).ToList().IndexOf("me");
        live.Set(match, new JObject
        {
            ["levelName"] = "3", ["playerTurnIndex"] = -1, ["turnConfirmed"] = false,
            ["players"] = new JArray(entry["otherPlayers"]!.Select(id => new JObject
            {
                ["info"] = new JObject { ["uniqueId"] = id, ["avatar"] = PlayerAvatar },
                ["isInMatch"] = (string?)id == "me", ["score"] = 0,
            })),
        });
        Assert.True(Host.RunUntil(() => (bool?)Match?["players"]?[1 - seat]?["isInMatch"] == true));
        live.Set($"{match}/playerTurnIndex", 0);
        Host.Step(2);
    }

    [Fact]
    public void The_bot_and_the_player_fill_the_board_in_turns()
    {
        StartDuel();
        var chance = new Random(1);
        var mind = new DuelMind(board, DuelHabits.Of(50), chance);
        for (int turns = 0; !board.IsDone; turns++)
        {
            Assert.InRange(turns, 0, 60);
            int score = BotScore, cells = BotCells.Count;
            if (Turn == seat)
            {
                Host.Run(3);
                Assert.Equal((score, cells), (BotScore, BotCells.Count));       // the bot waits for its turn
                var stroke = mind.Next(15, mustPlay: true)!;
                foreach (var cell in stroke.Cells)
                    live.Set($"{match}/players/{seat}/solvedTiles/{cell.x}_{cell.y}", board.Play(cell, stroke.Fills));
                live.Set($"{match}/playerTurnIndex", 1 - seat);
                Host.Step(2);
                continue;
            }
            Assert.True(Host.RunUntil(() => Turn == seat, 15.5f));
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
    public void The_bot_adapts_its_strength_to_the_last_duels(int lead, bool isPlayed, int grows)
    {
        StartDuel();
        int first = Strength;
        for (int duels = 0; duels < 6; duels++)
        {
            Assert.NotEqual(PlayerAvatar, (int)Bot["info"]!["avatar"]!);
            live.Set($"{match}/players/{seat}/score", lead);
            Host.Run(.3f);
            if (isPlayed) live.Set(match, null);
            else live.Set($"{match}/players/{seat}/isInMatch", false);
            Host.Run(.3f);
            StartDuel();
        }
        Assert.Equal(grows, Math.Sign((Strength - first) / 17));        // a difference of up to 16 is chance
    }

    [Fact]
    public void The_bot_stops_playing_when_its_turn_has_passed()
    {
        StartDuel();
        live.Set($"{match}/playerTurnIndex", 1 - seat);
        Assert.True(Host.RunUntil(() => BotCells.Count > 0, 16));
        live.Set($"{match}/playerTurnIndex", seat);
        Host.Step(2);
        int cells = BotCells.Count;
        Host.Run(20);
        Assert.Equal((seat, cells), (Turn, BotCells.Count));
    }

    /// <summary>Anybody may write into the live data, and it is stored.</summary>
    [Fact]
    public void Invalid_live_data_stops_neither_a_duel_nor_the_start_of_the_game()
    {
        live.Set(Queue, JObject.Parse("""{ "0": 5, "0/0": { "uniqueId": "a" }, "00": { "uniqueId": [1] } }"""));
        live.Set("zimo_clash_matches", JObject.Parse("""{ "a": 5, "b": { "players": 5 }, "c": { "players": [5, {}] } }"""));
        live.Set("zimo_clash_matches" + string.Concat(Enumerable.Repeat("/deep", 99)), 5);
        StartDuel();
        Assert.Null(World.Live["zimo_clash_matches/deep"]);
        live.Set($"{match}/startTime", Now.Ticks);
        Host.Step(3);

        string kept = "";
        StartWith(store => kept = store.GetString("duels"));
        Assert.NotNull(Match);
        var odd = JObject.Parse(kept);
        odd["a"] = 5;
        odd["b"] = odd.First!.First!.DeepClone();
        odd["b"]!["players"]![0]!["info"] = 5;
        StartWith(store => store.Set("duels", $"{odd}"));
        Assert.NotNull(Match);
        Assert.Single((JObject)World.Live["zimo_clash_matches"]!);
        StartWith(store => store.Set("duels", "{["));
        Assert.Null(Match);

        void StartWith(Action<Preferences> change)
        {
            StartAgain();
            var store = new Preferences(Path.Combine(App.DataFolder, "world"));
            change(store);
            store.End();
            World = LocalServer.Open();
        }
    }
}
