/*
 * Checks how won levels turn into mission points, and how solved missions open the next mission or
 * chapter. Points come with the first win of a level from level 7 on, five to a mission and 25 to
 * a chapter in these tests, but the current mission moves on only when it is marked as solved and
 * the progress is resolved. Most tests bring the player's save to a state with WinLevels,
 * SolveCurrentMission or SetLevelAndChapter and then read it through Chapters and Scores. The
 * others cover saving and loading, data from the server, repair of old saves and the texts and
 * rewards of the missions.
 */
using Newtonsoft.Json.Linq;

public class ChaptersTests : GameTestBase
{
    private static ChaptersSave Chapters => Player.Chapters;

    /// <summary>
    /// Both ends are included. The mission number is read anew for each level, as a win may change
    /// it.
    /// </summary>
    private static void WinLevels(int first, int last)
    {
        for (int level = first; level <= last; level++)
            Player.AddOrUpdateLevelInfo(level, Chapters.GetCurrentMissionNumber());
    }

    /// <summary>
    /// Marking the mission is not enough: ResolveChapterProgress has to follow, as it moves on to
    /// the next mission or chapter. There must be a current mission.
    /// </summary>
    private static void SolveCurrentMission()
    {
        Chapters.GetCurrentMission()!.solved = true;
        Chapters.ResolveChapterProgress();
    }

    [Fact]
    public void Only_the_first_win_of_a_level_scores_and_only_from_level_7_on()
    {
        // The result is dropped; the call is made for its effect on the new save, before any level
        // is won.
        _ = Chapters.GetCurrentChapter();
        WinLevels(1, 7);
        // Levels 1 to 6 give nothing and level 7 gives one point, so a second win of level 7 must
        // leave the score at 1.
        WinLevels(7, 7);
        Assert.Equal((0, 1), (Chapters.GetCurrentMissionNumber(), Chapters.GetCurrentMission()!.score));
    }

    [Fact]
    public void The_next_mission_opens_only_when_the_full_one_is_solved()
    {
        _ = Chapters.GetCurrentChapter();
        WinLevels(1, 10);
        // Levels 7 to 10 have given four of the five points, so level 11 is the one that fills the
        // mission.
        Assert.True(Chapters.IsFinalLevelInMission());
        WinLevels(11, 11);
        Assert.True(Game.SolveMissionMode);
        Assert.Equal(0, Chapters.GetCurrentMissionNumber());
        Assert.False(Chapters.currentChapter!.missions[1].unlocked);
        SolveCurrentMission();
        Assert.Equal(1, Chapters.GetCurrentMissionNumber());
    }

    [Fact]
    public void The_last_mission_completes_its_chapter_and_the_last_chapter_stays_current()
    {
        // With 32 as the next level, 31 are won. Less the six that don't score, that makes 25
        // points, so all five missions are full and the last one is current.
        Player.SetLevelAndChapter(32, showUpgradeAnimation: true);
        Assert.True(Chapters.GetCurrentMission()!.CanBeSolved);
        SolveCurrentMission();
        Assert.Equal((2, true, 2), (Chapters.GetCurrentChapterNumber(), Chapters.Chapters[0].completed,
            Chapters.Chapters.Count));

        Player.SetLevelAndChapter(Game.maxLevel + 1, showUpgradeAnimation: true);
        // There is no chapter after the sixteenth, so solving its last mission must leave the
        // number at 16 instead of moving on.
        SolveCurrentMission();
        Assert.Equal((16, true), (Chapters.GetCurrentChapterNumber(), Game.LastLevelReached));
    }

    [Fact]
    public void Levels_won_while_a_full_mission_waits_count_for_the_next_ones()
    {
        _ = Chapters.GetCurrentChapter();
        WinLevels(1, 18);  // the first mission is full at level 11
        // Levels 7 to 18 are twelve points: five, five and two. They go to missions that are not
        // open yet, which is why the last scored mission is number 2 while the current one is
        // still 0.
        Assert.Equal([5, 5, 2, 0, 0], Scores);
        Assert.Equal((0, 2), (Chapters.GetCurrentMissionNumber(), Chapters.LastScoredMission!.number));
        WinLevels(19, 33);  // and the chapter is full at level 31
        // Levels 32 and 33 no longer fit into the full chapter, so no mission in it counts as the
        // last scored one. Their two points must turn up in the next chapter once all five
        // missions are solved.
        Assert.Null(Chapters.LastScoredMission);
        for (int i = 0; i < 5; i++) SolveCurrentMission();
        Assert.Equal((2, 2), (Chapters.GetCurrentChapterNumber(), Chapters.GetCurrentMission()!.score));
    }

