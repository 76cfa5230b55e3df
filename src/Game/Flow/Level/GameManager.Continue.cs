namespace Zimoweave;

/// <summary>The price of continuing a failed level, and the offers that are made then.</summary>
public sealed partial class GameManager
{
    /// <summary>
    /// True if the player has bought an offer to continue a failed level. Until the level is passed or left, the same
    /// offer is then made after each further fail, even if the player no longer meets its conditions.
    /// </summary>
    public bool KeepFailContext;
    /// <summary>The number of the level for which the offer was bought; -1 if there was none.</summary>
    public int KeepFailContextLevel = -1;
    public SegmentedFailOffer? CurrentSegmentedFailOffer;
    public bool ShouldKeepFailContext => KeepFailContext && CurrentSegmentedFailOffer != null
        && KeepFailContextLevel == levelStats.levelNumber;

    /// <summary>True if an escaped bee found no cell to land on.</summary>
    public bool BeeFail => tileManager?.Bees.Exists(bee => bee.beeDeath) == true;
    /// <summary>
    /// True if no lives are left, or if the level has ended with an escaped bee. While there are lives, a lost bee
    /// alone doesn't end the level.
    /// </summary>
    public bool IsLevelLost => livesCount == 0 || (BeeFail && LevelEnd != LevelEnd.None);

    /// <summary>True if free lives can't be used, because levels are chosen by the player's skill.</summary>
    public bool IsFreeRewindBlocked =>
        EloSystemController.Instance is { IsServingLevels: true, IsExistingUserEloTest: false };

    /// <summary>
    /// Returns the price of the next continue in coins. It rises with each one that was paid for or earned with an
    /// advert.
    /// </summary>
    public int GetRewindPrice() => Mode.RewindPrice(GetLevelRewindAmount());

    /// <summary>
    /// True if the player may be offered a life for money: they have played for some days and never paid.
    /// </summary>
    public bool ShouldActivateContextualRewindOffer => ConfigVariables.IsContextualRewindOfferEnabled
        && !Player.IsPayer() && Player.DaysSinceInstall > ConfigVariables.DaysUntilContextualRewindOffer;

    /// <summary>
    /// True if no advert can be offered for a life: this board has already had one, or boards can't be continued.
    /// </summary>
    public bool IsNotEligibleForAd => Player.ContinueLevelKillSwitch != 0
        || SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { adFreeLifeWatched: true };

    /// <summary>Returns the name that analytics uses for the offer to continue.</summary>
    public string GetPopupSpecInfo()
    {
        if (Player.Currencies.HasAny(Consumable.FreeExtraLives)) return "ad_0";
        bool canWatchAd = AdsController.Instance.GetAdPlacement<AdFreeLife>()?.CanBeShown(gameID) == true;
        return (canWatchAd ? "ad" : "gold_only") + GetRewindPrice();
    }
}
