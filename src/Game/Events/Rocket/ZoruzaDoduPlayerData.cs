namespace Zimoweave;

/// <summary>How high the rocket is, and which safes it has opened.</summary>
[Stored("ZoruzaDodu")]
public sealed class ZoruzaDoduPlayerData : ClimbPlayerData
{
    /// <summary>The best safe was shown to the player.</summary>
    public bool HasSeenGrandRewardPreview;
    /// <summary>Levels won, less what was lost again.</summary>
    public int Progress;
    /// <summary>Of the last safe: deeper it doesn't fall.</summary>
    public int LastMilestoneStep;
    /// <summary>Safes that were opened; the next one has this number.</summary>
    public int ClaimedMilestones;
    /// <summary>Where the player saw the rocket last, or from where it has fallen since.</summary>
    public int ShownProgress;
    /// <summary>The player has still to see a safe that opened, or a level that was lost.</summary>
    public bool PendingMilestoneReveal, PendingFailReveal;
    /// <summary>What the safes have paid since the player saw the rocket last.</summary>
    public List<Reward> Found = [];

    // ---- for analytics: an attempt ends at each safe, and with each fall
    /// <summary>The device's own time; the first date there is, before the first attempt.</summary>
    public DateTime AttemptTstampStart;
    public int ActivationLevel, AttemptGoldReward, TotalGoldReward, AttemptExtraLifeUsed;
    /// <summary>Coins that were spent count below zero.</summary>
    public int TotalGoldSpend, AttemptGoldSpend;

    internal override long Reached => Progress;

    /// <summary>A safe that was opened on either device has paid.</summary>
    internal override void Unite(SaveData other)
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

    /// <summary>Notes that the next safe was opened.</summary>
    internal void ClaimMilestone(int milestoneStep, List<Reward> rewards)
    {
        (LastMilestoneStep, PendingMilestoneReveal) = (milestoneStep, true);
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

    internal void RestartAttempt()
    {
        if (AttemptTstampStart != default) new RocketAttemptEvent(this).Send();
        AttemptTstampStart = Util.DateNow;
        (AttemptGoldReward, AttemptGoldSpend, AttemptExtraLifeUsed) = (0, 0, 0);
        Save(saveOnline: false);
    }
}

/// <summary>What was played between two safes.</summary>
public sealed class RocketAttemptEvent(ZoruzaDoduPlayerData run) : BaseAnalitycsEvent("rocket_rise_lo_event",
    "1-0-1", 0,
    ("event_db_version", run.version), ("activation_level", run.ActivationLevel),
    ("milestone_checkpoint", run.ClaimedMilestones), ("milestone_level", run.Progress - run.LastMilestoneStep),
    ("gold_reward_cumulative", run.TotalGoldReward), ("gold_spend", run.AttemptGoldSpend),
    ("extra_life_used", run.AttemptExtraLifeUsed), PlayerElo);
