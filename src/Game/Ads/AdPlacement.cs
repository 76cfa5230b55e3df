namespace Zimoweave;

/// <summary>One thing that the player can have for watching a video.</summary>
public abstract class AdPlacement
{
    public abstract bool IsReady { get; }
    /// <summary>The club lets the player have it without the video.</summary>
    public abstract bool IsSkipAdPerkReady { get; }
    /// <summary>Until then it is not offered again.</summary>
    public DateTime cooldownUntil;

    public abstract void ShowAd(Action success, Action fail);
    public abstract void ProceedWithoutAd(Action success, string placement);

    /// <summary>May it be offered in this attempt at a level?</summary>
    public virtual bool CanBeShown(string gameID) => true;
    /// <summary>Some are offered only now and then: one throw for each opening.</summary>
    public virtual bool ChanceCheck() => true;

    /// <summary>Gives the reward by the video, or at once where the club allows it.</summary>
    public void Get(string placement, Action success, Action fail)
    {
        if (IsSkipAdPerkReady) ProceedWithoutAd(success, placement);
        else ShowAd(success, fail);
    }
}

public abstract class AdFreeLife : AdPlacement;
public abstract class AdFreeTime : AdPlacement;
public abstract class AdFreeTicket : AdPlacement;
public abstract class AdFreeEnergy : AdPlacement;
public abstract class AdReducedEnergy : AdPlacement;
public abstract class AdMultiplier : AdPlacement;
public abstract class AdSwitchLotteryLevel : AdPlacement;
public abstract class AdSwitchQuest : AdPlacement;
public abstract class AdForCoin : AdPlacement;
public abstract class AdZimodokuRewind : AdPlacement;
public abstract class AdClashStreak : AdPlacement;
public abstract class AdDoubleReward : AdPlacement;
public abstract class AdSeasonalPassCurrency : AdPlacement;
public abstract class AdFreeJigsawPack : AdPlacement;
public abstract class AdFreeVedarudoDice : AdPlacement;
public abstract class AdFreeZimodokuJello : AdPlacement;
public abstract class AdRavudadeQuestSpeedUp : AdPlacement;
