namespace Zimoweave;

/// <summary>The popup with the story of the current island, as far as the player's level has opened it.</summary>
public sealed class ComicPopup : PopupBase
{
    private readonly Node pagesRect = new() { Height = 60, Layout = Layout.Row(18) };
    private readonly ComicBook book = new();
    private PopupCard? card;

    protected override Node Build()
    {
        var comic = ChapterStoryComic.Story;
        List<int> pageLevels = comic?.pageLevels ?? [];
        AddPageDots(pageLevels);
        book.OnPageShown = page =>
        {
            for (int i = 0; i < pagesRect.Children.Count; i++) pagesRect.Children[i].Scale = i == page ? 1.5f : 1;
        };
        var (openCount, newCount) = CountOpenPages(pageLevels, Game.currentLevel);
        if (openCount == 0)
            return new PopupCard(Text.Chapters("story"))
            {
                Children =
                    [new SceneryWindow(420, ZimoPose.Sleep), new PopupText(Text.Chapters("story_locked")), pagesRect],
            };
        int startPage = openCount - Math.Max(1, newCount);
        book.Open([.. comic!.comicConfig.Take(openCount)], startPage);
        card = new PopupCard(Text.Chapters("story"))
        {
            Padding = new(18, 130, 18, 30), Children = [book, pagesRect],
        };
        return card;
    }

    /// <summary>Adds a dot for each page: yellow if it is open, red if it is new, pale if it opens later.</summary>
    private void AddPageDots(List<int> pageLevels)
    {
        foreach (int pageLevel in pageLevels)
        {
            var colour = Palette.Sun;
            if (pageLevel == Game.currentLevel) colour = Palette.Coral;
            if (pageLevel > Game.currentLevel) colour = Palette.Grey;
            pagesRect.Add(new Box { Size = 30, Radius = 15, Fill = colour });
        }
    }

    protected override void OnArranged()
    {
        if (card == null) return;
        bool isWiderThanHigh = ActualSize.IsWiderThanHigh();
        card.Width = isWiderThanHigh ? MathF.Min(2560, ActualSize.X - 90) : 980;
        card.Height = isWiderThanHigh ? 1560 : 1640;
    }

    /// <summary>Returns how many pages are open at a level, and how many of them open exactly at that level.</summary>
    public static (int Open, int New) CountOpenPages(List<int> pageLevels, int level) =>
        (pageLevels.TakeWhile(opensAt => opensAt <= level).Count(), pageLevels.Count(opensAt => opensAt == level));
}
