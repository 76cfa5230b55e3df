namespace Zimoweave;

// The story book in the chapters popup. It exists only while the new first chapters are turned on.
public sealed partial class ChaptersPopup
{
    private enum screenState { chapters = 0, comics = 1 }

    private readonly ComicBook book = new() { Width = 900, DisabledOpacity = 0 };
    private Node chapterRoot = null!, comicRoot = null!;
    private RoundButton toggleScreenStateButton = null!;
    private screenState scrState;

    private static bool HasStory => ConfigVariables.OnboardingNewChapters;

    private Node MakeBook()
    {
        comicRoot = new Node
        {
            Size = Length.Fill, Padding = new(50, 260, 50, 300), Active = false,
            Children = [book],
        };
        if (HasStory) InitComic();
        return comicRoot;
    }

    private RoundButton MakeToggle()
    {
        void Toggle() => SetPopupState(scrState == screenState.comics ? screenState.chapters : screenState.comics);
        toggleScreenStateButton = new RoundButton("open-book", Toggle)
        {
            Anchor = Place.TopLeft, Offset = new(36, 60), Active = HasStory,
        };
        return toggleScreenStateButton;
    }

    private void SetPopupState(screenState state)
    {
        scrState = state;
        chapterRoot.Active = state == screenState.chapters;
        comicRoot.Active = state == screenState.comics;
        close?.Active = state == screenState.comics || !IsFromBar;  // the book always has a close button
        SetTitle(state == screenState.chapters ? "chapters" : "story");
        toggleScreenStateButton.Icon.IconName = state == screenState.chapters ? "open-book" : "world-map";
    }

    /// <summary>
    /// Opens the book with all pages of earlier chapters, and one page more of the current chapter than it has solved
    /// missions.
    /// </summary>
    private void InitComic()
    {
        List<ComicModel> pages = [];
        int mission = Player.Chapters.GetCurrentMissionNumber();
        for (int chapter = 0; chapter <= CurrentNumber && ChapterAssets.Comic(chapter) is { } comic; chapter++)
            pages.AddRange(chapter == CurrentNumber ? comic.comicConfig.Take(mission + 1) : comic.comicConfig);
        int newPages = param.unlockType == comicUnlockType.duble ? 2 : 1;
        book.Open(pages, pages.Count - newPages);
    }

    private Steps UnlockStory()
    {
        yield return Wait.Layout;
        if (param.unlockType == comicUnlockType.none || !HasStory || book.currentPage < 0) yield break;
        canBeClosed = false;
        SetPopupState(screenState.comics);
        book.Opacity = 0;  // the new page comes up when the popup has arrived
        yield return ArrivalAround(this);
        book.Opacity = 1;
        yield return Start(book.Reveal());
        if (!book.IsAtEnd) yield return Start(book.RevealNext());
        canBeClosed = true;
        param = new(false);  // the pages have been seen
    }
}
