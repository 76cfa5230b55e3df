namespace Zimoweave;

public sealed class AdFreeLife : AdPlacementBase { public override AdPlacement Placement => AdPlacement.freeLife; }
public sealed class AdFreeTime : AdPlacementBase { public override AdPlacement Placement => AdPlacement.freeTime; }
public sealed class AdFreeTicket : AdPlacementBase { public override AdPlacement Placement => AdPlacement.freeTicket; }
public sealed class AdFreeEnergy : AdPlacementBase { public override AdPlacement Placement => AdPlacement.freeEnergy; }
public sealed class AdReducedEnergy : AdPlacementBase
{
    public override AdPlacement Placement => AdPlacement.reducedEnergy;
}
public sealed class AdMultiplier : AdPlacementBase { public override AdPlacement Placement => AdPlacement.coinMultiplier; }
public sealed class AdSwitchLotteryLevel : AdPlacementBase
{
    public override AdPlacement Placement => AdPlacement.switchLotteryLevel;
}
public sealed class AdSwitchQuest : AdPlacementBase { public override AdPlacement Placement => AdPlacement.switchQuest; }
public sealed class AdForCoin : AdPlacementBase { public override AdPlacement Placement => AdPlacement.adForCoin; }
public sealed class AdZimodokuRewind : AdPlacementBase
{
    public override AdPlacement Placement => AdPlacement.freeLife_zimodoku;
}
public sealed class AdClashStreak : AdPlacementBase { public override AdPlacement Placement => AdPlacement.keepStreak_clash; }
public sealed class AdDoubleReward : AdPlacementBase { public override AdPlacement Placement => AdPlacement.doubleReward; }

/// <summary>Points of the season pass.</summary>
public sealed class AdSeasonalPassCurrency : AdPlacementBase
{
    public override AdPlacement Placement => AdPlacement.freeSeasonalPass;

    /// <summary>The points were paid: the film counts.</summary>
    public void SaveValues() { }
}

public sealed class AdFreeJigsawPack : AdPlacementBase
{
    public override AdPlacement Placement => AdPlacement.jigsawPackCommon;
}
public sealed class AdFreeVedarudoDice : AdPlacementBase
{
    public override AdPlacement Placement => AdPlacement.vedarudoDiceRoll;
}

/// <summary>Jello for the block puzzle: twice a day on the server's clock, or as often as a country's limits say.</summary>
public sealed class AdFreeZimodokuJello : AdPlacementBase
{
    public override AdPlacement Placement => AdPlacement.freeJello_zimodoku;

    /// <summary>How many films there are a day, and how many are left.</summary>
    public int AdsCap => 2;
    public int AdsLeft => AdsCap;

    /// <summary>When there will be another one; null if there is one now.</summary>
    public DateTime? GetLimitResetTime() => null;
}

/// <summary>Completes a quest of the pet, each kind once a day.</summary>
public sealed class AdRavudadeQuestSpeedUp : AdPlacementBase
{
    public override AdPlacement Placement => AdPlacement.speedUpQuest_ravudade;

    public bool CanSpeedUp(RavudadeQuestType quest) => IsReady;
    public void ShowAd(RavudadeQuestType quest, Action success, Action fail) => fail();

    /// <summary>For a button.</summary>
    public IAdPlacement For(RavudadeQuestType quest) => new One(this, quest);

    private sealed class One(AdRavudadeQuestSpeedUp all, RavudadeQuestType quest) : IAdPlacement
    {
        public bool IsReady => all.CanSpeedUp(quest);
        public bool IsSkipAdPerkReady => false;
        public void ShowAd(Action success, Action fail) => all.ShowAd(quest, success, fail);
        public void ProceedWithoutAd(Action success, string placement) => all.ProceedWithoutAd(success, placement);
    }
}
