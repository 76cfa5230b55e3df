/*
 * Puts the player on a chosen tower through the event's data, without playing duels, and then
 * works the event's popups by their buttons while checking coins and stored data. StartWithTowers
 * builds that state; after KillAndRestart it is called again with isNew false, which announces the
 * event to the new game but leaves the saved data alone. Towers and Data look up the controller at
 * each use, so after a restart they lead to the new game's objects. Tap and WaitForButton keep the
 * host running until a button can really be reached, which spares the tests from knowing how long
 * the animations take.
 */
using Newtonsoft.Json.Linq;

/// <summary>
/// The duel event's climb from tower to tower: each prize is paid once, and each price is taken once, whatever happens
/// meanwhile.
/// </summary>
public sealed class DuelTowersTests : EventTestBase
{
    /// <summary>
    /// The coins that restore a lost streak. Tests give the player exactly this amount, so that a
    /// payment leaves 0 and a second one would be noticed.
    /// </summary>
    private const int Price = 20;

    private static ZimoClashEventController Towers => Event<ZimoClashEventController>();
    private static ZimoClashEventPlayerData Data => Towers.PlayerData;

    /// <summary>
    /// Each tower won adds 50 coins to the chest, so two towers make 100 and six make 300.
    /// </summary>
    private void StartWithTowers(int towersWon, bool isNew = true)
    {
        StartOnMap(60);
        Player.Tutorials.Complete(TutorialType.ZimoClash);
        Announce(EventName.ZimoClash, Config(1, 100, new { resetStreakCost = new[] { Price } }));
        // After a restart the saved data is what the test examines, so nothing may be won, reset
        // or hidden here.
        if (!isNew) return;
        for (int i = 0; i < towersWon; i++)
        {
            Data.MatchWon(new PlayerInfo { name = "Amara", avatar = 3 });
            Towers.ChoosePrizes([new(Consumable.Coin, 50)]);
        }
        // The wins above would leave a jump to be shown and prizes from the last match. Both are
        // cleared so that the popup opens at rest on its tower, and the save keeps this state
        // through a kill.
        Data.hasTowerJump = false;
        Towers.previousMatchSelectedRewards = [];
        Data.Save();
        PopupManager.Instance.HideAllPopups();
        Game.ClearMapInteractions();
    }

    /// <summary>
    /// Fails after 20 seconds and gives the button's name as the message.
    /// </summary>
    private Button WaitForButton(string button)
    {
        Assert.True(Host.RunUntil(IsClickable, 20), button);
        Host.Run(.5f);  // until its popup has come to rest
        return App.Root.Find<Button>(button)!;

        // Being visible is not enough, because another popup may lie over the button. The input
        // must reach its center too.
        bool IsClickable() =>
            App.Root.Find<Button>(button) is { IsVisible: true } found && App.Input.Reaches(found, found.Center);
    }

    private void Tap(string button) => Host.Tap(WaitForButton(button));

    [Fact]
    public void The_chest_on_the_top_tower_is_paid_once_and_ends_the_event()
    {
        StartWithTowers(6);
        int coinsBefore = Coins;
        // A second kind of reward in the chest, besides the coins from the towers.
        Data.selectedTowerReward.Add(new(Consumable.Energy, 50));
        // The log is emptied right before the popup opens, so that the check below sees errors
        // from the opening alone.
        Log.RecentLines.Clear();
        Towers.Open();  // the counters move aside while the popup is still being built
        Host.Run(.5f);
        Assert.DoesNotContain(Log.RecentLines, line => line.StartsWith("error", StringComparison.Ordinal));
        // The kill comes half a second after opening, before any button is tapped. The 300 coins
        // must already be stored by then, and opening again must not add to them.
        KillAndRestart();
        StartWithTowers(6, isNew: false);
        Assert.Equal((coinsBefore + 6 * 50, true), (Coins, Data.towerRowardCollected));
        Towers.Open();
        Tap("finish");
        Host.Run(1);
        Assert.Equal((coinsBefore + 6 * 50, false), (Coins, Towers.IsOnMap));
    }

    /// <summary>The number of an avatar is no amount, and a theme is known by its text alone.</summary>
    [Fact]
    public void Two_avatars_or_themes_stay_apart_in_the_chest()
    {
        StartWithTowers(4);
        // Added up like coins, the avatars 12 and 9 would become 21. The themes have the same
        // amount and differ in their text.
        Reward[] prizes = [new(Consumable.Avatar, 12), new(Consumable.Avatar, 9),
            new(Consumable.CosmeticBackground, 1, "Fireside"), new(Consumable.CosmeticBackground, 1, "Christmas")];
        // Removes the coins from the four towers, so that the chest holds nothing but the prizes
        // under test.
        Data.selectedTowerReward.Clear();
        foreach (var prize in prizes) Towers.ChoosePrizes([prize]);
        Assert.Equal(prizes.Select(GetKey), Data.selectedTowerReward.Select(GetKey));

        static (Consumable, int, string) GetKey(Reward prize) => (prize.type, prize.amount, prize.descriptionData);
    }