    /// <summary>
    /// Some events have a "Play" button that starts the next level, though places on the map wait to be built.
    /// </summary>
    [Fact]
    public void No_chapter_is_skipped_if_the_player_plays_far_ahead_before_building()
    {
        _ = Chapters.GetCurrentChapter();
        WinLevels(1, 60);
        Assert.False(Chapters.IsNotCorrect());
        for (int i = 0; i < 5; i++) SolveCurrentMission();
        // Levels 7 to 60 are 54 points. The first chapter takes 25 and the second is filled with
        // another 25, while four are left over for the third. The player must still stand in the
        // second chapter and not be moved past it.
        Assert.Equal((2, 25), (Chapters.GetCurrentChapterNumber(), Scores.Sum()));
    }

    /// <summary>
    /// Older versions lost points: after a full place the next one began at 0, and the last of all stood at 4 of 5
    /// while the raffle already ran.
    /// </summary>
    [Fact]
    public void Mission_points_lost_in_older_versions_are_restored()
    {
        Player.SetLevelAndChapter(20, false);
        var missions = Chapters.currentChapter!.missions;
        // Level 20 as the next one means 13 points, so 5, 5 and 3. The changed scores 6, 5 and 2
        // have the same sum but one point in the wrong place.
        missions[0].score = 6;
        missions[2].score = 2;
        ChampionsLotteryController.Instance.RefreshState();
        Assert.Equal([5, 5, 3, 0, 0], Scores);

        Player.SetLevelAndChapter(Game.maxLevel + 1, showUpgradeAnimation: true);
        // The last mission now stands one point short while the raffle is marked as running. The
        // refresh must give the point back and stop the raffle until the mission is solved. After
        // solving, a second refresh is needed to start it.
        Chapters.GetCurrentMission()!.score--;
        Player.ChampionsLotteryPlayerData.Ended = false;
        ChampionsLotteryController.Instance.RefreshState();
        Assert.True(Game.SolveMissionMode);
        Assert.False(Game.IsLotteryActive);
        SolveCurrentMission();
        ChampionsLotteryController.Instance.RefreshState();
        Assert.True(Game.IsLotteryActive);
    }

    /// <summary>
    /// Scores of the current chapter only, in the order of its missions. It is computed on each
    /// use, so it follows the save when the chapter changes.
    /// </summary>
    private static int[] Scores => [.. Chapters.currentChapter!.missions.Select(m => m.score)];

    [Fact]
    public void Missions_adopt_their_new_sizes_and_keep_all_points()
    {
        Player.SetLevelAndChapter(33, false);
        var missions = Chapters.currentChapter!.missions;
        int size = missions[0].maxScore;
        // The save claims a mission four points larger than the content has, filled to two points
        // above the real size. Fitting must cut the size back and pass the two surplus points on
        // to the next mission.
        missions[0].maxScore = size + 4;
        missions[0].score = size + 2;
        Player.FitMissionsToContent();
        Assert.Equal((size, size, 2), (missions[0].maxScore, missions[0].score, missions[1].score));
    }

