/*
 * Builds the headings and the footer of the season pass popup, and wires their buttons to other
 * popups, to PlayOn and to a film that pays points. ShowHeads reads the purchase state once per
 * call, so it has to run again after a purchase for the pass button to change. Foot puts the
 * buttons from Quests and Film on either side of the play button. Both take their counts and
 * visibility at the moment they are built.
 */
namespace Zimoweave;

// Where it leads: to the pass, the quests, a film, and the next level.
public sealed partial class SeasonPassPopup
{
    private static readonly PopupInfo toQuests =
        new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "basic_info_map_achievement");

    /// <summary>Over the lanes, or before them: what is for all, and the way to the other one.</summary>
    private void ShowHeads()
    {
        // An owned pass keeps its button as a green sign that can't be tapped, so the offer can't
        // be opened from here again.
        bool isOwned = Data.SeasonPassPurchased;
        var (all, other) = IsWide ? (new Vector2(.5f, .25f), new Vector2(.5f, .75f)) : (Place.Left, Place.Right);
        heads.Refill(
            new Label(Text.LiveOps("season_pass_for_all")) { FontSize = 50, Anchor = all, Width = 420 },
            new BigButton(Text.LiveOps(isOwned ? "season_pass_yours" : "season_pass_get"), OpenOffer, "crown")
            {
                Name = "pass", Width = 420, Height = 104, Radius = 44, Padding = new(22, 0, 22, 14),
                Anchor = other,
                buttonText = { FontSize = 46 }, Tone = isOwned ? Tone.Green : Pass.Look.Tone, Touchable = !isOwned,
                Children = [new SeasonPassTutorialPoint(SeasonPassLesson.Other)],
            });
    }

    /// <summary>
    /// The offer sets this flag when it is shown, so only openings before that carry the
    /// "_animated" name.
    /// </summary>
    internal static void OpenOffer() => PopupManager.Instance.ShowPopupNow(PopupType.SeasonPassPurchase,
        Data.ShownAnimatedPurchasePopupForAnalytics ? "Popup_season_pass" : "Popup_season_pass_animated");

    // ---- below
    private Node Foot()
    {
        (RoundButton quests, RoundButton film) = (Quests(), Film());
        (quests.Anchor, film.Anchor) = (Place.Left, Place.Right);
        return new Node
        {
            Width = 940, Height = 168,
            Children = [quests, new BigButton(Text.Misc("play"), PlayOn) { Name = "play" }, film],
        };
    }

    private static RoundButton Quests()
    {
        // Two solved quests of three give "2/3"; without a quest list nothing follows the slash.
        var quests = Player.DailyQuests;
        return new("scroll", () => PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests, popupInfo: toQuests), 150)
        {
            Name = "quests", Active = quests.HasAnyContent,
            Children =
            [
                new Badge($"{quests.GetSolvedQuests}/{quests.Quests?.Count}", Palette.Sea),
                new SeasonPassTutorialPoint(SeasonPassLesson.Quests),
            ],
        };
    }

    /// <summary>Points for a film, as often as the season allows.</summary>
    private RoundButton Film()
    {
        // Without a placement the prize isn't set, and the null readiness compares as false, which
        // leaves the button inactive.
        var offer = AdsController.Instance.GetAdPlacement<AdSeasonalPassCurrency>();
        offer?.Prize = new(Pass.Icon, $"{Pass.EventData!.AdPoints}");
        var points = new ButtonCornerWidget(Consumable.None);
        points.SetWidgetManually(Consumable.SeasonPassPoints, Pass.EventData!.AdPoints);
        var button = new RoundButton("clapper-board", size: 150)
        {
            Name = "film", Active = Pass.AreAdConditionsMet && offer?.IsReady == true, Children = [points],
        };
        button.SetOnClickEvent(() => offer?.Get("season_pass_popup", () =>
        {
            // Goes first, so the button is already inactive while the points are paid; ShowNews
            // comes after the payment.
            button.Active = false;
            Pass.PayForFilm();
            ShowNews();
        }, () => { }));
        return button;
    }
}
