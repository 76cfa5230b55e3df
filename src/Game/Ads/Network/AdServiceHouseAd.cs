namespace Zimoweave;

/// <summary>
/// Shows the game's own films as rewarded ads, when the ad network has none. A film pays unless the player leaves it.
/// </summary>
public sealed class AdServiceHouseAd
{
    private FilmTheatre? theatre;

    /// <param name="onFinished">Called once. True if the player gets the prize: they have seen the film to its end, or
    /// an error has ended it.</param>
    public void ShowRewardedAd(AdPrize prize, Action<bool> onFinished)
    {
        theatre = App.Current.Root.Add(new FilmTheatre(Films.Next(), prize.Icon, prize.Amount, hasEarnedPrize =>
        {
            Player.IncrementLifetimeAdsWatched();
            onFinished(hasEarnedPrize);
        }));
        PopupManager.Instance.TrackView(PopupType.HouseAds);
    }

    /// <summary>
    /// Returns the prize in the corner of the theatre and hides it there, or returns null if no prize is visible.
    /// </summary>
    public Node? TakePrize()
    {
        if (theatre is not { IsInTree: true, Prize: { Opacity: > 0, IsVisible: true } prize }) return null;
        prize.Opacity = 0;
        return prize;
    }
}