    [Fact]
    public void New_chapters_open_for_players_who_had_finished_all()
    {
        Player.AcceptTC();
        Player.SetLevelAndChapter(Game.maxLevel - 24, showUpgradeAnimation: true);
        // Index 15 is the sixteenth chapter. Without it, and with the current one completed, the
        // save looks like one from a time when there was nothing more to play. Starting the game
        // must then open chapter 16.
        Chapters.Chapters.RemoveAt(15);
        Chapters.currentChapter!.Complete();
        ZimoweaveGame.Start(App);
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)));
        Assert.Equal(16, Chapters.GetCurrentChapterNumber());
    }

    /// <summary>
    /// For 14 as the next level, 13 are won and seven of them score: five fill mission 0 and two go
    /// to mission 1. For 33 there are 26 points, one more than the first chapter holds. 500 lies
    /// beyond the last level, so the last mission is full.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 0, 0)]
    [InlineData(7, 1, 0, 0)]
    [InlineData(14, 1, 1, 2)]
    [InlineData(33, 2, 0, 1)]
    [InlineData(500, 16, 4, 5)]
    public void Setting_the_level_also_sets_its_chapter_and_mission(int next, int chapter, int mission, int score)
    {
        // Starting from 60 makes most cases go backwards, so points and chapters that the lower
        // level has not reached must be taken away again.
        Player.SetLevelAndChapter(60, false);
        Player.SetLevelAndChapter(next, false);
        Assert.Equal(next - 1, Game.currentLevel);
        Assert.Equal((chapter, mission, score),
            (Chapters.GetCurrentChapterNumber(), Chapters.GetCurrentMissionNumber(),
                Chapters.GetCurrentMission()!.score));
        Assert.False(Chapters.IsNotCorrect());
    }

    [Fact]
    public void The_current_chapter_is_the_same_object_as_in_the_list_after_loading()
    {
        Player.SetLevelAndChapter(14, false);
        var read = (ChaptersSave)RecordText.Read(RecordText.Write(Chapters), typeof(ChaptersSave))!;
        // If loading made two objects of the chapter, progress would be written to one and the
        // list would keep the other.
        Assert.Same(read.currentChapter, read.GetChapter(1));
        Assert.Equal(2, read.GetCurrentMission()!.score);
    }

    [Fact]
    public void Chapters_from_the_server_are_taken_completely_or_not_at_all()
    {
        Player.SetLevelAndChapter(40, false);
        string sent = Chapters.ToDatabaseFormat();
        // The chapters are a JSON text inside the JSON, so it has to be parsed twice. The inner
        // object is a single chapter, and the order of its properties is checked too.
        Assert.Equal(["number", "name", "completed", "missions"],
            JObject.Parse((string)JObject.Parse(sent)["chapters"]!).Properties().Select(p => p.Name));

        // Null, a list, broken text, a missing mission, no JSON and an empty object must each be
        // ignored without an exception. Level 40 gives 33 points, 25 for the first chapter and
        // eight for the second, hence a score of 3 in its second mission.
        foreach (string bad in (string[])["""{"chapters": "null"}""", """{"chapters": "[]"}""",
            """{"chapters": "{ what"}""", """{"chapters": "{\"number\": 2, \"missions\": [null]}"}""", "no json", "{}"])
        {
            Chapters.FromDatabaseFormat(bad);
            Assert.Equal((2, 3), (Chapters.GetCurrentChapterNumber(), Chapters.GetCurrentMission()!.score));
        }

        // Going back to the start first makes sure that the values below come from the text that
        // was sent. It holds only the current chapter, yet the one before must count as completed
        // afterwards.
        Player.SetLevelAndChapter(1, false);
        Chapters.FromDatabaseFormat(sent);
        Assert.Equal((2, 3), (Chapters.GetCurrentChapterNumber(), Chapters.GetCurrentMission()!.score));
        Assert.True(Chapters.GetChapter(1)!.completed);

        int size = Chapters.GetCurrentMission()!.maxScore;
        // The quotes of the inner text are escaped, so the search text needs the backslash as
        // well. A huge size from the server must not replace the one from the content.
        Chapters.FromDatabaseFormat(sent.Replace($"maxScore\\\":{size}", "maxScore\\\":2000000000"));
        Assert.Equal(size, Chapters.GetCurrentMission()!.maxScore);
    }

    [Fact]
    public void Every_mission_has_its_texts_and_pays_something()
    {
        var texts = LanguageController.Instance.Table(Language.English, LocalizationTable.Chapters).Texts;
        Assert.Equal(Enumerable.Range(1, 16), Player.ChapterModelCache.Keys);
        foreach (var chapter in Player.ChapterModelCache.Values)
            foreach (var mission in chapter.missions)
            {
                Assert.NotEmpty(mission.missionRewards);
                // Missions are counted from 0 and chapters from 1, so the first key is
                // chapter_1_mission_0_name.
                foreach (string end in (string[])["name", "message", "comments", "post_mission_comments"])
                    Assert.Contains($"chapter_{chapter.number}_mission_{mission.number}_{end}", texts.Keys);
            }
    }
}
