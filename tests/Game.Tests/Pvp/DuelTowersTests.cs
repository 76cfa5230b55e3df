using Newtonsoft.Json.Linq;

/// <summary>
/// The duel event's climb from tower to tower: each prize is paid once, and each price is taken once, whatever happens
/// meanwhile.
/// </summary>
public sealed class DuelTowersTests : EventTest
{
    private const int Price = 20;

    private static ZimoClashEventController Towers => Event<ZimoClashEventController>();
    private static ZimoClashEventPlayerData Data => Towers.PlayerData;

    private void Climb(int won, bool isNew = true)
    {
        StartOnMap(60);
        Player.Tutorials.Complete(TutorialType.ZimoClash);
        Announce(EventName.ZimoClash, Config(1, 100, new { resetStreakCost = new[] { Price } }));
        if (!isNew) return;
        for (int i = 0; i < won; i++)
        {
            Data.MatchWon(new PlayerInfo { name = "Amara", avatar = 3 });
            Towers.Choose([new(Consumable.Coin, 50)]);
        }
        (Data.hasTowerJump, Towers.previousMatchSelectedRewards) = (false, []);
        Data.Save();
        PopupManager.Instance.HideAllPopups();
        Game.ClearMapInteractions();
    }

    private Button Find(string button)
    {
        Assert.True(Host.RunUntil(() =>
            App.Root.Find<Button>(button) is { Shown: true } it && App.Input.Reaches(it, it.Center), 20), button);
        Host.Run(.5f);                                          // until its popup has come to rest
        return App.Root.Find<Button>(button)!;
    }

    private void Tap(string button) => Host.Tap(Find(button));

    [Fact]
    public void The_chest_at_the_top_is_paid_once_and_ends_the_climb()
    {
        Climb(6);
        int before = Coins;
        Data.selectedTowerReward.Add(new(Consumable.Energy, 50));
        Log.Heard.Clear();
        Towers.Open();  // the counters move aside while the popup is still being built
        Host.Run(.5f);
        Assert.DoesNotContain(Log.Heard, line => line.StartsWith("error", StringComparison.Ordinal));
        KillAndStart();
        Climb(6, isNew: false);
        Assert.Equal((before + 6 * 50, true), (Coins, Data.towerRowardCollected));
        Towers.Open();
        Tap("finish");
        Host.Run(1);
        Assert.Equal((before + 6 * 50, false), (Coins, Towers.IsOnMap));
    }

