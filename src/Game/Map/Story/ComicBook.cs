namespace Zimoweave;

/// <summary>
/// Shows the open pages of the story, one at a time. Pages are turned like cards: forwards, the new page slides over
/// the old one; backwards, the old page slides away.
/// </summary>
public sealed class ComicBook : Node
{
    private const float TurnSeconds = .22f;

    private readonly Node pageArea = new() { Size = Length.Fill, Clips = true };
    private readonly RoundButton left, right;
    private IReadOnlyList<ComicModel> pages = [];

    /// <summary>The index of the page that is shown; negative if there was no page to open.</summary>
    public int currentPage { get; private set; }
    public bool IsAtEnd => currentPage >= pages.Count - 1;
    /// <summary>The opacity of an arrow that leads nowhere.</summary>
    public float DisabledOpacity { get; init; } = .3f;
    /// <summary>Called when another page is shown; the first page is 0.</summary>
    public Action<int>? OnPageShown;

    public ComicBook()
    {
        Size = Length.Fill;
        Layout = Layout.Column(24);
        left = new RoundButton("left-arrow", () => TurnPage(-1), 130);
        right = new RoundButton("right-arrow", () => TurnPage(1), 130);
        Children = [pageArea, new Node { Height = 130, Layout = Layout.Row(120), Children = [left, right] }];
    }

    public void Open(IReadOnlyList<ComicModel> pages, int page)
    {
        this.pages = pages;
        Show(page);
    }

    private void Show(int page)
    {
        pageArea.ReplaceChildren();
        if (page >= 0 && page < pages.Count) pageArea.Add(new ComicPage(pages[page].frames));
        SetCurrentPage(page);
    }

    private void SetCurrentPage(int page)
    {
        currentPage = page;
        SetEnabled(left, page > 0);
        SetEnabled(right, !IsAtEnd);
        OnPageShown?.Invoke(page);
    }

    private void SetEnabled(RoundButton arrow, bool isEnabled)
    {
        arrow.Opacity = isEnabled ? 1 : DisabledOpacity;
        arrow.Touchable = isEnabled;
    }

    /// <summary>Turns a page forwards (1) or backwards (-1). Does nothing if there is no such page.</summary>
    private Routine? TurnPage(int direction)
    {
        int page = currentPage + direction;
        return page >= 0 && page < pages.Count ? Start(TurnPageTo(page, direction)) : null;
    }

    private Steps TurnPageTo(int number, int direction)
    {
        using var block = BlockInput("comicSwipe");
        var oldPage = pageArea.Children.FirstOrDefault();
        int index = direction > 0 ? -1 : 0;  // on top of the old page, or below it
        var newPage = pageArea.Add(new ComicPage(pages[number].frames), index);
        SetCurrentPage(number);
        var moving = direction > 0 ? newPage : oldPage ?? newPage;
        float width = pageArea.ActualSize.X;
        if (direction > 0) newPage.Translation = new(width, 0);
        do yield return null; while (newPage is { IsPreparing: true, IsInTree: true });  // until the page is painted
        yield return Tween(TurnSeconds, t => moving.Translation = new(width * (direction > 0 ? 1 - t : t), 0));
        oldPage?.Remove();
    }

    /// <summary>Waits until the player has read this page and turns it, then reveals the next one.</summary>
    public Steps RevealNext()
    {
        int readPage = currentPage;
        yield return Wait.Until(() => currentPage > readPage);
        pageArea.Children[0].FadeOut(TurnSeconds);  // the new page is empty at first, and wouldn't hide the old one
        yield return Start(Reveal());
    }

    /// <summary>
    /// Shows the pictures of the current page one after another, because the page is new to the player.
    /// </summary>
    public Steps Reveal()
    {
        using var block = BlockInput("comicStory");
        using var fast = new FastForward(this);
        left.Opacity = right.Opacity = 0;
        var pictures = pageArea.Children[^1].Children;
        foreach (var picture in pictures) picture.Opacity = 0;
        foreach (var picture in pictures)
        {
            yield return picture.Tween(.5f, t =>
            {
                picture.Opacity = Math.Clamp(t, 0, 1);
                picture.Scale = .85f + .15f * t;
            }, Ease.OutBack);
            yield return Wait.Seconds(.7f);
        }
        SetCurrentPage(currentPage);  // shows the arrows again
    }
}
