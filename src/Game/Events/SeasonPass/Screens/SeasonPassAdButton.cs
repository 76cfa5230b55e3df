/*
 * Offers a video ad for season points: a tap first checks the connection, then hands the prize to
 * the ad placement, and the points are paid only in the callback given to it. Whether the button
 * shows is read from HasVideoAd when it is built and again after each payment.
 */
namespace Zimoweave;

/// <summary>The button that gives points for watching a video ad. It is shown whenever an ad is available.</summary>
public sealed class SeasonPassAdButton : RoundButton
{
    private readonly SeasonPassController pass;
    private readonly AdSeasonalPassCurrency? adPlacement =
        AdsController.Instance.GetAdPlacement<AdSeasonalPassCurrency>();
    private readonly SkipAdBadge skipBadge = new();

    /// <param name="onPaid">Called when the player has got the points.</param>
    public SeasonPassAdButton(SeasonPassController pass, Action onPaid) : base("clapper-board", size: 150)
    {
        this.pass = pass;
        Name = "film";
        Active = pass.HasVideoAd;
        var pointsLabel = new ButtonCornerWidget(Consumable.None);
        pointsLabel.SetWidgetManually(Consumable.SeasonPassPoints, pass.EventData!.AdPoints);
        Children = [pointsLabel, skipBadge];
        SetOnClickEvent(() => WatchAd(onPaid));
    }

    /// <summary>
    /// Without a placement the comparison is null == true, which is false, so the badge stays
    /// hidden.
    /// </summary>
    protected override void OnShow() =>
        RepeatEverySecond(() => skipBadge.Active = adPlacement?.IsSkipAdPerkReady == true);

    private void WatchAd(Action onPaid)
    {
        if (!Util.IsInternetEnabled)
        {
            Notice.Show(Text.Misc("you_are_offline"), "offline");
            return;
        }
        adPlacement!.Prize = new(pass.Icon, $"{pass.EventData!.AdPoints}");
        // Read before the ad starts, so the payment uses the state at the tap even if the perk
        // changes meanwhile.
        bool isAdSkipped = adPlacement.IsSkipAdPerkReady;
        adPlacement.Get("season_pass_popup", () =>
        {
            pass.PayForVideoAd(isAdSkipped);
            Active = pass.HasVideoAd;
            onPaid();
        }, () => { });
    }
}
