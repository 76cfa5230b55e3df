/*
 * Lets the player earn season points with a video ad, paying through the pass only when the ad
 * placement calls back. A loop started on show keeps the skip badge in step with the perk, while
 * HasFilm decides at construction and after each payment whether the button shows.
 */
namespace Zimoweave;

/// <summary>The button that gives points for watching a video ad. It is shown whenever an ad is available.</summary>
public sealed class SeasonPassFilm : RoundButton
{
    private readonly SeasonPassController pass;
    private readonly AdSeasonalPassCurrency? offer = AdsController.Instance.GetAdPlacement<AdSeasonalPassCurrency>();
    private readonly SparedFilm spared = new();

    /// <param name="paid">Called when the player has got the points.</param>
    public SeasonPassFilm(SeasonPassController pass, Action paid) : base("clapper-board", size: 150)
    {
        (this.pass, Name, Active) = (pass, "film", pass.HasFilm);
        var points = new ButtonCornerWidget(Consumable.None);
        points.SetWidgetManually(Consumable.SeasonPassPoints, pass.EventData!.AdPoints);
        Children = [points, spared];
        SetOnClickEvent(() => Watch(paid));
    }

    protected override void OnShow() => Start(Follow());

    /// <summary>
    /// Sets the badge before the first wait, so it is right as soon as the button shows.
    /// </summary>
    private Steps Follow()
    {
        while (true)
        {
            spared.Active = offer?.IsSkipAdPerkReady == true;
            yield return Wait.RealSeconds(1);
        }
    }

    private void Watch(Action paid)
    {
        if (!Util.IsInternetEnabled)
        {
            Notice.Say(Text.Misc("you_are_offline"), "offline");
            return;
        }
        offer!.Prize = new(pass.Icon, $"{pass.EventData!.AdPoints}");
        // Kept from before the ad, because the callback runs later and the perk may have changed
        // by then.
        bool isSpared = offer.IsSkipAdPerkReady;
        offer.Get("season_pass_popup", () =>
        {
            pass.PayForFilm(isSpared);
            Active = pass.HasFilm;
            paid();
        }, () => { });
    }
}
