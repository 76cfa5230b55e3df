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
        int level = Game.currentLevel;
        var (openCount, newCount) = CountOpenPages(comic?.pageLevels ?? [], level);
        foreach (int pageLevel in comic?.pageLevels ?? [])
        {
            var colour = pageLevel > level ? Palette.Faint : pageLevel == level ? Palette.Coral : Palette.Sun;
            pagesRect.Add(new Box { Size = 30, Radius = 15, Fill = colour });
        }
        book.OnPageShown = page =>
        {
            for (int i = 0; i < pagesRect.Children.Count; i++) pagesRect.Children[i].Scale = i == page ? 1.5f : 1;
        };
        if (openCount == 0)
            return new PopupCard(Text.Chapters("story"))
            {
                Children = [new PlaceWindow(420, Pose.Sleep), new PopupText(Text.Chapters("story_locked")), pagesRect],
            };
        book.Open([.. comic!.comicConfig.Take(openCount)], newCount < 2 ? openCount - 1 : openCount - newCount);
        card = new PopupCard(Text.Chapters("story"))
        {
            Padding = new(18, 130, 18, 30), Children = [book, pagesRect],
        };
        return card;
    }

    protected override void OnArranged()
    {
        if (card == null) return;
        bool isBroad = ActualSize.IsBroad();
        card.Width = isBroad ? MathF.Min(2560, ActualSize.X - 90) : 980;
        card.Height = isBroad ? 1560 : 1640;
    }

    /// <summary>Returns how many pages are open at a level, and how many of them open exactly at that level.</summary>
    public static (int Open, int Fresh) CountOpenPages(List<int> pageLevels, int level) =>
        (pageLevels.TakeWhile(opensAt => opensAt <= level).Count(), pageLevels.Count(opensAt => opensAt == level));
}
