namespace Zimoweave;

/// <summary>What the player has seen of the videos between levels.</summary>
public sealed partial class AdInterstitial : SaveData<AdInterstitial>
{
    public bool adBreakStarted, removeAdsPopupShown;
}
