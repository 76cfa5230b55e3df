/*
 * Starts events from the calendar's config with some fields exchanged, opens their popups and
 * checks that the layout and the payments cope with the new sizes. Begin prepares the player,
 * announces the changed config and returns the running event. Most tests pass that event to
 * OpenAndWait, which lets the popup settle before anything is measured. AssertNothingIsCutOff then
 * examines the popup in front, so it has to be called while that popup is still open. Tests that
 * open several popups in a row hide the last one first.
 */
using Newtonsoft.Json.Linq;

/// <summary>
/// The server may announce events with longer lists, or with other numbers, than the game's own calendar has.
/// </summary>
public sealed class VariedConfigTests : EventTestBase
{
    /// <summary>Begins a run from the game's own calendar, but with other values for these fields.</summary>
    private LiveEvent Begin(EventName name, object changes)
    {
        Player.SetLevelAndChapter(70, false);
        Player.Settings.onboardingCompleted = true;
        var config = Config(1, 75, CalendarConfig(name));
        // A field given here replaces the calendar's whole value of that name, so a list of twelve
        // is not merged with the shorter one. The property names of the anonymous object must
        // match the config's names.
        foreach (var change in JObject.FromObject(changes).Properties()) config[change.Name] = change.Value;
        Announce(name, config);
        var liveEvent = EventsManager.Instance.Find(name)!;
        // An event that did not start from this config has no record, and the test stops here with
        // an exception.
        liveEvent.Record!.justActivated = false;
        return liveEvent;
    }

    private void OpenAndWait(LiveEvent liveEvent)
    {
        liveEvent.Open();
        Host.Run(6);
    }

    /// <summary>
    /// The amounts rise by 10 from cloud to cloud, so twelve clouds end at 120.
    /// </summary>
    private static object[] MakeClouds(int count) => [.. Enumerable.Range(1, count).Select(cloud => new
    {
        Amount = 10 * cloud, PlayerRewards = new[] { new { type = Coin, amount = 10 } },
    })];

    private void AssertNothingIsCutOff()
    {
        // Texts and icons count only if they are visible and no parent clips them, since content
        // of a scrolled area may rightly lie outside the screen. The centre of each must be within
        // the width of the screen.
        var popup = PopupManager.Instance.popupStack.Front!;
        var seen = popup.All<Node>().Where(node => node is Label { Text: not "" } or Icon
            && node.IsVisible && !node.Up().Any(parent => parent.Clips)).ToArray();
        // Assert.All accepts an empty list, so a popup without content has to be caught here.
        Assert.NotEmpty(seen);
        Assert.All(seen, node => Assert.InRange(node.Center.X, 0, App.ScreenSize.X));
    }

    [Fact]
    public void Twelve_multipliers_fit_into_the_window()
    {
        OpenAndWait(Begin(EventName.ZodedeDariduriRework, new { StreakMultipliers = Enumerable.Range(1, 12) }));
        AssertNothingIsCutOff();
    }

    [Fact]
    public void The_gifts_of_twelve_clouds_fit_into_the_window()
    {
        var storm = Begin(EventName.AfterTheStorm, new { Clouds = MakeClouds(12) });
        // Spending is raised as a negative amount, and only after the event has begun, so that the
        // event is there to hear it.
        GameManager.OnConsumableSpent.Raise(Consumable.Energy, -10);
        OpenAndWait(storm);
        AssertNothingIsCutOff();
    }

    [Fact]
    public void A_team_of_eight_fits_into_the_window()
    {
        var chests = Begin(EventName.TreasureChest, new { MaxPlayersInLeaderboard = 8 });
        // The mode is set before the level is won and before the popup opens, because the eight
        // places are those of a team, not of a solo player.
        Event<TreasureChestController>().ChooseMode(isSolo: false);
        GameManager.OnBeforeEndGameFeatures.Raise(new LevelStats { passed = true });
        OpenAndWait(chests);
        Assert.Equal(8, App.Root.All<AvatarTreasureScoreUI>().Count());
        AssertNothingIsCutOff();
    }

    /// <summary>On a track with so many lanes, nobody could read the names.</summary>
    [Fact]
    public void A_race_of_twenty_players_is_shown_as_a_list()
    {
        OpenAndWait(Begin(EventName.RaceEvent, new { MaxPlayersInLeaderboard = 20 }));
        Assert.Null(App.Root.Find<RaceTrack>());
        Assert.NotNull(App.Root.Find<Ranking>());
    }

    /// <summary>The popup only shows the milestones near the next one.</summary>
    [Fact]
    public void Many_milestones_reached_at_once_are_paid_in_the_popup()
    {
        var milestone = new { Tokens = 5, Rewards = new[] { new { type = Coin, amount = 10 } } };
        var lollies = Begin(EventName.ZodedeDariduri, new { MilestoneRewards = Enumerable.Repeat(milestone, 12) });
        // With 3 paid there are 5 * 3 + 2 = 17 tokens: three milestones are full, 2 tokens are
        // left over, and 30 coins are due. With 9 there are 47 tokens and 90 coins in total, so
        // the second opening may add only the 60 for the six new milestones.
        foreach (int paid in (int[])[3, 9])
        {
            ((ZodedeDariduriPlayerData)lollies.Record!).iceCreamsCollected = 5 * paid + 2;
            OpenAndWait(lollies);
            Assert.Equal(10 * paid, Coins);
            PopupManager.Instance.HideAllPopups();
            Host.Run(1);
        }
    }

