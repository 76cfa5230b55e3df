using Newtonsoft.Json.Linq;
using Zimoweave.LocalServices;

/// <summary>One player on several machines, or with several accounts: nothing that was earned gets lost.</summary>
public sealed class MachinesTests : IDisposable
{
    private readonly Machine.Shared all = new();

    private static int Coins => Player.Currencies.Get(Consumable.Coin);
    private static int Rockets => Player.Currencies.Get(Consumable.BoosterRocket);

    /// <summary>A machine on which somebody has come that far.</summary>
    private Machine Play(int level, int coins)
    {
        var machine = all.Add();
        Player.SetLevelAndChapter(level, false);
        Game.LastLevelCompleted = level - 1;
        machine.Start().Earn(coins);
        return machine;
    }

    private JObject Kept(string id, string call) => JObject.Parse(all.Answer("core/" + call, $$"""{"id":"{{id}}"}"""));

    [Fact]
    public void Two_windows_that_are_played_in_turn_keep_what_each_has_earned()
    {
        var one = Play(level: 61, coins: 300);
        string id = Player.UniqueID!;
        var other = all.Add(id).Start();
        int begin = Coins;
        Assert.Equal(60, Player.GetCurrentLevel());
        other.Earn(9000);
        one.Turn().Earn(5);
        Assert.Equal(begin + 9005, Coins);
        other.Turn().Earn(5);
        Assert.Equal(begin + 9010, Coins);
        one.Open();
        Assert.Equal(begin + 9010, Coins);
    }

