using Newtonsoft.Json.Linq;

public class ChaptersTests : GameTest
{
    private static ChaptersSave Chapters => Player.Chapters;

    private static void Pass(int first, int last)
    {
        for (int level = first; level <= last; level++)
            Player.AddOrUpdateLevelInfo(level, Chapters.GetCurrentMissionNumber());
    }

    private static void SolveCurrent()
    {
        Chapters.GetCurrentMission()!.solved = true;
        Chapters.ResolveChapterProgress();
    }

    [Fact]
    public void Only_the_first_pass_of_a_level_after_the_first_six_is_a_point()
    {
        _ = Chapters.GetCurrentChapter();
        Pass(1, 7);
        Pass(7, 7);
        Assert.Equal((0, 1), (Chapters.GetCurrentMissionNumber(), Chapters.GetCurrentMission()!.score));
    }

    [Fact]
    public void A_full_mission_waits_to_be_solved_and_then_the_next_one_opens()
    {
        _ = Chapters.GetCurrentChapter();
        Pass(1, 10);
        Assert.True(Chapters.IsFinalLevelInMission());
        Pass(11, 11);
        Assert.True(Game.SolveMissionMode);
        Assert.Equal(0, Chapters.GetCurrentMissionNumber());
        Assert.False(Chapters.currentChapter!.missions[1].unlocked);
        SolveCurrent();
        Assert.Equal(1, Chapters.GetCurrentMissionNumber());
    }

    [Fact]
    public void The_last_mission_closes_the_chapter_and_the_last_chapter_stays()
    {
        Player.SetLevelAndChapter(32, showUpgradeAnimation: true);
        Assert.True(Chapters.GetCurrentMission()!.CanBeSolved);
        SolveCurrent();
        Assert.Equal((2, true, 2), (Chapters.GetCurrentChapterNumber(), Chapters.Chapters[0].completed,
            Chapters.Chapters.Count));

        Player.SetLevelAndChapter(Game.maxLevel + 1, showUpgradeAnimation: true);
        SolveCurrent();
        Assert.Equal((16, true), (Chapters.GetCurrentChapterNumber(), Game.LastLevelReached));
    }

    [Fact]
    public void Levels_won_while_a_full_mission_waits_count_for_the_next_ones()
    {
        _ = Chapters.GetCurrentChapter();
        Pass(1, 18);                                    // the first mission is full at level 11
        Assert.Equal([5, 5, 2, 0, 0], Scores);
        Assert.Equal((0, 2), (Chapters.GetCurrentMissionNumber(), Chapters.LastGrown!.number));
        Pass(19, 33);                                   // and the chapter is full at level 31
        Assert.Null(Chapters.LastGrown);
        for (int i = 0; i < 5; i++) SolveCurrent();
        Assert.Equal((2, 2), (Chapters.GetCurrentChapterNumber(), Chapters.GetCurrentMission()!.score));
    }

    /// <summary>
    /// Some events have a "Play" button that starts the next level, though places on the map wait to be built.
    /// </summary>
    [Fact]
    public void Who_plays_on_for_more_than_an_island_before_building_skips_none()
    {
        _ = Chapters.GetCurrentChapter();
        Pass(1, 60);
        Assert.False(Chapters.IsNotCorrect());
        for (int i = 0; i < 5; i++) SolveCurrent();
        Assert.Equal((2, 25), (Chapters.GetCurrentChapterNumber(), Scores.Sum()));
    }

    /// <summary>
    /// Older versions lost points: after a full place the next one began at 0, and the last of all stood at 4 of 5
    /// while the raffle already ran.
    /// </summary>
    [Fact]
    public void Who_had_lost_a_point_gets_it_back_and_the_last_place_comes_alive()
    {
        Player.SetLevelAndChapter(20, false);
        var missions = Chapters.currentChapter!.missions;
        (missions[0].score, missions[2].score) = (6, 2);
        ChampionsLotteryController.Instance.RefreshState();
        Assert.Equal([5, 5, 3, 0, 0], Scores);

        Player.SetLevelAndChapter(Game.maxLevel + 1, showUpgradeAnimation: true);
        Chapters.GetCurrentMission()!.score--;
        Player.ChampionsLotteryPlayerData.Ended = false;
        ChampionsLotteryController.Instance.RefreshState();
        Assert.True(Game.SolveMissionMode);
        Assert.False(Game.IsLotteryActive);
        SolveCurrent();
        ChampionsLotteryController.Instance.RefreshState();
        Assert.True(Game.IsLotteryActive);
    }

