using Segment = Zimoweave.SeasonPassRewardsSegment;

namespace Zimoweave;

// The pages behind the tabs: the ladder with the progress bar, and the story.
public sealed partial class SeasonPassPopup
{
    private const float HeadingsWidth = 440;

    private void AddPage(SeasonPassPopupState state, string icon, string textKey, Node page)
    {
        bool isStory = state == SeasonPassPopupState.Story;
        page.Width = isStory ? Length.FillUpTo(2000) : Length.Fill;
        page.Height = Length.Fill;
        var tab = new Tab(icon, Text.LiveOps(textKey), () => SetPopupScreenState(state, isManual: true));
        tab.Add(new SeasonPassTutorialPoint(isStory ? SeasonPassTutorial.StoryTab : SeasonPassTutorial.PrizesTab));
        tabs[state] = (tab, page);
    }

    /// <summary>Shows one of the pages, and reports to analytics when the story appears.</summary>
    public void SetPopupScreenState(SeasonPassPopupState state, bool isManual = false)
    {
        foreach (var (tabState, (tab, page)) in tabs)
        {
            page.Active = tabState == state;
            tab.IsChosen = tabState == state;
        }
        bool isSamePage = state == shownPage;
        shownPage = state;
        if (state != SeasonPassPopupState.Story || isSamePage) return;
        var popupInfo = new PopupInfo(PopupGroup.None, PopupPlacement.Map, PopupPlacementType.Event, "");
        new ShowPopupEvent(PopupType.SeasonPass, popupInfo, isManual ? "manual" : "auto", 0).Send();
    }

    private Node MakePrizesPage()
    {
        ladder = new SeasonPassLadder(Pass, PrizeSize)
        {
            Children = [new SeasonPassTutorialPoint(SeasonPassTutorial.Ladder)],
        };
        return new Node { Layout = Layout.Column(18), Children = [MakeProgressBar(), .. MakeLadderWithHeadings()] };
    }

    /// <summary>The size of one prize on the ladder.</summary>
    private static Vector2 PrizeSize
    {
        get
        {
            if (IsWide) return Segment.WideSize;
            return IsHalfScreen ? Segment.LowSize : Segment.UprightSize;
        }
    }

    private Node[] MakeLadderWithHeadings()
    {
        if (IsWide) return [MakeWideLadder()];
        if (IsHalfScreen) return [MakeHalfScreenLadder()];
        headings = new Node { Width = Length.Fill, Height = 104 };
        return [headings, ladder];
    }

    /// <summary>Returns the progress bar with the points for the next tier.</summary>
    private Node MakeProgressBar() => new()
    {
        Width = headerWidth, Height = 110, Layout = Layout.Row(16),
        Children =
        [
            coin = new Icon(Pass.Icon, 110),
            new Node { Width = Length.Fill, Children = [progressBar, progressText] },
            new SeasonPassTutorialPoint(SeasonPassTutorial.Points),
        ],
    };

    /// <summary>Returns the ladder for a wide window, where the headings stand to the left of the lanes.</summary>
    private Node MakeWideLadder() => new()
    {
        Size = Length.Fill, Layout = Layout.Row(20),
        Children = [headings = new Node { Width = HeadingsWidth, Height = Length.Fill }, ladder],
    };

    /// <summary>
    /// Returns the ladder for a window that takes up half of the screen: one heading stands above the ladder, the other
    /// below.
    /// </summary>
    private Node MakeHalfScreenLadder() => new()
    {
        Size = Length.Fill,
        Children =
            [ladder, headings = new Node { Size = Length.Fill, Padding = new(0, 20, 0, 0) }],
    };
}
