namespace Zimoweave;

/// <summary>
/// The season's story: one large picture, small frames with all pictures, and a question below the last one.
/// </summary>
public sealed class SeasonPassStoryViewer : Node
{
    private const float SlideSeconds = .22f;
    /// <summary>
    /// The number of small frames in a row, if they stand beside the large picture. They do so if the window takes up
    /// at least half of the screen.
    /// </summary>
    private const int FramesPerRow = 3;
    private const float SmallFrameSize = 190, Gap = 14;

    private readonly SeasonPassController pass;
    private readonly StoryPartFrame[] frames;
    private readonly Scroll frameScroll;
    private readonly Node pictureView = new()
    {
        Width = StoryPicture.FullWidth, Height = StoryPicture.FullHeight, Anchor = Place.TopLeft, Clips = true,
    };
    private readonly Label question = new() { FontSize = 46, MaxLines = 2, Width = Length.Fill, Height = 110 };
    private readonly RoundButton previousButton, nextButton;
    private Node? shownPicture;
    private bool isSliding;

    private int UnlockedPictures => Math.Min(pass.PlayerData.StoryProgressPoints, frames.Length);
    /// <summary>The number of the large picture, counted from 1; 0 if the player has none yet.</summary>
    public int selectedIndex { get; private set; }

    public SeasonPassStoryViewer(SeasonPassController pass)
    {
        this.pass = pass;
        var window = App.Current.ScreenSize;
        bool isWide = window.IsWide(), areFramesBeside = isWide || window.IsHalfScreen();
        float frameSize = SmallFrameSize;
        if (isWide) frameSize = 288;
        else if (areFramesBeside) frameSize = 240;
        frames =
        [
            .. Enumerable.Range(1, pass.Look.PictureCount)
                .Select(number => new StoryPartFrame(() => MakePicture(number, isStill: true), frameSize)),
        ];
        foreach (var (i, frame) in frames.Index()) frame.SetOnClickEvent(() => SwipeToFrame(i + 1));
        frameScroll = new Scroll
        {
            IsHorizontal = !areFramesBeside, Width = Length.Fill, Height = areFramesBeside ? Length.Fit : 224,
            Children =
            [
                areFramesBeside ? new Node { Layout = Layout.Grid(FramesPerRow, Gap), Children = frames }
                    : new Node { Layout = Layout.Row(Gap), Height = Length.Fill, Children = frames },
            ],
        };
        previousButton = new RoundButton("left-arrow", () => SwipeToFrame(selectedIndex - 1))
        {
            Name = "previous", Anchor = Place.Left, Offset = new(-10, 0),
        };
        nextButton = new RoundButton("right-arrow", () => SwipeToFrame(selectedIndex + 1))
        {
            Name = "next", Anchor = Place.Right, Offset = new(10, 0),
        };
        if (isWide) question.FontSize = 56;
        if (areFramesBeside)
        {
            Layout = Layout.Row(40);
            var besidePicture = new Node
            {
                Width = FramesPerRow * (frameSize + Gap), Layout = Layout.Column(30),
                Children = [question, frameScroll],
            };
            Children = [MakeLargePicture(), besidePicture];
        }
        else
        {
            Layout = Layout.Column(16);
            Children = [MakeLargePicture(), question, frameScroll];
        }
        pictureView.Add(new CornerMask(48, pass.CardColours.Card) { Order = 1 });
        UpdatePreviewImages();
        SetToFrame(UnlockedPictures);
    }

    private Node MakeLargePicture() => new()
    {
        Size = Length.Fill,
        Children =
        [
            new Camera
            {
                Size = Length.Fill,
                FitArea = new(0, 0, StoryPicture.FullWidth, StoryPicture.FullHeight),
                Children = [pictureView],
            },
            previousButton, nextButton, new SeasonPassTutorialPoint(SeasonPassTutorial.Picture),
        ],
    };

    private StoryPicture MakePicture(int number, bool isStill = false) => pass.Look.MakePicture!(number, isStill);

    protected override void OnShow() => Start(ScrollToSelected());

    private Steps ScrollToSelected()
    {
        yield return Wait.Layout;
        if (selectedIndex > 0) frameScroll.ScrollTo(frames[selectedIndex - 1], .2f);
    }

    private void UpdatePreviewImages()
    {
        foreach (var frame in frames.Take(UnlockedPictures)) frame.Unlock();
        if (UnlockedPictures < frames.Length)
            frames[UnlockedPictures].ShowMosaic(MakePicture(UnlockedPictures + 1, isStill: true).AsMosaic());
    }

    /// <summary>
    /// Marks pictures that were just won as new, and goes to the last picture before them. The player opens the new
    /// ones by a tap. Only the very first picture of the story opens by itself, because there is nothing else to show.
    /// </summary>
    public Steps ShowNew(int count)
    {
        UpdatePreviewImages();
        foreach (var frame in frames.Take(UnlockedPictures).TakeLast(count)) frame.IsMarkedNew = true;
        UpdateArrows();
        yield return Wait.Seconds(.35f);
        SwipeToFrame(Math.Max(1, UnlockedPictures - count));
    }

    private void UpdateArrows()
    {
        previousButton.Active = selectedIndex > 1;
        nextButton.Active = selectedIndex > 0 && selectedIndex < UnlockedPictures;  // the first one opens by itself
        question.Text = GetQuestion();
    }

    private void SetToFrame(int number)
    {
        if (selectedIndex > 0) frames[selectedIndex - 1].IsSelected = false;
        selectedIndex = number;
        UpdateArrows();
        if (number == 0)
        {
            shownPicture = pictureView.Add(MakePicture(1, isStill: true).AsMosaic());
            shownPicture.Add(new Icon("locked", 190));
            return;
        }
        frames[number - 1].IsSelected = true;
        frames[number - 1].IsMarkedNew = false;
        shownPicture ??= pictureView.Add(MakePicture(number));
    }

    public void SwipeToFrame(int number)
    {
        if (number < 1 || number > UnlockedPictures || number == selectedIndex || isSliding) return;
        Start(Swipe(number));
    }

    private Steps Swipe(int number)
    {
        isSliding = true;
        var oldPicture = shownPicture;
        var newPicture = pictureView.Add(MakePicture(number));
        float distance = number > selectedIndex ? pictureView.ActualSize.X : -pictureView.ActualSize.X;
        shownPicture = newPicture;
        SetToFrame(number);
        frameScroll.ScrollTo(frames[number - 1]);
        try
        {
            yield return Tween(SlideSeconds, t =>
            {
                newPicture.Translation = new(distance * (1 - t), 0);
                oldPicture?.Translation = new(-distance * t, 0);
            }, Ease.Linear);
        }
        finally
        {
            isSliding = false;
            newPicture.Translation = default;
            oldPicture?.Remove();
        }
    }

    /// <summary>
    /// Returns the text below the last picture, which tells the tier that holds the next one. Empty if no tier does.
    /// </summary>
    private string GetQuestion()
    {
        if (selectedIndex < UnlockedPictures) return "";
        if (UnlockedPictures == frames.Length) return Text.LiveOps("season_pass_story_end");
        for (int tier = pass.CompletedTiers; tier < pass.Tiers.Count; tier++)
        {
            if (pass.GetBaseRewards(tier).ContainsRewardType(Consumable.StoryPictureTicket))
                return Text.LiveOps("season_pass_story_next", ("tier", tier + 1));
        }
        return "";
    }
}
