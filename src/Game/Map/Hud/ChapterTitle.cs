namespace Zimoweave;

/// <summary>The name of the island that is shown.</summary>
public sealed class ChapterTitle : Label
{
    public ChapterTitle()
    {
        FontSize = 84;
        Weight = 800;
        Color = Palette.Paper;
        Outline = new(0x70204A90);
        OutlineWidth = 9;
    }

    protected override void OnEnter()
    {
        Listen(ChapterObject.refreshExternalUi, Refresh);
        Refresh();
    }

    private void Refresh()
    {
        if (LevelsController.Instance?.currentChapter is { } chapter)
            Text = Zimoweave.Text.Chapters($"chapter_{chapter.ChapterNumber}_name");
    }
}
