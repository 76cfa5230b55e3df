namespace Zimoweave;

/// <summary>
/// Shows the open pages of the story, one at a time. Pages are turned like cards: forwards, the new page slides over
/// the old one; backwards, the old page slides away.
/// </summary>
public sealed class ComicBook : Node
{
    private const float TurnSeconds = .22f;

    private readonly Node pageArea = new() { Width = Length.Fill, Height = Length.Fill, Clips = true };
    private readonly RoundButton left, right;
    private IReadOnlyList<ComicModel> pages = [];

    public int currentPage { get; private set; }
    public bool IsAtEnd => currentPage >= pages.Count - 1;
    /// <summary>The opacity of an arrow that leads nowhere.</summary>
    public float DisabledOpacity { get; init; } = .3f;
    /// <summary>Called when another page is shown; the first page is 0.</summary>
    public Action<int>? OnPageShown;

    public ComicBook()
    {
        Width = Length.Fill;
        Height = Length.Fill;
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
        pageArea.Refill();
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
    public Routine? TurnPage(int by)
    {
        int page = currentPage + by;
        return page >= 0 && page < pages.Count ? Start(Turning(page, by)) : null;
    }

    private Steps Turning(int to, int by)
    {
        using var block = BlockInput("comicSwipe");
        var old = pageArea.Children.FirstOrDefault();
        var page = pageArea.Add(new ComicPage(pages[to].frames), by > 0 ? -1 : 0);
        SetCurrentPage(to);
        var moving = by > 0 ? page : old ?? page;
        float wide = pageArea.ActualSize.X;
        if (by > 0) page.Translation = new(wide, 0);
        do yield return null; while (page is { IsPreparing: true, IsInTree: true });  // waits until the page is painted
        yield return Tween(TurnSeconds, t => moving.Translation = new(wide * (by > 0 ? 1 - t : t), 0));
        old?.Remove();
    }

    /// <summary>Waits until the player has read this page and turns it, then reveals the next one.</summary>
    public Steps RevealNext()
    {
        int read = currentPage;
        yield return Wait.Until(() => currentPage > read);
        pageArea.Children[0].FadeOut(TurnSeconds);  // the new page is empty at first, and wouldn't hide the old one
        yield return Start(Reveal());
    }

    /// <summary>
    /// Shows the pictures of the current page one after another, because the page is new to the player.
    /// </summary>
    public Steps Reveal()
    {
        using var block = BlockInput("comicStory");
        using var haste = new FastForward(this);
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
        SetCurrentPage(currentPage);
    }
}
