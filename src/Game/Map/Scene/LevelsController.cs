namespace Zimoweave;

/// <summary>The part of the map that shows a chapter: it loads islands and sails from one to the next.</summary>
public sealed class LevelsController : Node
{
    private IslandView? view;
    private Neighbours? neighbours;
    private int covers;

    /// <summary>The map's own, while the map is there.</summary>
    public static LevelsController? Instance => App.Current.Root.Find<LevelsController>();

    /// <summary>The chapter that is shown.</summary>
    public ChapterObject? currentChapter { get; private set; }

    public LevelsController() => Width = Height = Length.Fill;

    public void Init()
    {
        if (Player.Chapters.GetCurrentChapter() is { } chapter) LoadChapterPrefab(chapter);
    }

    /// <summary>Nobody sees the map while this lasts: so it isn't drawn.</summary>
    public Lease Cover(Owner by)
    {
        covers++;
        Opacity = 0;
        return by.Lease("covers the map", () => Opacity = --covers > 0 ? 0 : 1);
    }

    /// <summary>The camera comes close to a place, or goes back until the whole island is seen.</summary>
    public Tween LookAt(Spot? place) => view!.LookAt(place);

    /// <summary>The place that is being built.</summary>
    public Spot? PlaceNow => currentChapter?.GetChapterObjectCurrentMission()?.Parent as Spot;

    public bool IsInternetAvailable => Util.IsInternetEnabled;

    public bool IsCurrentChapterLoaded => currentChapter?.ChapterNumber == Player.Chapters.GetCurrentChapterNumber();

    public void GoToCurrentChapter() => GoToChapter(Player.Chapters.GetCurrentChapterNumber());

    /// <summary>Shows another chapter at once.</summary>
    public void GoToChapter(int number)
    {
        if (Player.Chapters.GetChapter(number) is { } chapter) LoadChapterPrefab(chapter);
    }

    /// <summary>Zimo takes the boat to the chapter that has just opened, and the map goes on from there.</summary>
    public Steps SailToNextChapter()
    {
        yield return Wait.Until(() => !PopupManager.Instance.IsAnyPopupOpened());
        if (Player.Chapters.GetCurrentChapter() is not { } chapter) yield break;
        if (!IsCurrentChapterLoaded && view != null && currentChapter?.avatar is { } crew)
        {
            using var block = BlockInput("sailing");
            using var haste = new Haste(this);
            var aside = UiPopupInteraction.StepAside(this);
            crew.ShowAvatar();
            neighbours?.Fade();
            yield return Wait.Seconds(.4f);
            var island = MakeIsland(chapter);
            yield return view.SailTo(island, crew);
            Show(island, chapter);
            currentChapter!.Land();
            yield return null;                          // its name and its first mission are to be painted
            aside.End();
            currentChapter?.GetChapterObjectCurrentMission()?.UnlockMission();
            yield return null;                          // what comes next has a frame of its own
        }
        else if (!IsCurrentChapterLoaded) LoadChapterPrefab(chapter);
        Game.CheckAnimationsStateDone();
    }

    private void LoadChapterPrefab(ChapterState chapter)
    {
        if (!Player.ChapterModelCache.TryGetValue(chapter.number, out var model)
            || model.missions.Count != chapter.missions.Count)
        {
            Player.RestartChapters();
            chapter = Player.Chapters.GetCurrentChapter()!;
        }
        var island = MakeIsland(chapter);
        if (view == null) view = Add(new IslandView(island));
        else view.Show(island);
        Show(island, chapter);
    }

    protected override void OnArranged() => neighbours?.LieIn(Extent);

    private static Island MakeIsland(ChapterState chapter) =>
        Island.Of(chapter.number - 1, ChapterObject.StonesOf(chapter));

    private void Show(Island island, ChapterState chapter)
    {
        currentChapter = island.Add(new ChapterObject(island, chapter));
        neighbours = island.Add(new Neighbours(chapter.number));
        neighbours.LieIn(Extent);
        ChapterObject.refreshExternalUi.Raise();
    }

    /// <summary>Players of the new first chapters see how it all began, once.</summary>
    public static void CheckIntroComic()
    {
        var comics = Player.ComicSave;
        if (comics.introSeen || !ConfigVariables.OnboardingNewChapters
            || Player.Levels.currentLevel > ConfigVariables.OnboardingMissionsUnlock) return;
        PopupManager.Instance.ShowPopupLater(PopupType.Chapters, new ChaptersParam(false, comicUnlockType.intro));
        comics.introSeen = true;
        comics.Save();
    }
}
