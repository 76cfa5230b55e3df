/// <summary>
/// Checks when the pages of the story comic unlock, which popups bring them to a new player, and
/// how new pages are revealed. The page count is tested by itself, while the other tests run the
/// map or open the chapters popup directly. Those tests switch on the new onboarding before they
/// set the level, so that the first levels fall into chapter 0. VisitMap plays a player who closes
/// whatever opens, and since progress is kept between its calls, a second visit shows what comes
/// only once.
/// </summary>
public class StoryTests : GameTestBase
{
    /// <summary>
    /// The pages unlock at 7, 12, 12 and 20. Level 12 opens three of them, and two are new because
    /// they unlock at exactly this level. At 15 the same three are open, but none is new.
    /// </summary>
    [Theory]
    [InlineData(5, 0, 0)]
    [InlineData(12, 3, 2)]
    [InlineData(15, 3, 0)]
    public void Comic_pages_unlock_at_their_levels(int level, int openPages, int newPages) =>
        Assert.Equal((openPages, newPages), ComicPopup.CountOpenPages([7, 12, 12, 20], level));

    [Fact]
    public void New_players_see_the_story_intro_and_each_comic_page_once()
    {
        ConfigVariables.OnboardingNewChapters = true;
        Player.SetLevelAndChapter(3, false);
        Assert.Equal(0, Player.Chapters.GetCurrentChapterNumber());
        Assert.Equal(406, Game.maxLevel);
        Assert.All(Player.ChapterModelCache[0].missions, mission =>
            Assert.Equal(mission.name, Text.Chapters($"chapter_0_mission_{mission.number}_name")));
        Assert.Equal([PopupType.Chapters, PopupType.Comic], VisitMap());
        // Nothing has changed since the first visit, so neither popup may come again.
        Assert.Empty(VisitMap());
        Assert.False(App.Root.Find<AvatarHelper>()!.IsVisible);  // Zimo comes with the first mission
        Player.SetLevelAndChapter(ConfigVariables.OnboardingMissionsUnlock + 1, false);
        VisitMap();
        Assert.True(App.Root.Find<AvatarHelper>()!.IsVisible);
        Host.Tap(App.Root.Find<StoryButton>()!);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Comic), 1));
    }

    [Fact]
    public void Two_new_comic_pages_are_revealed_one_after_the_other()
    {
        ConfigVariables.OnboardingNewChapters = true;
        Player.SetLevelAndChapter(9, false);
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters, new ChaptersParam(false, comicUnlockType.duble));
        var book = App.Root.Find<ComicBook>()!;
        int first = book.currentPage;
        AssertPageIsRevealed();
        Host.Tap(book.All<RoundButton>().Last());
        AssertPageIsRevealed(isCovered: true);
        Assert.Equal(first + 1, book.currentPage);
        Assert.Empty(App.Input.BlockReasons);
        Host.Press(Key.Escape);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 1));

        void AssertPageIsRevealed(bool isCovered = false)
        {
            Host.Run(.3f);
            if (isCovered)
            {
                // Another popup covers the book for a while, and the page must still have its last
                // picture to reveal afterwards.
                PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
                Host.Run(1);
                PopupManager.Instance.ClosePopupByType(PopupType.Info);
                Host.Run(.6f);
            }
            Assert.Equal(0, book.All<ComicPicture>().Last().Opacity);
            Host.Run(15);
        }
    }

    /// <summary>Comes to the map and closes everything that opens there. Returns these popups.</summary>
    private List<PopupType> VisitMap()
    {
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        List<PopupType> seen = [];
        // 24 steps of half a second make a visit of 12 seconds.
        for (int i = 0; i < 24; i++)
        {
            Host.Run(.5f);
            if (App.Root.All<PopupBase>().FirstOrDefault(p => p.IsVisible) is not { } popup
                || App.Input.BlockReasons.Any()) continue;
            seen.Add(popup.popupType);
            popup.Close();
        }
        // A popup that is still closing may be seen again half a second later, so repeats are
        // dropped. The order stays.
        return [.. seen.Distinct()];
    }
}