    [Fact]
    public void No_video_is_offered_for_nothing()
    {
        Player.AcceptTC();
        AdsController.Instance.Init();
        // The prize of 1 comes first and proves that a video can be offered at all. Otherwise a
        // missing button at 0 could just mean that no ads are ready.
        foreach (int prize in (int[])[1, 0])
        {
            OpenAndWait(Begin(EventName.NonStop, new { AdTicket = prize }));
            // A button that is absent and one that is hidden both count as no offer.
            Assert.Equal(prize > 0, App.Root.Find<AdButton>() is { IsVisible: true });
            PopupManager.Instance.HideAllPopups();
            OpenAndWait(Begin(EventName.Vedarudo, new { AdWatchDiceRolls = prize }));
            Assert.Equal(prize > 0, App.Root.Find<AdButton>() is { IsVisible: true });
            PopupManager.Instance.HideAllPopups();
            Begin(EventName.SeasonPass, new { AdPoints = prize });
            Assert.Equal(prize > 0, Event<SeasonPassController>().HasVideoAd);
        }
    }

    /// <summary>
    /// The pass sells looks, which stand behind the table, and more than four other kinds of prizes. The free steps are
    /// empty, and show no gift.
    /// </summary>
    [Fact]
    public void All_prizes_of_a_rich_season_can_be_seen()
    {
        // Called without arguments it makes a step with an empty list, which is how the free steps
        // get no prize.
        static object Holder(params Reward[] rewards) => new { classicRewards = rewards };
        Reward[] premium =
        [
            new(Consumable.Coin, 100), new(Consumable.Energy, 50), new(Consumable.BoosterShovel, 1),
            new(Consumable.BoosterRocket, 1), new(Consumable.BoosterPaint, 1), new(Consumable.FreeExtraLives, 1),
            new(Consumable.jigsaw_pack_common, 1), new(Consumable.jigsaw_pack_rare, 1),
            new(Consumable.jigsaw_pack_epic, 1), new(Consumable.jigsaw_joker, 1), new(Consumable.Avatar, 97),
        ];
        Begin(EventName.SeasonPass, new
        {
            RewardTierPointsNeeded = premium.Select(_ => 100),
            Rewards = new
            {
                baseRewards = premium.Select(_ => Holder()),
                premiumRewards = premium.Select(prize => Holder(prize)),
            },
        });
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPassPurchase);
        Host.Run(4);
        var picture = App.Root.Find<PictureWindow>()!;
        var gifts = App.Root.All<OfferGift>().ToArray();
        // Eleven premium prizes less the avatar, which is shown as a look and not as a gift.
        Assert.Equal(10, gifts.Length);
        Assert.All(gifts, gift => Assert.InRange(gift.ToScreen(default).X, picture.ToScreen(default).X, 1080));
        // ToScreen of the size gives the corner opposite the origin, so this is the lowest edge of
        // all looks. Each gift must start below it to stay uncovered.
        float lookBottom = App.Root.All<PrizeTile>().Max(tile => tile.ToScreen(tile.ActualSize).Y);
        Assert.All(gifts, gift => Assert.True(gift.ToScreen(default).Y > lookBottom));
        PopupManager.Instance.HideAllPopups();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Host.Run(2);
        // A free step without a prize keeps its tile in the tree but inactive.
        Assert.Contains(App.Root.All<SeasonPassRewardsSegment>(), step => !step.Find<PrizeTile>()!.Active);
    }

    [Fact]
    public void The_numbers_below_twelve_prizes_of_the_block_puzzle_do_not_cover_each_other()
    {
        var prizes = Enumerable.Repeat(new RankRewards(1500, [new(Consumable.Coin, 10)]), 12);
        var blocks = Begin(EventName.Zimodoku, new { Prizes = prizes });
        // The track is checked at its start and with nine prizes reached, at 1500 * 9 = 13500
        // points.
        foreach (int reached in (int[])[0, 9])
        {
            ((ZimodokuEventPlayerData)blocks.Record!).score = 1500 * reached;
            OpenAndWait(blocks);
            var cells = App.Root.Find<PrizeTrack>()!.Children.Where(node => node is not PrizeTile).ToArray();
            // Each number is paired with its right neighbour. Their centres must be at least the
            // width of the first apart, which keeps numbers of equal width from overlapping. A
            // wrong order would give a negative distance and fail too.
            Assert.All(cells.Zip(cells.Skip(1)), pair =>
                Assert.InRange(pair.Second.Center.X - pair.First.Center.X, pair.First.ActualSize.X, 1080));
            PopupManager.Instance.HideAllPopups();
        }
    }
}