    /// <summary>The offer of energy would not help a player who lacks coins.</summary>
    [Fact]
    public void A_duel_that_costs_coins_leads_to_the_shop_if_the_player_has_too_few()
    {
        StartWithTowers(2);
        Towers.infoPopupSeen = true;
        Assert.Equal(new(Consumable.Energy, 0), Towers.MatchCost);  // without a fee the button says "free"
        // One coin more than the player has, whatever the balance is at the start.
        Towers.EventData!.costPerLevel = new(Consumable.Coin, Coins + 1);
        Towers.Open();
        Tap("play");
        Host.Run(1);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Shop));
        Host.Press(Key.Escape);
        // Leaving the shop has to bring back a tower popup that can still be used.
        WaitForButton("play");
    }

    /// <summary>No tower had a prize, and the season has paid something meanwhile.</summary>
    [Fact]
    public void An_empty_chest_on_the_top_tower_does_not_trap_the_player()
    {
        StartWithTowers(6);
        Data.selectedTowerReward.Clear();
        SeasonalCollectionEventRewardFeed.Instance.Granted(5);
        Log.RecentLines.Clear();
        Towers.Open();
        // Nothing is tapped here: with no prize to show, the popup has to close by itself.
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 20));
        Assert.DoesNotContain(Log.RecentLines, line => line.StartsWith("error", StringComparison.Ordinal));
    }

    [Fact]
    public void A_tap_on_the_chest_shows_its_contents()
    {
        StartWithTowers(2);
        Towers.infoPopupSeen = true;
        Towers.Open();
        WaitForButton("play");
        ToolTipBubble.Dismiss();  // the tip comes once by itself
        Tap("chest");
        // Two towers at 50 coins each. Single also demands that no other bubble is open, which is
        // why the first tip was dismissed.
        Assert.Contains("100", Assert.Single(App.Root.All<ToolTipBubble>()).Find<Label>()!.Text);
    }

    [Fact]
    public void The_tip_of_the_event_button_does_not_appear_over_an_open_popup()
    {
        StartWithTowers(0);
        Host.Run(1);
        Data.sessionCount = 1;
        GameManager.OnAfterEndGame.Raise(new LevelStats { gameMode = GameMode.Regular, passed = true });
        // In the first round the tip appears. In the second, the settings open right after the tip
        // was requested and must keep it away. Dismissing the tip at the end of a round keeps it
        // from being counted in the next.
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
    public void The_chest_gets_the_first_prize_if_the_game_was_killed_before_the_choice()
    {
        StartWithTowers(5);
        // The sixth win is left without a call to ChoosePrizes, as if the player had not chosen
        // yet. The chest then holds 5 * 50 coins from the earlier towers.
        Data.MatchWon(new PlayerInfo { name = "Amara", avatar = 3 });
        int coinsBefore = Coins;
        Host.Step(3);
        KillAndRestart();
        StartWithTowers(6, isNew: false);
        PopupManager.Instance.HideAllPopups();
        Towers.Open();
        Host.Run(.5f);
        // nothing was chosen, so the first prize of the sixth tower is in the chest
        Assert.Equal(coinsBefore + 5 * 50 + 100, Coins);
    }

    [Fact]
    public void An_interrupted_jump_to_the_next_tower_is_shown_again()
    {
        StartWithTowers(2);
        Data.hasTowerJump = true;
        Data.Save();
        // The first start is killed in mid-jump, and the second must show the jump again. There
        // the loop ends without a kill, so that the jump can finish.
        for (int start = 0; start < 2; start++)
        {
            Towers.Open();
            // A player figure that is turned serves as the sign that the jump is under way.
            Assert.True(Host.RunUntil(() => App.Root.All<DuelPlayer>().Any(player => player.Rotation > 1)),
                "In the air");
            if (start > 0) break;
            KillAndRestart();
            StartWithTowers(2, isNew: false);
            PopupManager.Instance.HideAllPopups();
        }
        // Once the jump has been seen to its end, its flag must be cleared in the stored data too,
        // so it is read after another kill.
        Host.Run(1);
        KillAndRestart();
        Assert.False(Data.hasTowerJump);
    }

    /// <summary>
    /// Six towers fill the chest, which pays 300 coins. With five, the 250 coins in it are lost.
    /// </summary>
    [Theory, InlineData(6, 6 * 50), InlineData(5, 0)]
    public void Only_a_full_chest_is_still_paid_after_the_event_has_ended(int towersWon, int coins)
    {
        StartWithTowers(towersWon);
        int coinsBefore = Coins;
        // Moves the clock past the end of the event that StartWithTowers announced.
        AdvanceTime(TimeSpan.FromHours(101));
        Towers.UpdateRun();
        // The event stays on the map after its end just as long as it still owes the chest.
        Assert.Equal(coins > 0, Towers.IsOnMap);
        if (coins > 0) Towers.Open();
        Host.Run(1);
        Assert.Equal(coinsBefore + coins, Coins);
    }

    [Theory, InlineData("pay"), InlineData("play")]
    public void The_pay_and_play_buttons_disappear_when_the_event_ends(string button)
    {
        StartWithTowers(2);
        Towers.infoPopupSeen = true;
        // Without a lost duel, the popup would have no streak to offer for coins.
        if (button == "pay") Data.MatchLost();
        Towers.Open();
        // Waits for the button to be visible, not to be reachable, so the event can end while the
        // popup is still coming to rest.
        Assert.True(Host.RunUntil(() => App.Root.Find<Button>(button) is { IsVisible: true }, 20));
        AdvanceTime(TimeSpan.FromHours(101));
        Assert.False(App.Root.Find<Button>(button) is { IsVisible: true });
        // The offer to pay has to be closed first, before the tower popup can be finished.
        if (button == "pay") Tap("over");
        Tap("finish");
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened() || Towers.IsOnMap);
    }

    [Fact]
    public void The_duel_teaser_becomes_the_event_when_the_event_begins()
    {
        StartOnFreeMap(60);
        var config = Config(1, 100, new { });
        // The start is an hour away and the teaser begins a day before it, so the teaser is due
        // now. The 61 minutes further down then cross the start.
        config["CustomConditions"] = JObject.FromObject(new
        {
            DateStart = Now.AddHours(1), DateEnd = Now.AddHours(100), TeaserDaysBefore = 1,
        });
        Announce(EventName.ZimoClash, config);
        Towers.Open();
        Host.Run(1);
        Assert.False(Towers.isEventActive);
        AdvanceTime(TimeSpan.FromMinutes(61));
        Assert.True(Towers.isEventActive);
        Tap("play");
        Assert.True(Host.RunUntil(() => App.Root.Find<ZimoClashEventPopup>() != null, 5));
        Assert.False(Game.HasMapInteraction());
    }

    /// <summary>Only on every other visit, because all visits are on the same day.</summary>
    [Fact]
    public void The_duel_teaser_opens_on_every_other_visit_below_the_required_level()
    {
        StartOnFreeMap(50);
        var config = Config(1, 100, new { });
        config["CustomConditions"]!["RequiredLevel"] = 55;
        // The teaser starts at level 55 - 5 = 50, which is exactly the player's level.
        config["CustomConditions"]!["TeaserLevelsBefore"] = 5;
        Announce(EventName.ZimoClash, config);
        bool[] wasTeaserShown = new bool[3];
        for (int visit = 0; visit < wasTeaserShown.Length; visit++)
        {
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            Host.Run(1);
            Assert.True(Host.RunUntil(() =>
            {
                // The condition runs many times per visit and closes the popup at once, so a
                // sighting has to be kept with |= or the next check would erase it.
                wasTeaserShown[visit] |= App.Root.Find<ZimoClashEventStartPopup>() != null;
                PopupManager.Instance.CloseAllPopups();
                return Game.mapState == SelectLevelState.Player;
            }));
        }
        Assert.Equal([true, false, true], wasTeaserShown);

        // at that level the installation would be too recent, so the event would disappear again
        config["CustomConditions"]!["RequiredDaysSinceInstall"] = 7;
        Announce(EventName.ZimoClash, config);
        Assert.False(Towers.IsOnMap);
    }

    [Fact]
    public void The_decision_about_a_lost_duel_streak_can_be_postponed()
    {
        StartWithTowers(2);
        Wallet.Set(Consumable.Coin, Price);
        Data.MatchLost();
        Towers.Open();
        // The back key on the offer leads to the question whether to give up, and the back key
        // there leaves without an answer. Neither may cost coins or towers.
        foreach (string button in (string[])["pay", "yes"])
        {
            WaitForButton(button);
            App.Input.BackKey.Raise();
        }
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 3));
        Assert.Equal((Price, 2, true), (Coins, Towers.TowersWon, Data.lostStreak));
        // The decision is still open, so the same offer comes again and can now be paid.
        Towers.Open();
        Tap("pay");
        Assert.Equal((0, 2, false), (Coins, Towers.TowersWon, Data.lostStreak));
    }

    [Fact]
    public void A_lost_duel_streak_is_restored_for_coins_or_given_up()
    {
        StartWithTowers(2);
        Wallet.Set(Consumable.Coin, Price);
        Data.MatchLost();
        Towers.Open();
        Tap("pay");
        Host.Step(3);
        // Killed just after the payment: both the coins taken and the streak restored must have
        // been stored.
        KillAndRestart();
        StartWithTowers(2, isNew: false);
        Assert.Equal((0, 2, false), (Coins, Towers.TowersWon, Data.lostStreak));
        Data.MatchLost();
        PopupManager.Instance.HideAllPopups();
        Towers.Open();
        // Closing the offer asks for confirmation. "no" leads back to the offer, which the second
        // round closes again, and "yes" gives up the streak, so the order of the answers matters.
        foreach (string answer in (string[])["no", "yes"])
        {
            WaitForButton("pay");
            Host.Tap(App.Root.Find<ZimoClashLoseStreakPopup>()!.Find<Button>("close")!);
            Tap(answer);
        }
        Tap("play");
        // Neither number can be negative, so a sum of 0 means that both the towers and the chest
        // are gone.
        Assert.Equal((0, false), (Towers.TowersWon + Data.selectedTowerReward.Count, Data.lostStreak));
    }
}
