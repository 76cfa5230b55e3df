namespace Zimoweave;

/// <summary>The name of the island that is shown.</summary>
public sealed class ChapterTitle : Label
{
    private readonly bool isInTopBar;

    /// <param name="isInTopBar">True if the title stands between the counters at the top. There it has a darker
    /// outline, and hides by itself when a popup opens.</param>
    public ChapterTitle(bool isInTopBar = false)
    {
        this.isInTopBar = isInTopBar;
        FontSize = 84;
        Weight = 800;
        Colour = Palette.Paper;
        OutlineColour = new(isInTopBar ? 0xB0204A90 : 0x70204A90);
        OutlineWidth = 9;
    }

    protected override void OnEnter()
    {
        if (isInTopBar) _ = new UiPopupInteraction(this);
        Listen(ChapterObject.refreshExternalUi, Refresh);
        Refresh();
    }

    private void Refresh()
    {
        if (LevelsController.Instance?.currentChapter is { } chapter)
            Text = Zimoweave.Text.Chapters($"chapter_{chapter.ChapterNumber}_name");
    }
}
