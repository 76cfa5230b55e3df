using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// One thing that the player can have for a film: how often it is offered, and how often it was taken. It pays nothing
/// itself: whoever offers it does.
/// </summary>
public abstract class AdPlacementBase : SaveData<AdPlacementBase>, IAdPlacement
{
    /// <summary>Limits; below 1 there is none. The cooldown is in minutes.</summary>
    public int DailyCap, SessionCap, Cooldown, MinLevel;

    public DateTime lastAdWatchedDate;
    /// <summary>Until then it is not offered again.</summary>
    public DateTime cooldownUntil;
    public int dailyAdsShown, sessionAdsShown;

    public abstract AdPlacement Placement { get; }

    /// <summary>What the theatre shows. An event that gives something else, or more of it, says so.</summary>
    [JsonIgnore] public AdPrize? Prize { get => field ?? Usual; set; }
    protected virtual AdPrize Usual => new("wrapped-gift");

    public virtual bool IsReady => false;
    public virtual bool IsSkipAdPerkReady => false;

    /// <summary>May it be offered in this attempt at a level?</summary>
    public virtual bool CanBeShown(string gameID) => true;
    /// <summary>Some are offered only now and then: one throw for each opening.</summary>
    public virtual bool ChanceCheck() => true;

    public virtual void ShowAd(Action success, Action fail) => fail();
    public void ProceedWithoutAd(Action success, string placement) => success();
}