    /// <summary>What another machine has written comes only when the map is free, and by then there is more.</summary>
    [Fact]
    public void While_a_popup_keeps_news_waiting_the_player_may_go_to_and_fro()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        int begin = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        one.Turn();
        Player.Settings.playerName = "Ada";
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("playerName"));
        all.Run(1);
        Look(other);
        one.Turn().Earn(100);
        Look(other).Earn(10);
        foreach (var machine in (Machine[])[other, one])
        {
            machine.Turn();
            Assert.Equal((begin + 110, "Ada"), (Coins, Player.Settings.playerName));
        }

        Machine Look(Machine machine)
        {
            machine.Here.Host.App.SetFocus(false);
            machine.Host.App.SetFocus(true);
            all.Run(1);
            return machine.Here;
        }
    }

    [Fact]
    public void After_an_outage_an_idle_window_takes_nothing_back()
    {
        var one = Play(level: 61, coins: 300);
        string id = Player.UniqueID!;
        var other = all.Add(id).Start();
        int begin = Coins;
        one.Trouble = path => path.Contains("save") ? Fault.NoConnection : Fault.None;
        one.Earn(0);
        Player.Currencies.Increase(Consumable.BoosterRocket, 1, "test", "test");
        all.Run(1);
        other.Earn(9000);
        one.Trouble = _ => Fault.None;
        _ = one.Here;
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        all.Run(5);
        one.Rest();
        Assert.Equal((begin + 9000, 1), (Coins, Rockets));
        other.Open();
        Assert.Equal((begin + 9000, 1), (Coins, Rockets));
    }

    /// <summary>The player says on one machine with which account to go on; the other is the refused one's.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Machines_of_a_refused_account_get_the_chosen_one_and_bring_nothing_into_it(bool isKilled)
    {
        var one = Play(level: 61, coins: 300);
        Player.Currencies.Increase(Consumable.BoosterRocket, 7, "test", "test");
        string refused = Player.UniqueID!;
        var second = all.Add(refused).Start();
        _ = Play(level: 21, coins: 50);
        string chosen = Player.UniqueID!;
        all.World.OtherAccounts = id => all.World.Accounts.Where(other => other != id);
        int kept = Coins;

        _ = one.Here;
        PopupManager.Instance.ShowPopupNow(PopupType.AccountSync);
        foreach (string button in (string[])["sign_in", "right", "confirm", .. isKilled ? [] : new[] { "ok" }])
        {
            all.Run(2);
            one.Host.Tap(one.Here.Host.App.Root.Find<Button>(button)!);
        }
        all.Run(2);
        if (isKilled) one.Open();
        else all.Run(20);
        foreach (var machine in (Machine[])[one.Rest(), second.Open()])
        {
            _ = machine.Here;
            Assert.Equal((chosen, 20, kept, 0), (Player.UniqueID, Player.GetCurrentLevel(), Coins, Rockets));
        }
        Assert.Equal(kept, (int)Kept(chosen, "loadPlayerStash")["Coin"]!);
        Assert.Contains("\"60\"", (string)Kept(refused, "loadPlayerProgress")["levels"]!);
    }

    [Fact]
    public void Who_plays_on_after_a_deletion_has_everything_on_every_machine()
    {
        var one = Play(level: 61, coins: 300);
        Player.Currencies.Increase(Consumable.BoosterRocket, 7, "test", "test");
        all.Run(1);
        var (id, before) = (Player.UniqueID!, Coins);
        var second = all.Add(id).Start();
        _ = one.Here;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        all.Run(1);
        second.Close();
        one.Close();
        all.Now = all.Now.AddDays(2);
        int own = 0;
        foreach (var machine in (Machine[])[second, one])
        {
            machine.Open();
            own = Coins - before;                                           // each has a prize of the day
            Assert.Equal((2, 60, 7), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets));
        }
        Assert.Single(Kept(id, "getLoadLastUpdates"));                     // what was deleted stays deleted
        _ = one.Here;
        int coins = Coins;
        Player.Tutorials.Complete(TutorialType.TrialCosmetics);         // a lesson before it is no level yet
        Game.StartLevel(60);
        all.Run(8);                                     // without a board the payment waits for a while
        second.Open();
        Assert.Equal((0, 60, 7, coins + own), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets, Coins));
        coins = Coins;
        all.Add(id).Start();
        Assert.Equal((0, 60, 7, coins), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets, Coins));
    }

    /// <summary>Nor does a look back into the window, a call that fails, or a change of mind that comes too late.</summary>
    [Fact]
    public void A_window_that_stays_open_brings_nothing_back_that_was_deleted()
    {
        var one = Play(level: 61, coins: 300);
        string id = Player.UniqueID!;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        all.Run(1);
        all.Now = all.Now.AddDays(2);
        one.Trouble = path => path.Contains("Deletion") ? Fault.NoConnection : Fault.None;
        one.Turn();
        one.Trouble = _ => Fault.None;
        for (int turn = 0; turn < 2; turn++)
        {
            one.Turn().Earn(5);
            Assert.Equal((2, 60), (Player.DeleteFlag, Player.GetCurrentLevel()));
            Assert.Single(Kept(id, "getLoadLastUpdates"));
            WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(0));
            all.Run(1);
        }
    }

    [Fact]
    public void A_level_that_support_has_lowered_stays_so_and_no_other_is_lost()
    {
        var one = Play(level: 81, coins: 0);
        string id = Player.UniqueID!;
        var other = all.Add(id).Start();
        all.World.Change(id, "forceSetProgress", "40");
        one.Open();
        all.Run(10);
        one.Rest();
        Assert.Equal(40, Player.GetCurrentLevel());
        other.Open();
        Assert.Equal((40, 40), (Player.GetCurrentLevel(), Game.LastLevelCompleted));
        one.Open();
        Assert.Equal(40, Player.GetCurrentLevel());
    }

    /// <summary>
    /// The other one was quicker, and has written its own over it. Each machine then has everything, and neither tells
    /// the other again and again.
    /// </summary>
    [Fact]
    public void What_only_one_machine_has_reaches_the_other_although_that_one_has_written_last()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        var (ticket, looks) = (all.Now.AddDays(40), AvatarConfig.All.Where(look => !Has(look)).Take(2).ToArray());
        foreach (var (machine, look) in new[] { one, other }.Zip(looks))
        {
            _ = machine.Here;
            Player.CosmeticsSave.AddAvatars([look], 0, "test", "test");
            var club = SaveSystem.GetData<ZimoClubVIPBundlePlayerData>();
            if (machine == one) club.BundleResetDate = ticket;
            club.Save();
            all.Run(1);
        }
        List<string> told = [];
        for (int turn = 0; turn < 3; turn++)
            foreach (var machine in new[] { one, other })
            {
                machine.Asked = path => { if (turn == 2 && path.Contains("save")) told.Add(path); };
                machine.Turn();
            }
        foreach (var machine in new[] { one, other })
        {
            _ = machine.Here;
            Assert.All(looks, look => Assert.True(Has(look)));
            Assert.Equal(ticket, SaveSystem.GetData<ZimoClubVIPBundlePlayerData>().BundleResetDate);
        }
        Assert.Empty(told);

        static bool Has(Avatar look) => Player.CosmeticsSave.avatarSave.Contains(look.avatarType);
    }

    /// <summary>The map is there before the account is.</summary>
    [Fact]
    public void On_a_slow_line_a_new_machine_gets_the_account_as_if_it_had_been_there_in_time()
    {
        _ = Play(level: 61, coins: 300);
        Player.Currencies.Set(Consumable.Energy, 0);
        foreach (var quest in Player.DailyQuests.Quests!) quest.type = DailyQuestType.EnergyGain;
        WebServiceController.Instance.Changed(Player.DailyQuests);
        all.Run(1);
        string id = Player.UniqueID!;
        int coins = Coins;
        var other = all.Add(id);
        other.Lag = 6;
        other.Start();
        all.Run(30);
        other.Rest();
        Assert.Equal((60, coins), (Player.GetCurrentLevel(), Coins));
        Assert.True(ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect));
        int energy = Player.Currencies.EnergyLevel;
        all.Now = all.Now.AddHours(1);
        all.Run(1);
        _ = other.Here;
        Assert.True(Player.Currencies.EnergyLevel > energy);
        Assert.Contains(Player.DailyQuests.Quests!, quest => quest.score > 0);
    }

    /// <summary>Who has a group in a test keeps it, also when the game is installed anew.</summary>
    [Fact]
    public void A_new_machine_joins_no_test_a_second_time()
    {
        _ = Play(level: 61, coins: 0);
        Player.UserAbTestGroup = new() { ["mine"] = 3 };
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("userAbTestGroup"));
        all.Run(1);
        string id = Player.UniqueID!;
        var other = all.Add(id);
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("installTimestamp"));
        Dictionary<string, int>? known = null;
        other.Asked = path => known ??= path == "core/saveABTestsData" || path == "core/checkDataDeletion"
            ? new(Player.UserAbTestGroup ?? []) : null;
        other.Start();
        Assert.Equal(3, known!["mine"]);
    }

    public void Dispose() => all.Dispose();
}
