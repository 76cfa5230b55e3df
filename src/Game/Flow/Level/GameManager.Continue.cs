namespace Zimoweave;

/// <summary>What it costs to go on with a failed level, and what is offered then.</summary>
public sealed partial class GameManager
{
    /// <summary>An offer that was bought beside a lost level stays until the level is passed or left.</summary>
    public bool KeepFailContext;
    public int KeepFailContextLevel = -1;
    public SegmentedFailOffer? CurrentSegmentedFailOffer;
    public bool ShouldKeepFailContext => KeepFailContext && CurrentSegmentedFailOffer != null
        && KeepFailContextLevel == levelStats.levelNumber;

    /// <summary>An escaped bee found no cell to land on.</summary>
    public bool BeeFail => tileManager?.Bees.Exists(bee => bee.beeDeath) == true;
    /// <summary>While there are lives, a bee that is gone ends nothing by itself.</summary>
    public bool IsLevelLost => livesCount == 0 || (BeeFail && tileManager!.endCoroutineAlreadyCalled);

    /// <summary>Free lives don't count while levels are chosen by skill.</summary>
    public bool IsFreeRewindBlocked =>
        EloSystemController.Instance is { IsServingLevels: true, IsExistingUserEloTest: false };

    /// <summary>The coin price of the next continue: each one that was paid or watched for makes it dearer.</summary>
    public int GetRewindPrice() => Mode.RewindPrice(GetLevelRewindAmount());

    /// <summary>Whoever has played for a while and never paid may be offered a life for money.</summary>
    public bool ShouldActivateContextualRewindOffer => ConfigVariables.IsContextualRewindOfferEnabled
        && !playerInfo.IsPayer() && playerInfo.DaysSinceInstall > ConfigVariables.DaysUntilContextualRewindOffer;

    /// <summary>The board has had its life for a film, or can't be gone on with.</summary>
    public bool IsNotEligibleForAd => playerInfo.ContinueLevelKillSwitch != 0
        || SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { adFreeLifeWatched: true };

    /// <summary>How analytics calls the offer to continue.</summary>
    public string GetPopupSpecInfo()
    {
        if (playerInfo.Currencies.HasAny(Consumable.FreeExtraLives)) return "ad_0";
        bool ad = AdsController.Instance.GetAdPlacement<AdFreeLife>()?.CanBeShown(gameID) == true;
        return (ad ? "ad" : "gold_only") + GetRewindPrice();
    }
}
