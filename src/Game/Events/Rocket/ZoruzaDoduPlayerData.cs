namespace Zimoweave;

/// <summary>The player's progress in the rocket event: how high the rocket is, and which safes it has opened.</summary>
[Stored("ZoruzaDodu")]
public sealed class ZoruzaDoduPlayerData : ClimbPlayerData
{
    /// <summary>True if the player has been shown what the best safe contains.</summary>
    public bool HasSeenGrandRewardPreview;
    /// <summary>The height of the rocket, in won levels.</summary>
    public int Progress;
    /// <summary>The height of the last safe, in won levels. The rocket never falls below it.</summary>
    public int LastMilestoneStep;
    /// <summary>The number of opened safes, which is also the index of the next safe.</summary>
    public int ClaimedMilestones;
    /// <summary>The height at which the player last saw the rocket, or from which it has fallen since then.</summary>
    public int ShownProgress;
    /// <summary>True if the player hasn't seen yet that a safe has opened, or that a level was lost.</summary>
    public bool PendingMilestoneReveal, PendingFailReveal;
    /// <summary>The rewards that safes have paid since the player last saw the rocket.</summary>
    public List<Reward> Found = [];

    // ---- for analytics: an attempt ends at each safe, and with each fall
    /// <summary>The start of the current attempt, in local time. Not set before the first attempt.</summary>
    public DateTime AttemptTstampStart;
    public int ActivationLevel, AttemptGoldReward, TotalGoldReward, AttemptExtraLifeUsed;
    /// <summary>The coins that were spent, as negative numbers.</summary>
    public int TotalGoldSpend, AttemptGoldSpend;

    internal override long RunProgress => Progress;

    /// <summary>Takes over the safes that were opened on another device, so that they don't pay again.</summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (ZoruzaDoduPlayerData)other;
        ClaimedMilestones = Math.Max(ClaimedMilestones, theirs.ClaimedMilestones);
        LastMilestoneStep = Math.Max(LastMilestoneStep, theirs.LastMilestoneStep);
    }

    public bool HasProgressToLose => Progress > LastMilestoneStep;

    public void IncreaseProgress()
    {
        Progress++;
        Save();
    }

    public void ResetToLastMilestone()
    {
        if (HasProgressToLose) ShownProgress = Progress;
        Progress = LastMilestoneStep;
        Save();
    }

    /// <summary>Records that the next safe was opened.</summary>
    internal void ClaimMilestone(int milestoneStep, List<Reward> rewards)
    {
        LastMilestoneStep = milestoneStep;
        PendingMilestoneReveal = true;
        ClaimedMilestones++;
        int coins = rewards.Where(reward => reward.type == Consumable.Coin).Sum(reward => reward.amount);
        AttemptGoldReward += coins;
        TotalGoldReward += coins;
        Save();
    }

    internal override void SpendCoins(int amount)
    {
        TotalGoldSpend += amount;
        AttemptGoldSpend += amount;
        Save(saveOnline: false);
    }

    internal override void UseExtraLife()
    {
        AttemptExtraLifeUsed++;
        Save(saveOnline: false);
    }

    /// <summary>Reports the attempt that is over to analytics, and begins the next one.</summary>
    internal void RestartAttempt()
    {
        if (AttemptTstampStart != default) new RocketAttemptEvent(this).Send();
        AttemptTstampStart = Util.DateNow;
        AttemptGoldReward = 0;
        AttemptGoldSpend = 0;
        AttemptExtraLifeUsed = 0;
        Save(saveOnline: false);
    }
}

/// <summary>The analytics event for one attempt: what happened since the last safe or the last fall.</summary>
public sealed class RocketAttemptEvent(ZoruzaDoduPlayerData run) : BaseAnalitycsEvent("rocket_rise_lo_event",
    "1-0-1", 0,
    ("event_db_version", run.version), ("activation_level", run.ActivationLevel),
    ("milestone_checkpoint", run.ClaimedMilestones), ("milestone_level", run.Progress - run.LastMilestoneStep),
    ("gold_reward_cumulative", run.TotalGoldReward), ("gold_spend", run.AttemptGoldSpend),
    ("extra_life_used", run.AttemptExtraLifeUsed), PlayerElo);
