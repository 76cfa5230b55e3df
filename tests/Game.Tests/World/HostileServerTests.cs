using Newtonsoft.Json;

/// <summary>
/// The server is broken, or even means harm. The game must go on, and players must keep what they have.
/// </summary>
public sealed class HostileServerTests : WorldTestBase
{
    private void ForgeReply(string call, object reply) => World.Line.ForgeReply =
        (path, usual) => path == "core/" + call ? JsonConvert.SerializeObject(reply) : usual;

    [Fact]
    public void An_account_without_an_id_is_refused()
    {
        string account = Player.UniqueID!;
        foreach (string?[] ids in new string?[][] { [""], [null], [] })
        {
            ForgeReply("getUniqueID", ids);
            SendRequest(Web.GetUniqueID());
            Assert.Equal(account, Player.UniqueID);
        }
    }

    [Fact]
    public void A_player_who_lost_the_save_gets_the_right_one_of_several_accounts()
    {
        IdentityVault.Mirror("mine");
        IdentityVault.ReconcileAndRestore(new());
        ForgeReply("getUniqueID", new[] { "another", "mine" });
        SendRequest(Web.GetUniqueID());
        Assert.Equal("mine", Player.UniqueID);
    }

    /// <summary>If the server sends no list for one kind of event, all other kinds are read.</summary>
    [Fact]
    public void A_missing_event_list_does_not_stop_the_other_events()
    {
        ForgeReply("liveEvents",
            new { status = "success", events = """{ "RushHour": null, "RaceEvent": [null, "{}"] }""" });
        SendRequest(Web.GetLiveEvents());
        Assert.True(EventsManager.Instance.HasEventList);
    }

    /// <summary>Longer lists than any screen can use would stop the game for minutes.</summary>
    [Fact]
    public void Huge_lists_from_the_server_are_cut_to_a_limit()
    {
        const int limit = 1000, sentCount = 20_000;
        object[] gifts = [.. Enumerable.Repeat(new { type = "Coin", amount = 1 }, sentCount)];
        ForgeReply("getInGameMessages", Enumerable.Range(0, sentCount).ToDictionary(i => $"{i}",
            i => JsonConvert.SerializeObject(new { MessageId = $"{i}", Rewards = i == 0 ? gifts : [] })));
        SendRequest(Web.GetInGameMessages());
        var letters = Player.MessagePlayerSave.GetActiveMessages.ToArray();
        Assert.Equal((limit, limit), (letters.Length, letters[0].Rewards!.Count));

        ForgeReply("getSupportToolChanges", new { rewards = JsonConvert.SerializeObject(gifts) });
        SendRequest(Web.GetSupportToolChanges());
        Assert.Equal(limit, Game.CustomStashChange.Count);

        var rows = Enumerable.Range(0, sentCount)
            .ToDictionary(i => $"{i}", i => $$"""{ "name": "a", "score": {{i}} }""");
        Player.WeeklyLeaderboard.FromDatabaseFormat(new() { ["players"] = JsonConvert.SerializeObject(rows) });
        Assert.Equal(limit, Player.WeeklyLeaderboard.EntriesList.Count);
        Assert.Equal(4, Log.RecentLines.Count(line => line.Contains("too many")));
    }

    /// <summary>Names that other players have chosen to stand out, or to spoil the rows beside theirs.</summary>
    [Theory]
    [InlineData("Anna\nBob\a", "Anna Bob")]
    [InlineData("\u202EAnna", "Anna")]  // would turn the rest of a sentence
    [InlineData("Z\u0300\u0301\u0302\u0303\u0304\u0305o\u0301e", "Zo\u0301e")]
    [InlineData("Z\u0300\u0301\u0302\u200D\u0303\u0304o", "Zo")]
    [InlineData("\u200B \u3164", "Somebody")]
    [InlineData("👍🏽 👩‍👧 สวัสดีน้ำผึ้ง", "👍🏽 👩‍👧 สวัสดีน้ำผึ้ง")]
    public void Names_are_shown_without_line_breaks_invisible_characters_and_piles_of_marks(string name, string shown)
    {
        var rows = new Dictionary<string, string> { ["1"] = JsonConvert.SerializeObject(new { name }) };
        Player.WeeklyLeaderboard.FromDatabaseFormat(new() { ["players"] = JsonConvert.SerializeObject(rows) });
        Assert.Equal(shown, Assert.Single(Player.WeeklyLeaderboard.EntriesList).name);
        Assert.StartsWith(new PlayerInfo { name = name }.DisplayName.TrimEnd('…'), shown);
    }

