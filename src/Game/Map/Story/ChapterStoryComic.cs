namespace Zimoweave;

/// <summary>Shows pages of the story by itself when the player reaches their levels.</summary>
public static class ChapterStoryComic
{
    /// <summary>The story of the island that is shown; null if it has none.</summary>
    public static ChapterComicConifg? Story => ChapterAssets.Comic(
        LevelsController.Instance?.currentChapter?.ChapterNumber ?? Player.Chapters.GetCurrentChapterNumber());

    public static List<int> PageLevels => Story?.pageLevels ?? [];

    /// <summary>Shows the page that belongs to the player's level, unless it was shown before.</summary>
    public static void CheckForStory()
    {
        if (!ConfigVariables.OnboardingNewChapters
            || Player.Chapters.GetCurrentChapter() is not { } chapter) return;
        int level = Game.currentLevel;
        var save = Player.ComicSave;
        if (!PageLevels.Contains(level) || save.CheckForComicWatched(chapter.number, level)) return;
        save.SaveComic(chapter.number, level);
        // While a mission waits to be completed, the queue of the map doesn't run. Then the page is shown at once.
        if (chapter.CanAnyMissionBeCompleted()) PlayComic();
        else Game.AddMapInteraction(new InteractionShowChapterComic());
    }

    public static void PlayComic() =>
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Comic, onHideCallback: Game.RunMapInteractionQueue);
}

public sealed class InteractionShowChapterComic : ZimoInteraction
{
    public InteractionShowChapterComic() => priority = 1100;
    public override void Run() => ChapterStoryComic.PlayComic();
}
