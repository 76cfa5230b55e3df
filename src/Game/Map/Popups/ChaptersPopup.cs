namespace Zimoweave;

/// <summary>
/// The popup with all islands of the campaign: from the first one at the bottom up into the haze, or from left to right
/// in a wide window. The player can visit the islands that are open; a new island opens here.
/// </summary>
public sealed partial class ChaptersPopup : PopupBase
{
    /// <summary>The number of islands that are created before the popup opens.</summary>
    private const int FilledAtOnce = 5;
    /// <summary>The height of a window on a usual phone.</summary>
    private const float NormalHeight = 1920;
    private static readonly Layout column = Layout.Column(10), row = Layout.RowFromRight();
    private readonly Dictionary<int, ChapterSegment> chapterSegments = [];
    private readonly Node islands = new() { Layout = column };
    private readonly Scroll scrollObject = new() { Width = Length.Fill, Anchor = Place.Top };
    private readonly Label comingSoonBanner = new(Text.Chapters("coming_soon"))
    {
        Width = 700, MaxLines = 2, FontSize = 52, Colour = Palette.Paper,
        OutlineColour = Tone.Blue.Rim, OutlineWidth = 5,
    };
    private readonly Node titleArea =
        new() { Width = Length.Fill, Height = 260, Anchor = Place.Top, Touchable = false };
    /// <summary>Fades out the names of islands that scroll up, before they reach the title.</summary>
    private Box haze = null!;
    private ChaptersParam param = new(false);
    private RoundButton? close;

    /// <summary>The number of the player's current chapter.</summary>
    private static int CurrentNumber => Player.Chapters.GetCurrentChapterNumber();

    protected override void AfterOnSnow(object? param) => this.param = param as ChaptersParam ?? this.param;

    protected override Node Build()
    {
        foreach (var model in Player.ChapterModelCache.Values)
        {
            bool isNew = param.unlockNextChapter && model.number == CurrentNumber;
            var segment = new ChapterSegment(model, isNew) { OnTap = () => LoadChapter(model.number) };
            chapterSegments[model.number] = segment;
        }
        islands.ReplaceChildren([comingSoonBanner, .. chapterSegments.Values.Reverse()]);
        scrollObject.Add(islands);
        canBeClosed = !param.unlockNextChapter;
        SetTitle("chapters");
        var horizonColour = TimesOfDay.Noon.InSeason().Water[0];
        return FillScreen(
        [
            new Sea(TimesOfDay.Noon) { Horizon = 0 },
            chapterRoot = scrollObject,
            haze = new Box
            {
                Width = Length.Fill, Anchor = Place.Top, Touchable = false,
                Fill = new(horizonColour, horizonColour, horizonColour, horizonColour, horizonColour.Fade(0)),
            },
            MakeBook(),
            titleArea,
            MakeToggle(),
            .. When(canBeClosed, MakeClose),
        ]);
    }

    public override void Open()
    {
        base.Open();
        PlayAnimation(Arrive);
    }

    protected override void OnArranged()
    {
        foreach (var segment in chapterSegments.Values) segment.FitInto(ActualSize);
        haze.Height = Length.Share(ActualSize.IsWide() ? .13f : .1795f);
        book.Width = Length.FillUpTo(ActualSize.IsWiderThanHigh() ? 2440 : 900);
        // On a tall screen, three islands fit between the title and the bottom bar. To centre them there, the list is
        // taller than the window, so that its middle lies lower.
        float extraHeight = ActualSize.IsWide() ? 0 : MathF.Max(0, .3f * (ActualSize.Y - NormalHeight));
        // how far the lowest island reaches below its row
        float overhang = 280 * (ChapterSegment.ScaleFor(ActualSize) - 1);
        scrollObject.Height = ActualSize.Y + extraHeight;
        islands.Padding = ActualSize.IsWide() ? new(0, 260, 150, 170) : new(0, 260, 0, 330 + extraHeight + overhang);
        if (scrollObject.IsHorizontal == ActualSize.IsWide()) return;
        scrollObject.IsHorizontal = !scrollObject.IsHorizontal;
        islands.Layout = scrollObject.IsHorizontal ? row : column;
        Start(ScrollToCurrent());
    }

    private void SetTitle(string key) => titleArea.ReplaceChildren(new Ribbon(Text.Chapters(key), 560)
    {
        Offset = new(0, 130),
    });

    private RoundButton MakeClose()
    {
        close = new RoundButton("cross-mark", Close)
        {
            Name = "close", Anchor = Place.TopRight, Offset = new(-36, 60), Active = !IsFromBar,
        };
        return close;
    }

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.Chapters, true);
        Listen(BottomButton.BottomButtonClicked, type => { if (type != PopupType.Chapters) Close(); });
    }

    protected override void OnLeave() => BottomButton.OnPopupOpened.Raise(PopupType.Chapters, false);

    /// <summary>
    /// Creates the islands that are seen first at once, and the others when the popup has come to rest.
    /// </summary>
    private Steps FillSegments()
    {
        var nearestFirst =
            chapterSegments.Values.OrderBy(segment => Math.Abs(segment.chapterNumber - CurrentNumber)).ToArray();
        foreach (var segment in nearestFirst.Take(FilledAtOnce)) segment.Fill();
        yield return ArrivalAround(this);
        foreach (var segment in nearestFirst.Skip(FilledAtOnce))
        {
            segment.Fill();
            yield return null;
        }
    }

    private Steps ScrollToCurrent()
    {
        yield return Wait.Layout;
        if (chapterSegments.TryGetValue(CurrentNumber, out var current)) scrollObject.ScrollTo(current, seconds: 0);
    }

    private Steps Arrive()
    {
        Start(FillSegments());
        Start(UnlockStory());
        yield return Start(ScrollToCurrent());
        if (!chapterSegments.TryGetValue(CurrentNumber, out var current)) yield break;
        if (!param.unlockNextChapter)
        {
            current.ShowZimo();
            yield break;
        }
        using var block = BlockInput("a new chapter opens");
        yield return Wait.Seconds(.5f);
        yield return current.Unlock();
        Close(true);
    }

    /// <summary>Shows the chapter on the map, and closes the popup.</summary>
    private void LoadChapter(int number)
    {
        if (LevelsController.Instance is { } map && map.currentChapter?.ChapterNumber != number)
            map.GoToChapter(number);
        Close(true);
    }
}
