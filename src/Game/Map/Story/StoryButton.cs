/*
 * Opens the comic popup, and shows itself only while new chapters are enabled and the story has
 * pages.
 */
namespace Zimoweave;

/// <summary>Opens the story again, on an island that has one.</summary>
public sealed class StoryButton() : RoundButton("open-book", Open, 100)
{
    protected override void OnEnter()
    {
        _ = new UiPopupInteraction(this, away: -500);
        Listen(ChapterObject.refreshExternalUi, Refresh);
        // Sets the first state, because the event only reports later changes.
        Refresh();
    }

    private void Refresh() =>
        Active = ConfigVariables.OnboardingNewChapters && ChapterStoryComic.PageLevels.Count > 0;

    private static void Open() => PopupManager.Instance.ShowPopupNow(PopupType.Comic);
}