    private static int[] Scores => [.. Chapters.currentChapter!.missions.Select(m => m.score)];

    [Fact]
    public void Missions_take_the_sizes_of_new_content_and_keep_every_point()
    {
        Player.SetLevelAndChapter(33, false);
        var missions = Chapters.currentChapter!.missions;
        int size = missions[0].maxScore;
        (missions[0].maxScore, missions[0].score) = (size + 4, size + 2);
        Player.FitMissionsToContent();
        Assert.Equal((size, size, 2), (missions[0].maxScore, missions[0].score, missions[1].score));
    }

    [Fact]
    public void Who_had_finished_all_chapters_goes_on_when_there_are_new_ones()
    {
        Player.AcceptTC();
        Player.SetLevelAndChapter(Game.maxLevel - 24, showUpgradeAnimation: true);
        Chapters.Chapters.RemoveAt(15);
        Chapters.currentChapter!.Complete();
        ZimoweaveGame.Start(App);
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)));
        Assert.Equal(16, Chapters.GetCurrentChapterNumber());
    }

    [Theory]
    [InlineData(1, 1, 0, 0)]
    [InlineData(7, 1, 0, 0)]
    [InlineData(14, 1, 1, 2)]
    [InlineData(33, 2, 0, 1)]
    [InlineData(500, 16, 4, 5)]
    public void Any_level_has_its_place_in_the_chapters(int next, int chapter, int mission, int score)
    {
        Player.SetLevelAndChapter(60, false);
        Player.SetLevelAndChapter(next, false);
        Assert.Equal(next - 1, Game.currentLevel);
        Assert.Equal((chapter, mission, score),
            (Chapters.GetCurrentChapterNumber(), Chapters.GetCurrentMissionNumber(),
                Chapters.GetCurrentMission()!.score));
        Assert.False(Chapters.IsNotCorrect());
    }

    [Fact]
    public void After_a_restart_the_chapter_in_play_is_the_one_in_the_list()
    {
        Player.SetLevelAndChapter(14, false);
        var read = (ChaptersSave)RecordText.Read(RecordText.Write(Chapters), typeof(ChaptersSave))!;
        Assert.Same(read.currentChapter, read.GetChapter(1));
        Assert.Equal(2, read.GetCurrentMission()!.score);
    }

    [Fact]
    public void The_servers_copy_is_taken_whole_or_not_at_all()
    {
        Player.SetLevelAndChapter(40, false);
        string sent = Chapters.ToDatabaseFormat();
        Assert.Equal(["number", "name", "completed", "missions"],
            JObject.Parse((string)JObject.Parse(sent)["chapters"]!).Properties().Select(p => p.Name));

        foreach (string bad in (string[])["""{"chapters": "null"}""", """{"chapters": "[]"}""",
            """{"chapters": "{ what"}""", """{"chapters": "{\"number\": 2, \"missions\": [null]}"}""", "no json", "{}"])
        {
            Chapters.FromDatabaseFormat(bad);
            Assert.Equal((2, 3), (Chapters.GetCurrentChapterNumber(), Chapters.GetCurrentMission()!.score));
        }

        Player.SetLevelAndChapter(1, false);
        Chapters.FromDatabaseFormat(sent);
        Assert.Equal((2, 3), (Chapters.GetCurrentChapterNumber(), Chapters.GetCurrentMission()!.score));
        Assert.True(Chapters.GetChapter(1)!.completed);

        int size = Chapters.GetCurrentMission()!.maxScore;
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
                foreach (string end in (string[])["name", "message", "comments", "post_mission_comments"])
                    Assert.Contains($"chapter_{chapter.number}_mission_{mission.number}_{end}", texts.Keys);
            }
    }
}
