/*
 * Checks how achievements are counted, ranked, paid, shown and stored. Counters grow through
 * `AddStat` or through the statistics of won levels, `CheckAchievements` then marks the ranks that
 * were reached, and `ClaimAchievement` pays a marked rank and moves on to the next goal. The tests
 * of the popup leave those last two steps to the game and only close the gifts that appear. All
 * tests start at level 50 with a record initialized for it, since the level decides which kinds
 * are unlocked.
 */
using Newtonsoft.Json.Linq;

public sealed class AchievementTests : GameTestBase
{
    /// <summary>
    /// Looked up anew on each use, because a restart of the game replaces the record and the
    /// achievements in it.
    /// </summary>
    private static AchievementsSave Record => Player.Achievements;
    private static Achievement Of(AchievementType type) => Record.GetAchievementByType(type)!;

    public AchievementTests()
    {
        Player.SetLevelAndChapter(50, false);
        Record.Init();
    }

    [Fact]
    public void Each_achievement_rank_is_paid_once_even_after_a_crash()
    {
        Record.AddStat(CustomStat.ShovelsUsed, 12);  // 5 is bronze, 30 silver, 130 gold
        var bronze = Of(AchievementType.ShovelBoostersUsed);
        // A score of 12 is past the bronze goal of 5, but nothing can be claimed until
        // `CheckAchievements` has marked the rank.
        Assert.False(Record.ClaimAchievement(bronze));
        Record.CheckAchievements();
        int energy = Wallet.Get(Consumable.Energy);
        Assert.True(Record.ClaimAchievement(bronze));
        Assert.False(Record.ClaimAchievement(bronze));
        Host.Step();
        KillAndRestart();
        Record.Init();
        // Exactly one payment of 30 energy must survive the kill: a lost claim or a second one
        // would give another sum.
        Assert.Equal(energy + 30, Wallet.Get(Consumable.Energy));
        var silver = Of(AchievementType.ShovelBoostersUsed);
        // The score is not reset between ranks. The 12 shovels stay and now count towards the
        // silver goal of 30.
        Assert.Equal((AchievementRank.Silver, 12, 30), (silver.rank, silver.Score, silver.MaxScore));

        // The total is now 212, beyond both 30 and 130. Two ranks are left for three passes, so
        // the last pass must not pay or count anything again.
        Record.AddStat(CustomStat.ShovelsUsed, 200);
        for (int i = 0; i < 3; i++)
        {
            Record.CheckAchievements();
            Record.ClaimAchievement(Of(AchievementType.ShovelBoostersUsed));
        }
        Assert.False(Record.IsAchievementActive(AchievementType.ShovelBoostersUsed));
        Assert.Single(Record.GetFinishedAchievements());
        Assert.Equal(1, Record.CountOf(AchievementRank.Silver));
    }

    [Fact]
    public void Completed_achievements_come_first_sorted_by_how_far_they_were_exceeded()
    {
        Record.AddStat(CustomStat.ShovelsUsed, 6);                          // of 5
        Record.AddStat(CustomStat.RocketsUsed, 10);                         // of 5
        Record.AddStat(CustomStat.HedgesSolved, 49);                        // of 50
        Record.CheckAchievements();
        // The order follows score divided by goal: 10 of 5 is 2, 6 of 5 is 1.2, and 49 of 50 is
        // just short of 1. Sorting by the bare score would put the hedges first.
        Assert.Equal([AchievementType.RocketBoostersUsed, AchievementType.ShovelBoostersUsed,
            AchievementType.HedgesSolved], Record.GetActiveAchievements().Take(3).Select(one => one.type));
    }

