namespace Zimoweave;

/// <summary>Films of the game's own, for when no other is there. Only one that was seen to its end pays.</summary>
public sealed class AdServiceHouseAd
{
    private FilmTheatre? theatre;

    /// <param name="over">Told once: was it seen to its end?</param>
    public void ShowRewardedAd(AdPrize prize, Action<bool> over)
    {
        theatre = App.Current.Root.Add(new FilmTheatre(Films.Next(), prize.Icon, prize.Amount, isSeen =>
        {
            Player.IncrementLifetimeAdsWatched();
            over(isSeen);
        }));
        PopupManager.Instance.Tell(PopupType.HouseAds);
    }

    /// <summary>The prize that still waits in the corner; from now on it isn't seen there.</summary>
    public Node? TakePrize()
    {
        if (theatre is not { InTree: true, Prize: { Opacity: > 0, Shown: true } prize }) return null;
        prize.Opacity = 0;
        return prize;
    }
}