    /// <summary>The other letters can be read, and the endless one can soon be closed.</summary>
    [Fact]
    public void A_huge_letter_can_be_read_and_closed()
    {
        string longText = new('a', 200_000);
        object[] gifts = [.. Enumerable.Repeat(new { type = "Coin", amount = 2 }, 500)];
        ForgeReply("getInGameMessages", new Dictionary<string, string?>
        {
            ["none"] = null, ["nothing"] = "null",
            ["long"] = JsonConvert.SerializeObject(
                new { MessageId = "1", Title = longText, Message = longText, Rewards = gifts }),
        });
        SendRequest(Web.GetInGameMessages());
        int before = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.InGameMessages);
        Host.Run(1);
        Host.Tap(PopupManager.Instance.RetrievePopupBaseByType(PopupType.InGameMessages)!.All<ZimoButton>().Last());
        Host.Run(1);
        Host.Tap(App.Root.Find<BigButton>("accept")!);
        Host.Run(4);
        Assert.Equal((before + 1000, false), (Coins, PopupManager.Instance.IsAnyPopupOpened()));
    }

    /// <summary>
    /// The server refuses each save, and says each time that another device has written something since.
    /// </summary>
    /// <param name="isAmidLevel">Another device has really written something, but something else. During a level that
    /// waits for the map.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void A_save_that_is_always_refused_is_not_retried_before_the_next_screen(bool isAmidLevel)
    {
        StartOnMap(level: 61);
        string id = $"\"id\":\"{Player.UniqueID}\"";
        if (isAmidLevel)
        {
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
            World.HandleRequest("core/savePlayerStats", $$"""{{{id}},"quests":""}""");
        }
        Host.Run(5);
        string updateTimes = World.HandleRequest("core/getLoadLastUpdates", $$"""{{{id}}}""")!;
        World.Line.ForgeReply = (path, usual) => path switch
        {
            "core/savePlayerStash" => updateTimes.Replace("success", "outdated"),
            "core/getLoadLastUpdates" => updateTimes,
            _ => usual,
        };
        int requests = 0;
        World.Line.Asked += _ => requests++;
        Wallet.Increase(Consumable.Coin, 10, "test", "test");
        Host.Run(2);
        int requestsBefore = requests;
        Host.Run(10);
        Assert.Equal(requestsBefore, requests);
        Assert.NotEmpty(Buckets.Stash.Marks.Unsent);
    }

    /// <summary>
    /// Something in front of the server delivers each save twice. The first one is written, and the answer to the
    /// second one is a refusal.
    /// </summary>
    [Fact]
    public void A_save_that_was_written_and_then_refused_counts_once()
    {
        StartOnFreeMap(level: 61);
        Host.Run(5);
        int before = Coins;
        World.Line.ForgeReply = (path, usual) => path != "core/savePlayerStash" ? usual : World.HandleRequest(
            "core/getLoadLastUpdates", $$"""{"id":"{{Player.UniqueID}}"}""")!.Replace("success", "outdated");
        Wallet.Increase(Consumable.Coin, 10, "test", "test");
        Host.Run(10);
        Assert.Equal(before + 10, Coins);
    }

    /// <summary>The server says for a while that it doesn't know the player, and yet refuses their data.</summary>
    [Fact]
    public void Coins_count_once_when_the_server_forgets_the_player_for_a_while()
    {
        StartOnFreeMap(level: 61);
        Host.Run(5);
        int before = Coins, requests = 0;
        World.Line.FaultFor = path => path == "core/savePlayerStash" ? Fault.Unheard : Fault.None;
        Wallet.Increase(Consumable.Coin, 10, "test", "test");
        Host.Run(11);
        World.Line.FaultFor = _ => Fault.None;
        World.Line.Asked += _ => requests++;
        foreach (bool isForgotten in (bool[])[true, false])
        {
            World.Line.ForgeReply = (path, usual) =>
                isForgotten && path == "core/getLoadLastUpdates" ? """{"status":"success"}""" : usual;
            App.SetFocus(false);
            App.SetFocus(true);
            Host.Run(15);
        }
        Assert.Equal(before + 10, Coins);
        Assert.InRange(requests, 1, 60);
    }
}
