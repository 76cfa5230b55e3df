namespace Zimoweave;

/// <summary>Pages of the story that come by themselves when the player reaches their levels.</summary>
public static class ChapterStoryComic
{
    public static List<int> PageLevels =>
        ChapterAssets.Comic(Player.Chapters.GetCurrentChapterNumber())?.pageLevels ?? [];

    /// <summary>Is a page due? It counts as shown from now on.</summary>
    public static void CheckForStory()
    {
        if (!ConfigVariables.OnboardingNewChapters
            || Player.Chapters.GetCurrentChapter() is not { } chapter) return;
        int level = Game.currentLevel;
        var seen = Player.ComicSave;
        if (!PageLevels.Contains(level) || seen.CheckForComicWatched(chapter.number, level)) return;
        seen.SaveComic(chapter.number, level);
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
