namespace Zimoweave;

/// <summary>The pages of the popup. SeasonPass is the one with the ladder of prizes.</summary>
public enum SeasonPassPopupState { SeasonPass = 0, Story = 1 }

/// <summary>
/// The popup of the season pass, with the season's background, the ladder of prizes and the story. It opens in the
/// state that the player saw last, and then shows what has changed. A tap speeds this up.
/// </summary>
public sealed partial class SeasonPassPopup : PopupBase
{
    private static readonly Length headerWidth = Length.FillUpTo(1400);

    private readonly Dictionary<SeasonPassPopupState, (Tab Tab, Node Page)> tabs = [];
    private SeasonPassPopupState shownPage;
    private BarLabel progressText = null!;
    private GenericProgressBar progressBar = null!;
    private SeasonPassLadder ladder = null!;
    private SeasonPassStoryViewer? storyViewer;
    private Icon coin = null!;
    private Node headings = null!;

    private static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();
    private static SeasonPassPlayerData Data => Pass.PlayerData;

    /// <summary>
    /// True if the window takes up at least half of the screen: the ladder then leads from left to right.
    /// </summary>
    private static bool IsLadderHorizontal => IsWide || IsHalfScreen;

    protected override Node Build()
    {
        var look = Pass.Look;
        var sweetsEvent = EventsManager.Get<SeasonalCollectionEventController>();
        progressText = new();
        progressBar = new() { Height = 70, Colour = look.Tone.Tail };
        tabs.Clear();
        Data.rewindPurchaseScreen = false;
        AddPage(SeasonPassPopupState.SeasonPass, "wrapped-gift", "season_pass_prizes", MakePrizesPage());
        if (Pass.HasStoryContent)
        {
            storyViewer = new(Pass);
            AddPage(SeasonPassPopupState.Story, "open-book", "season_pass_story", storyViewer);
        }
        SetPopupScreenState(shownPage);
        ShowLastSeenState();
        Listen(sweetsEvent.eventDisabled, () => Find<EventButton>()?.Remove());
        return FillScreen(
        [
            look.MakeBackground(),
            new Node
            {
                Width = IsLadderHorizontal ? Length.Share(.96f) : 1010, Height = Length.Fill,
                Padding = new(0, 44, 0, 40), Layout = Layout.Column(26),
                Children =
                [
                    new Ribbon(Text.LiveOps("season_pass_zimo_pass"))
                    {
                        IgnoresLayout = false, Pivot = null, Offset = default, Tone = look.Tone,
                    },
                    new TimePill(Pass), new Node { Height = Length.Share(IsLadderHorizontal ? .03f : .09f) },
                    MakeCard(), MakeFooter(),
                ],
            },
            RoundButton.ScreenInfo(() => Start(ShowOver(PopupType.SeasonPassInfo))), RoundButton.ScreenClose(Close),
            .. When(sweetsEvent.IsOnMap, () => new EventButton(sweetsEvent)
            {
                Anchor = Place.TopRight, Offset = new(-26, 214),
            }),
        ]);
    }

    protected override Vector2 LayoutKey => new(IsWide ? 1 : 0, IsHalfScreen ? 1 : 0);

    protected override bool CanBeRebuilt => !IsUpdateRunning;

    /// <summary>Keeps the tutorial, which goes on over the new content.</summary>
    protected override void Rebuild()
    {
        var runningTutorial = Find<SeasonPassTutorial>();
        runningTutorial?.MoveTo(Parent!);
        base.Rebuild();
        runningTutorial?.MoveTo(this);
        runningTutorial?.ShowAgain();
    }

    private Card MakeCard() => new()
    {
        Size = Length.Fill, Padding = 26, Layout = Layout.Column(20), CardColours = Pass.CardColours,
        Children =
        [
            .. When(tabs.Count > 1, () => new Tray
            {
                Width = headerWidth, Height = 120, Padding = 12, Layout = Layout.Row(8),
                Children = [.. tabs.Values.Select(entry => entry.Tab)],
            }),
            .. tabs.Values.Select(entry => entry.Page),
        ],
    };
}