    /// <summary>No tower had a prize, and the season has paid something meanwhile.</summary>
    [Fact]
    public void Who_has_nothing_in_the_chest_comes_away_from_the_top()
    {
        Climb(6);
        Data.selectedTowerReward.Clear();
        SeasonalCollectionEventRewardFeed.Instance.Granted(5);
        Log.Heard.Clear();
        Towers.Open();
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 20));
        Assert.DoesNotContain(Log.Heard, line => line.StartsWith("error", StringComparison.Ordinal));
    }

    [Fact]
    public void Who_taps_the_chest_reads_what_is_in_it()
    {
        Climb(2);
        Towers.infoPopupSeen = true;
        Towers.Open();
        Find("play");
        ToolTipBubble.Dismiss();                                // the tip comes once by itself
        Tap("chest");
        Assert.Contains("100", Assert.Single(App.Root.All<ToolTipBubble>()).Find<Label>()!.Text);
    }

    [Fact]
    public void What_the_button_says_is_not_said_over_a_popup_that_the_player_has_opened_meanwhile()
    {
        Climb(0);
        Host.Run(1);
        Data.sessionCount = 1;
        GameManager.OnAfterEndGame.Raise(new LevelStats { gameMode = GameMode.Regular, passed = true });
        foreach (bool isQuick in (bool[])[false, true])
        {
            new InteractionZimoClashIconBubble().Run();
            if (isQuick) PopupManager.Instance.ShowPopupNow(PopupType.Settings);
            Host.Run(2);
            Assert.Equal(!isQuick, App.Root.Find<ToolTipBubble>() != null);
            ToolTipBubble.Dismiss();
        }
    }

    [Fact]
    public void A_prize_that_was_not_chosen_before_the_game_was_closed_is_in_the_chest()
    {
        Climb(5);
        Data.MatchWon(new PlayerInfo { name = "Amara", avatar = 3 });
        int before = Coins;
        Host.Step(3);
        KillAndStart();
        Climb(6, isNew: false);
        PopupManager.Instance.HideAllPopups();
        Towers.Open();
        Host.Run(.5f);
        // nothing was chosen, so the first prize of the sixth tower is in the chest
        Assert.Equal(before + 5 * 50 + 100, Coins);
    }

    [Fact]
    public void A_leap_to_the_next_tower_that_nobody_saw_land_is_shown_again()
    {
        Climb(2);
        Data.hasTowerJump = true;
        Data.Save();
        for (int seen = 0; seen < 2; seen++)
        {
            Towers.Open();
            Assert.True(Host.RunUntil(() => App.Root.All<DuelPlayer>().Any(player => player.Turn > 1)), "In the air");
            if (seen > 0) break;
            KillAndStart();
            Climb(2, isNew: false);
            PopupManager.Instance.HideAllPopups();
        }
        Host.Run(1);
        KillAndStart();
        Assert.False(Data.hasTowerJump);
    }

    [Theory, InlineData(6, 6 * 50), InlineData(5, 0)]
    public void After_the_last_day_only_a_full_chest_is_still_paid(int won, int coins)
    {
        Climb(won);
        int before = Coins;
        Pass(TimeSpan.FromHours(101));
        Towers.Check();
        Assert.Equal(coins > 0, Towers.IsOnMap);
        if (coins > 0) Towers.Open();
        Host.Run(1);
        Assert.Equal(before + coins, Coins);
    }

    [Theory, InlineData("pay"), InlineData("play")]
    public void Nothing_is_sold_when_the_event_ends_before_the_players_eyes(string button)
    {
        Climb(2);
        Towers.infoPopupSeen = true;
        if (button == "pay") Data.MatchLost();
        Towers.Open();
        Assert.True(Host.RunUntil(() => App.Root.Find<Button>(button) is { Shown: true }, 20));
        Pass(TimeSpan.FromHours(101));
        Assert.False(App.Root.Find<Button>(button) is { Shown: true });
        if (button == "pay") Tap("over");
        Tap("finish");
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened() || Towers.IsOnMap);
    }

    [Fact]
    public void The_teaser_turns_into_the_event_when_it_begins()
    {
        StartOnFreeMap(60);
        var config = Config(1, 100, new { });
        config["CustomConditions"] = JObject.FromObject(new
        {
            DateStart = Now.AddHours(1), DateEnd = Now.AddHours(100), TeaserDaysBefore = 1,
        });
        Announce(EventName.ZimoClash, config);
        Towers.Open();
        Host.Run(1);
        Assert.False(Towers.isEventActive);
        Pass(TimeSpan.FromMinutes(61));
        Assert.True(Towers.isEventActive);
        Tap("play");
        Assert.True(Host.RunUntil(() => App.Root.Find<ZimoClashEventPopup>() != null, 5));
        Assert.False(Game.HasMapInteraction());
    }

    /// <summary>Only on every other visit, because all visits are on the same day.</summary>
    [Fact]
    public void Who_is_below_its_level_is_told_of_it_again()
    {
        StartOnFreeMap(50);
        var config = Config(1, 100, new { });
        (config["CustomConditions"]!["RequiredLevel"], config["CustomConditions"]!["TeaserLevelsBefore"]) = (55, 5);
        Announce(EventName.ZimoClash, config);
        bool[] isTold = new bool[3];
        for (int visit = 0; visit < isTold.Length; visit++)
        {
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            Host.Run(1);
            Assert.True(Host.RunUntil(() =>
            {
                isTold[visit] |= App.Root.Find<ZimoClashEventStartPopup>() != null;
                PopupManager.Instance.CloseAllPopups();
                return Game.mapState == SelectLevelState.Player;
            }));
        }
        Assert.Equal([true, false, true], isTold);

        // at that level the installation would be too recent, so the event would disappear again
        config["CustomConditions"]!["RequiredDaysSinceInstall"] = 7;
        Announce(EventName.ZimoClash, config);
        Assert.False(Towers.IsOnMap);
    }

    [Fact]
    public void Whoever_turns_away_twice_decides_about_a_lost_streak_another_time()
    {
        Climb(2);
        Wallet.Set(Consumable.Coin, Price);
        Data.MatchLost();
        Towers.Open();
        foreach (string asks in (string[])["pay", "yes"])
        {
            Find(asks);
            App.Input.BackKey.Raise(true);
        }
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 3));
        Assert.Equal((Price, 2, true), (Coins, Towers.Towers, Data.lostStreak));
        Towers.Open();
        Tap("pay");
        Assert.Equal((0, 2, false), (Coins, Towers.Towers, Data.lostStreak));
    }

    [Fact]
    public void A_lost_streak_is_kept_for_coins_or_lost()
    {
        Climb(2);
        Wallet.Set(Consumable.Coin, Price);
        Data.MatchLost();
        Towers.Open();
        Tap("pay");
        Host.Step(3);
        KillAndStart();
        Climb(2, isNew: false);
        Assert.Equal((0, 2, false), (Coins, Towers.Towers, Data.lostStreak));
        Data.MatchLost();
        PopupManager.Instance.HideAllPopups();
        Towers.Open();
        foreach (string answer in (string[])["no", "yes"])
        {
            Find("pay");
            Host.Tap(App.Root.Find<ZimoClashLoseStreakPopup>()!.Find<Button>("close")!);
            Tap(answer);
        }
        Tap("play");
        Assert.Equal((0, false), (Towers.Towers + Data.selectedTowerReward.Count, Data.lostStreak));
    }
}
