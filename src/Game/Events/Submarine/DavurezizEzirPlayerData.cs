namespace Zimoweave;

/// <summary>How high the submarine is, and which wheels were turned on its way.</summary>
[Stored("DavurezizEzir")]
public sealed class DavurezizEzirPlayerData : ClimbPlayerData
{
    /// <summary>The packages that this climb has paid, and the towers on which, in the order of the spins.</summary>
    public List<int> collectedRewards = [], collectedTowerIndexes = [];
    /// <summary>Nothing fills it; the server keeps it.</summary>
    public List<int> collectedRewardsBeforeSink = [];
    /// <summary>Levels won in this climb, and in the one that was lost, until the player has seen that.</summary>
    public int progress, progressBeforeSink;
    /// <summary>Where the player saw the submarine last, in the units of <see cref="ClimbColumn"/>.</summary>
    public float previousDepth;
    /// <summary>One battery is empty: the next lost level sinks the submarine.</summary>
    public bool failedLevelOnce;
    public bool oneLifeLeftTooltipShowed;
    public bool onboarding;
    /// <summary>UTC.</summary>
    public DateTime EndTime;

    // ---- for analytics: an attempt ends when the submarine sinks
    /// <summary>The device's own time; the first date there is, before the first attempt.</summary>
    public DateTime attempt_tstamp_start;
    public int attempt_activation_level, attempt_gold_reward, attempt_extra_life_used, maxMilestoneReached;
    /// <summary>Coins that were spent count below zero.</summary>
    public int total_gold_spend, attempt_gold_spend;

    /// <summary>A wheel that was turned is a step, too: it is paid.</summary>
    internal override long Reached => progress + collectedRewards.Count;
    internal override string Stand => $"{base.Stand} {failedLevelOnce}";

    /// <summary>A wheel that has paid in the same climb turns no more.</summary>
    internal override void Unite(SaveData other)
    {
        var theirs = (DavurezizEzirPlayerData)other;
        if (theirs.attempt_tstamp_start != attempt_tstamp_start
            || theirs.collectedRewards.Count <= collectedRewards.Count) return;
        (collectedRewards, collectedTowerIndexes) = (theirs.collectedRewards, theirs.collectedTowerIndexes);
    }

    public void IncreaseProgress()
    {
        progress++;
        Save();
    }

    public void SetFailedLevelOnce(bool flag)
    {
        failedLevelOnce = flag;
        Save();
    }

    /// <summary>Down to the ground: every tower may be climbed anew.</summary>
    public void ResetProgress()
    {
        (progress, previousDepth, failedLevelOnce) = (0, ClimbColumn.Floor, false);
        (collectedRewards, collectedTowerIndexes) = ([], []);
        Save();
    }

    /// <summary>Notes a turn of the wheel.</summary>
    internal void CollectReward(int package, int tower, List<Reward> rewards)
    {
        collectedRewards.Add(package);
        collectedTowerIndexes.Add(tower);
        maxMilestoneReached = Math.Max(maxMilestoneReached, collectedRewards.Count);
        attempt_gold_reward += rewards.Find(reward => reward.type == Consumable.Coin).amount;
        Save();
    }

    internal override void SpendCoins(int amount)
    {
        total_gold_spend += amount;
        attempt_gold_spend += amount;
        Save(saveOnline: false);
    }

    internal override void UseExtraLife()
    {
        attempt_extra_life_used++;
        Save(saveOnline: false);
    }

    internal void BeginAttempt()
    {
        (attempt_tstamp_start, attempt_activation_level) = (Util.DateNow, Player.GetCurrentLevel());
        (attempt_gold_reward, attempt_gold_spend, attempt_extra_life_used) = (0, 0, 0);
    }
}

/// <summary>A climb is over: "failed", "ended" by the date, or "finished".</summary>
public sealed class SubmarineAttemptEvent(
    DavurezizEzirPlayerData run, string eventState, int lives, int milestone, GameMode? mode)
    : BaseAnalitycsEvent("submarine_lo_event", "1-0-1", 0,
        ("tstamp_start", run.attempt_tstamp_start), ("event_db_version", run.version),
        ("activation_level", run.attempt_activation_level), ("milestone_number", run.collectedRewards.Count),
        ("milestone_level", milestone), ("levels_passed", run.progress), ("lives", lives),
        ("event_state", eventState), ("gold_reward", run.attempt_gold_reward), ("gold_spend", run.attempt_gold_spend),
        ("extra_life_used", run.attempt_extra_life_used), ("game_mode", $"{mode ?? GameMode.None}"),
        PlayerElo);
