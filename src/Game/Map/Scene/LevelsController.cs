namespace Zimoweave;

/// <summary>The part of the map that shows a chapter: it loads islands and sails from one to the next.</summary>
public sealed class LevelsController : Node
{
    private IslandView? view;
    private NeighbourIslands? neighbours;
    private int coverCount;

    /// <summary>The controller of the map; null while the map isn't shown.</summary>
    public static LevelsController? Instance => App.Current.Root.Find<LevelsController>();

    /// <summary>The chapter that is shown.</summary>
    public ChapterObject? currentChapter { get; private set; }

    public LevelsController() => Size = Length.Fill;

    public void Init()
    {
        if (Player.Chapters.GetCurrentChapter() is { } chapter) LoadChapterPrefab(chapter);
    }

    /// <summary>Hides the map while something covers it completely, so that it isn't drawn for nothing.</summary>
    public Lease HideBehind(Owner owner)
    {
        coverCount++;
        Opacity = 0;
        return owner.Lease("covers the map", () =>
        {
            coverCount--;
            Opacity = coverCount > 0 ? 0 : 1;
        });
    }

    /// <summary>Moves the camera close to a place, or back to the whole island if there is none.</summary>
    public Tween LookAt(MissionSpot? place) => view!.LookAt(place);

    /// <summary>The place of the current mission.</summary>
    public MissionSpot? CurrentSpot => currentChapter?.GetChapterObjectCurrentMission()?.Parent as MissionSpot;

    public bool IsInternetAvailable => Util.IsInternetEnabled;

    /// <summary>
    /// True if the map shows the player's current chapter, and not an earlier one that the player visits.
    /// </summary>
    public bool IsCurrentChapterLoaded => currentChapter?.ChapterNumber == Player.Chapters.GetCurrentChapterNumber();

    public void GoToCurrentChapter() => GoToChapter(Player.Chapters.GetCurrentChapterNumber());

    /// <summary>Shows another chapter at once.</summary>
    public void GoToChapter(int number)
    {
        if (Player.Chapters.GetChapter(number) is { } chapter) LoadChapterPrefab(chapter);
    }

    /// <summary>
    /// Takes Zimo by boat to the chapter that has just opened. Then the map goes on with whatever else is due.
    /// </summary>
    public Steps SailToNextChapter()
    {
        yield return Wait.Until(() => !PopupManager.Instance.IsAnyPopupOpened());
        if (Player.Chapters.GetCurrentChapter() is not { } chapter) yield break;
        if (!IsCurrentChapterLoaded && view != null && currentChapter?.avatar is { } zimo)
        {
            using var block = BlockInput("sailing");
            using var fast = new FastForward(this);
            var hiddenHud = UiPopupInteraction.HideHud(this);
            zimo.ShowAvatar();
            neighbours?.FadeOut(.4f);
            yield return Wait.Seconds(.4f);
            var island = MakeIsland(chapter);
            yield return view.SailTo(island, zimo);
            Show(island, chapter);
            currentChapter!.PauseAfterSailing();
            yield return null;  // the new name and the first mission are painted in this frame
            hiddenHud.End();
            currentChapter?.GetChapterObjectCurrentMission()?.UnlockMission();
            yield return null;  // the next step gets a frame of its own, to keep both short
        }
        else if (!IsCurrentChapterLoaded) LoadChapterPrefab(chapter);
        Game.CheckAnimationsStateDone();
    }

    /// <summary>Creates the island of a chapter, and shows it.</summary>
    private void LoadChapterPrefab(ChapterState chapter)
    {
        if (!Player.ChapterModelCache.TryGetValue(chapter.number, out var model)
            || model.missions.Count != chapter.missions.Count)
        {
            // The content has changed since this progress was saved.
            Player.RestartChapters();
            chapter = Player.Chapters.GetCurrentChapter()!;
        }
        var island = MakeIsland(chapter);
        if (view == null) view = Add(new IslandView(island));
        else view.Show(island);
        Show(island, chapter);
    }

    protected override void OnArranged() => neighbours?.FitInto(ActualSize);

    private static Island MakeIsland(ChapterState chapter) =>
        Island.Of(chapter.number - 1, ChapterObject.CountStones(chapter));

    private void Show(Island island, ChapterState chapter)
    {
        currentChapter = island.Add(new ChapterObject(island, chapter));
        neighbours = island.Add(new NeighbourIslands(chapter.number));
        neighbours.FitInto(ActualSize);
        ChapterObject.refreshExternalUi.Raise();
    }

    /// <summary>Shows the beginning of the story once to players of the new first chapters.</summary>
    public static void CheckIntroComic()
    {
        var save = Player.ComicSave;
        if (save.introSeen || !ConfigVariables.OnboardingNewChapters
            || Player.Levels.currentLevel > ConfigVariables.OnboardingMissionsUnlock) return;
        PopupManager.Instance.ShowPopupLater(PopupType.Chapters, new ChaptersParam(false, comicUnlockType.intro));
        save.introSeen = true;
        save.Save();
    }
}
