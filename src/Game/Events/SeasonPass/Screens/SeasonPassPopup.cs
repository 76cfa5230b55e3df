namespace Zimoweave;

public enum SeasonPassPopupState { SeasonPass = 0, Story = 1 }

/// <summary>
/// The season: its place, the ladder of prizes, and its story. It opens as the player saw it last; then everything that
/// has come since happens before their eyes, faster with a tap.
/// </summary>
public sealed partial class SeasonPassPopup : PopupBase
{
    private readonly Dictionary<SeasonPassPopupState, (Tab Tab, Node Page)> tabs = [];
    /// <summary>In a wide window the ladder lies; what stands above it is as wide as it has to be.</summary>
    private static readonly Length above = Length.FillUpTo(1400);
    private const float Lanes = 440;

    private SeasonPassPopupState shown;
    private BarLabel way = null!;
    private GenericProgressBar bar = null!;
    private SeasonPassLadder ladder = null!;
    private SeasonPassStoryViewer? story;
    private Icon coin = null!;
    private Node heads = null!;

    private static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();
    private static SeasonPassPlayerData Data => Pass.PlayerData;

    protected override Node Build()
    {
        (popuper.faderTransparency, popuper.fillsScreen) = (0, true);
        var (look, sweets) = (Pass.Look, EventsManager.Get<SeasonalCollectionEventController>());
        (way, bar) = (new(), new() { Height = 70, Colour = look.Tone.Tail });
        tabs.Clear();
        Data.rewindPurchaseScreen = false;
        ladder = new SeasonPassLadder(Pass, lies: IsWide)
        {
            Children = [new SeasonPassTutorialPoint(SeasonPassLesson.Ladder)],
        };
        AddPage(SeasonPassPopupState.SeasonPass, "wrapped-gift", "season_pass_prizes", new Node
        {
            Layout = Layout.Column(18),
            Children = IsWide ? [Way(), Lying()]
                : [Way(), heads = new Node { Width = Length.Fill, Height = 104 }, ladder],
        });
        if (Pass.HasStoryContent)
            AddPage(SeasonPassPopupState.Story, "open-book", "season_pass_story", story = new(Pass));
        SetPopupScreenState(shown);
        ShowAsSeen();
        Listen(sweets.eventDisabled, () => Find<EventButton>()?.Remove());
        return new Node
        {
            Width = Length.Fill, Height = Length.Fill, Solid = true,
            Children =
            [
                look.Place(),
                new Node
                {
                    Width = IsWide ? Length.Share(.96f) : 1010, Height = Length.Fill, Padding = new(0, 44, 0, 40),
                    Layout = Layout.Column(26),
                    Children =
                    [
                        new Ribbon(Text.LiveOps("season_pass_zimo_pass"))
                        {
                            Loose = false, Pivot = null, Offset = default, Tone = look.Tone,
                        },
                        new TimePill(Pass), new Node { Height = Length.Share(IsWide ? .03f : .09f) }, Card(), Foot(),
                    ],
                },
                new InfoButton(() => Start(ShowOver(PopupType.SeasonPassInfo)))
                {
                    Name = "info", Anchor = Place.TopLeft, Offset = new(30, 64),
                },
                new RoundButton("cross-mark", Close)
                {
                    Name = "close", Anchor = Place.TopRight, Offset = new(-30, 64),
                },
                .. When(sweets.IsOnMap, () => new EventButton(sweets)
                {
                    Anchor = Place.TopRight, Offset = new(-26, 214),
                }),
            ],
        };
    }

    /// <summary>What the lanes are stands before them.</summary>
    private Node Lying() => new()
    {
        Width = Length.Fill, Height = Length.Fill, Layout = Layout.Row(20),
        Children = [heads = new Node { Width = Lanes, Height = Length.Fill }, ladder],
    };

    /// <summary>Nothing comes in, and nobody explains.</summary>
    protected override bool CanBeRebuilt => news is not { Ended: false } && lesson is not { Ended: false };

    private Card Card() => new()
    {
        Width = Length.Fill, Height = Length.Fill, Padding = 26, Layout = Layout.Column(20), Livery = Pass.Livery,
        Children =
        [
            .. When(tabs.Count > 1, () => new Tray
            {
                Width = above, Height = 120, Padding = 12, Layout = Layout.Row(8),
                Children = [.. tabs.Values.Select(t => t.Tab)],
            }),
            .. tabs.Values.Select(t => t.Page),
        ],
    };

    // ---- the pages
    private void AddPage(SeasonPassPopupState state, string icon, string key, Node page)
    {
        page.Width = state == SeasonPassPopupState.Story ? Length.FillUpTo(2000) : Length.Fill;
        page.Height = Length.Fill;
        var tab = new Tab(icon, Text.LiveOps(key), () => SetPopupScreenState(state, isManual: true));
        tab.Add(new SeasonPassTutorialPoint(
            state == SeasonPassPopupState.Story ? SeasonPassLesson.StoryTab : SeasonPassLesson.PrizesTab));
        tabs[state] = (tab, page);
    }

    public void SetPopupScreenState(SeasonPassPopupState state, bool isManual = false)
    {
        foreach (var (other, (tab, page)) in tabs) tab.IsChosen = page.Active = other == state;
        bool isBuiltAnew = state == shown;
        shown = state;
        if (state != SeasonPassPopupState.Story || isBuiltAnew) return;
        var place = new PopupInfo(PopupGroup.None, PopupPlacement.Map, PopupPlacementType.Event, "");
        new ShowPopupEvent(PopupType.SeasonPass, place, isManual ? "manual" : "auto", 0).Send();
    }

    /// <summary>The points on the way to the next tier.</summary>
    private Node Way() => new()
    {
        Width = above, Height = 110, Layout = Layout.Row(16),
        Children =
        [
            coin = new Icon(Pass.Icon, 110),
            new Node { Width = Length.Fill, Children = [bar, way] },
            new SeasonPassTutorialPoint(SeasonPassLesson.Points),
        ],
    };
}