    [Theory, InlineData(0), InlineData(200)]
    public void Reached_ranks_are_claimed_automatically_and_the_list_stays_open(int shovels)
    {
        Record.AddStat(CustomStat.ShovelsUsed, shovels);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests, PopupType.Achievements);
        AchievementRank[] ranks = shovels == 0 ? []
            : [AchievementRank.Bronze, AchievementRank.Silver, AchievementRank.Gold];
        foreach (var rank in ranks)
        {
            Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null));
            // When a gift appears, its own rank is already counted and the next one is not, so the
            // ranks are claimed one at a time.
            Assert.Equal((1, 0), (Record.CountOf(rank), Record.CountOf(rank + 1)));
            CloseReward();
        }
        // After the last gift, or at once if there was none, three seconds show that the list does
        // not close by itself. Only the key closes it.
        Host.Run(3);
        Assert.False(App.Root.Find<ShowQuestsPopup>()!.IsClosing);
        Host.Press(Key.Enter);
        Host.Run(1);
        Assert.Null(App.Root.Find<ShowQuestsPopup>());
    }

    /// <summary>
    /// A player who leaves while the gifts come one by one gets the rest in one gift, and isn't led back to the list.
    /// </summary>
    [Theory, InlineData(0), InlineData(1)]
    public void Closing_the_achievements_pays_all_remaining_ranks_at_once(int seen)
    {
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseMapPopups();
        Record.AddStat(CustomStat.ShovelsUsed, 200);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests, PopupType.Achievements);
        var popup = App.Root.Find<ShowQuestsPopup>()!;
        // `seen` gifts are taken one by one before the list is closed. With 0 the single gift that
        // follows covers three ranks, with 1 it covers the remaining two.
        for (int i = 0; i < seen; i++) CloseReward();
        Host.Run(.3f);
        Host.Tap(popup.Find<RoundButton>("close")!);
        Assert.True(Host.RunUntil(() => popup.Ended, 1));
        CloseReward();
        Host.Run(3);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.Equal(3, Record.CountOf(AchievementRank.Bronze) + Record.CountOf(AchievementRank.Silver)
            + Record.CountOf(AchievementRank.Gold));
    }

    private void CloseReward()
    {
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>()?.Find<BigButton>("continue")?.IsVisible == true));
        // The popup is held in a variable because the next gift may already be open when this one
        // ends, and a new search could find that one instead.
        var gift = App.Root.Find<RewardPopup>()!;
        Host.Tap(gift.Find<BigButton>("continue")!);
        Assert.True(Host.RunUntil(() => gift.Ended));
    }

    /// <summary>
    /// The counters of coins and energy stay in view above the card, and must not cover its close button. Nor may the
    /// tutorial about quests prevent closing while it is still due.
    /// </summary>
    [Theory, InlineData(450, 975), InlineData(1440, 860), InlineData(1920, 1061)]
    public void The_achievements_can_be_closed_in_every_window_size(int width, int height)
    {
        Player.DailyQuests.Init();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseMapPopups();
        // A completed quest makes the tutorial due. The assertion after it guards this setup,
        // without which the test could pass while checking nothing about the tutorial.
        Player.DailyQuests.Quests![0].completed = true;
        Assert.True(Player.DailyQuests.IsLessonDue);
        App.Resize(width, height);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests, PopupType.Achievements);
        Host.Run(2);
        var popup = App.Root.Find<ShowQuestsPopup>()!;
        Host.Tap(popup.Find<RoundButton>("close")!);
        Assert.True(Host.RunUntil(() => popup.Ended));
    }

    [Fact]
    public void Achievements_count_only_won_levels_and_unlocked_kinds()
    {
        var level = new LevelStats { passed = true, movesFillMade = 40, bubblesDestroyed = 2, bubblesMistakes = 5 };
        Player.AddLevelStats(level);
        // This level was not passed, so its 40 moves must not count: the expected score is 40 and
        // not 80.
        Player.AddLevelStats(new LevelStats { movesFillMade = 40 });
        Record.AddStat(CustomStat.HedgeBossesKilled, 3);  // this boss comes with a later level
        Assert.Equal(40, Record.GetScoreByType(AchievementType.RegularFilled));
        Assert.Equal(0, Record.GetScoreByType(AchievementType.BubblesSolved));  // mistakes never make a score negative
        Assert.Equal(0, Record.GetScoreByType(AchievementType.HedgeBoss));
        Assert.Null(Record.GetAchievementByType(AchievementType.HedgeBoss));
    }

    [Fact]
    public void The_server_copy_of_achievements_contains_only_the_stored_values()
    {
        // energy is counted from the beginning, before there are achievements
        Assert.Contains(@"\""19\"":0", Record.ToDatabaseFormat());
        // With a single kind and a single counter left, the whole text can be predicted. The
        // counter of spent energy has the key 19, and its value is stored only under `Stats`, not
        // with the achievement.
        Record.ActiveAchievements.RemoveAll(a => a.type != AchievementType.EnergySpent);
        Record.Stats.Clear();
        Record.AddStat(CustomStat.EnergySpent, 15);
        string copy = Record.ToDatabaseFormat();
        Assert.Contains("""{"ActiveAchievements":"[{\"type\":1,\"rank\":1,\"status\":1}]",""", copy);
        Assert.EndsWith("""Stats":"{\"19\":15}"}""", copy);
        var other = new AchievementsSave();
        other.FromDatabaseFormat(copy);
        // Reading the copy into an empty record and writing it again must give the same text, so
        // nothing is lost on the way.
        Assert.Equal(copy, other.ToDatabaseFormat());
    }

    [Fact]
    public void Every_achievement_has_texts_an_icon_and_its_own_counter()
    {
        var all = AchievementsSettings.Instance.Achievements;
        // Two models that share a type or a counter would lose one of them here and make the
        // second number smaller.
        Assert.Equal(all.Count, all.DistinctBy(model => model.type).DistinctBy(model => model.stat).Count());
        foreach (var model in all)
        {
            Assert.Equal(3, model.goals.Length);
            Assert.True(App.Assets.Icon(model.icon, 50) != null, model.icon);
            // A text in which the key itself still appears counts as missing.
            Assert.DoesNotContain("achievement_", Text.Achievements($"achievement_{model.type}_name"));
            Assert.DoesNotContain("achievement_", Text.Achievements($"achievement_{model.type}_description"));
        }
    }

    /// <summary>
    /// When one of these events begins, it is the only thing that the map shows on that visit. So none of them may
    /// begin at the level that introduces achievements.
    /// </summary>
    [Theory, InlineData("Jigsaw"), InlineData("Vedarudo"), InlineData("SeasonalCollectionEvent")]
    public void No_event_begins_at_the_level_that_introduces_achievements(string kind)
    {
        var line = JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(line => (string?)line["kind"] == kind);
        // The level to avoid is one above the constant: if that were 10, a `RequiredLevel` of 11
        // would fail. `First` throws if the calendar has no line of this kind.
        Assert.NotEqual(ConfigVariables.OnboardingAchievementsUnlock + 1, (int)line["conditions"]!["RequiredLevel"]!);
    }
}
