namespace Zimoweave;

// The buttons that lead to the pass, the quests, a video ad and the next level.
public sealed partial class SeasonPassPopup
{
    internal static readonly PopupInfo questsPopupInfo =
        new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "basic_info_map_achievement");

    private CircleProgressBar questRing = null!;
    /// <summary>The number of completed quests, and a sign that one of them can be claimed.</summary>
    private Badge questCount = null!, questBadge = null!;
    private SeasonPassAdButton adButton = null!;

    /// <summary>
    /// Shows the headings of the two lanes. Without the pass, the second heading is a button that offers it.
    /// </summary>
    private void ShowHeadings()
    {
        bool isOwned = Data.SeasonPassPurchased;
        var (freeAnchor, passAnchor) = HeadingAnchors;
        var tutorialPoint = new SeasonPassTutorialPoint(SeasonPassTutorial.Other);
        Node passHeading = isOwned ? MakeHeading("season_pass_yours", passAnchor, tutorialPoint)
            : new BigButton(Text.LiveOps("season_pass_get"), OpenOffer, "crown")
            {
                Name = "pass", Width = 420, Height = 104, Radius = 44, Padding = new(22, 0, 22, 14),
                Anchor = passAnchor, buttonText = { FontSize = 46 }, Tone = Pass.Look.Tone, Children = [tutorialPoint],
            };
        headings.ReplaceChildren(MakeHeading("season_pass_for_all", freeAnchor), passHeading);

        static Label MakeHeading(string key, Vector2 anchor, params Node[] children) =>
            new(Text.LiveOps(key)) { FontSize = 50, Anchor = anchor, Width = 420, Children = children };
    }

    /// <summary>The anchors of the two headings, next to their lanes.</summary>
    private static (Vector2 Free, Vector2 Pass) HeadingAnchors
    {
        get
        {
            if (IsWide) return (new(.5f, .25f), new(.5f, .75f));
            return IsHalfScreen ? (Place.Top, Place.Bottom) : (Place.Left, Place.Right);
        }
    }

    private static void OpenOffer() => PopupManager.Instance.ShowPopupNow(PopupType.SeasonPassPurchase,
        Data.ShownAnimatedPurchasePopupForAnalytics ? "Popup_season_pass" : "Popup_season_pass_animated");

    // ---- the buttons at the bottom
    private Node MakeFooter()
    {
        var quests = MakeQuestsButton();
        ShowQuestProgress();
        adButton = new SeasonPassAdButton(Pass, () => ShowUpdate());
        quests.Anchor = Place.Left;
        adButton.Anchor = Place.Right;
        return new Node
        {
            Width = 940, Height = 168,
            Children = [quests, new BigButton(Text.Misc("play"), PlayNextLevel) { Name = "play" }, adButton],
        };
    }

    private RoundButton MakeQuestsButton() => new("scroll", () =>
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests, popupInfo: questsPopupInfo), 150)
    {
        Name = "quests", Active = Player.DailyQuests.HasAnyContent,
        Children =
        [
            questRing = new CircleProgressBar(150) { Thickness = 12, Touchable = false },
            questCount = new Badge("", Palette.Sea),
            questBadge = new Badge("!") { Anchor = Place.TopLeft, Offset = new(14, 14) },
            new SeasonPassTutorialPoint(SeasonPassTutorial.Quests),
        ],
    };

    /// <summary>Shows the progress of today's quests. After midnight, the quests' popup replaces them.</summary>
    private void ShowQuestProgress()
    {
        var quests = Player.DailyQuests;
        int completed = quests.GetSolvedQuests, total = quests.Quests?.Count ?? 0;
        questRing.SetProgres(completed / MathF.Max(1, total));
        questCount.Text = $"{completed}/{total}";
        questBadge.Active = quests.HasAnyCompletedUnclaimedQuest;
    }
}
