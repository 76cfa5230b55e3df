namespace Zimoweave;

/// <summary>
/// The player's progress in the submarine event: how high the submarine is, and which wheels were spun.
/// </summary>
[Stored("DavurezizEzir")]
public sealed class DavurezizEzirPlayerData : ClimbPlayerData
{
    /// <summary>
    /// The packages that were paid in this climb, and the towers on which they were won, both in the order of the
    /// spins.
    /// </summary>
    public List<int> collectedRewards = [], collectedTowerIndexes = [];
    /// <summary>Not used by the game, but part of the record that the server keeps.</summary>
    public List<int> collectedRewardsBeforeSink = [];
    /// <summary>
    /// The levels won in this climb, and those won before the submarine sank. The second number is 0 once the player
    /// has seen it sink.
    /// </summary>
    public int progress, progressBeforeSink;
    /// <summary>
    /// The height at which the player last saw the submarine, in the units of <see cref="ClimbColumn"/>.
    /// </summary>
    public float previousDepth;
    /// <summary>True if one battery is empty. The next lost level then sinks the submarine.</summary>
    public bool failedLevelOnce;
    /// <summary>True if the player was told that a battery is empty.</summary>
    public bool oneLifeLeftTooltipShowed;
    /// <summary>True during the special event for new players.</summary>
    public bool onboarding;
    /// <summary>The end of the event, in UTC.</summary>
    public DateTime EndTime;

    // ---- for analytics: an attempt ends when the submarine sinks
    /// <summary>The start of the current attempt, in local time. Not set before the first attempt.</summary>
    public DateTime attempt_tstamp_start;
    /// <summary>maxMilestoneReached is the greatest number of wheels that were spun in one climb.</summary>
    public int attempt_activation_level, attempt_gold_reward, attempt_extra_life_used, maxMilestoneReached;
    /// <summary>The coins that were spent, as negative numbers.</summary>
    public int total_gold_spend, attempt_gold_spend;

    /// <summary>The progress, for comparing devices. Each spin counts as well, because it was paid.</summary>
    internal override long RunProgress => progress + collectedRewards.Count;
    internal override string Revision => $"{base.Revision} {failedLevelOnce}";

    /// <summary>
    /// Takes over the wheels that were spun on another device in the same climb, so that they don't pay again.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (DavurezizEzirPlayerData)other;
        if (theirs.attempt_tstamp_start != attempt_tstamp_start
            || theirs.collectedRewards.Count <= collectedRewards.Count) return;
        collectedRewards = theirs.collectedRewards;
        collectedTowerIndexes = theirs.collectedTowerIndexes;
    }

    public void IncreaseProgress()
    {
        progress++;
        Save();
    }

    public void SetFailedLevelOnce(bool hasFailed)
    {
        failedLevelOnce = hasFailed;
        Save();
    }

    /// <summary>
    /// Takes the submarine back to the sea floor. All towers can be climbed again, and their wheels can be spun again.
    /// </summary>
    public void ResetProgress()
    {
        progress = 0;
        previousDepth = ClimbColumn.StartHeight;
        failedLevelOnce = false;
        collectedRewards = [];
        collectedTowerIndexes = [];
        Save();
    }

    /// <summary>Records a spin and the package that it has paid.</summary>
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
        attempt_tstamp_start = Util.DateNow;
        attempt_activation_level = Player.GetCurrentLevel();
        attempt_gold_reward = 0;
        attempt_gold_spend = 0;
        attempt_extra_life_used = 0;
    }
}

/// <summary>
/// The analytics event for the end of a climb. Its state is "failed", "finished", or "ended" if the time was up.
/// </summary>
public sealed class SubmarineAttemptEvent(
    DavurezizEzirPlayerData run, string eventState, int lives, int milestone, GameMode? mode)
    : BaseAnalitycsEvent("submarine_lo_event", "1-0-1", 0,
        ("tstamp_start", run.attempt_tstamp_start), ("event_db_version", run.version),
        ("activation_level", run.attempt_activation_level), ("milestone_number", run.collectedRewards.Count),
        ("milestone_level", milestone), ("levels_passed", run.progress), ("lives", lives),
        ("event_state", eventState), ("gold_reward", run.attempt_gold_reward), ("gold_spend", run.attempt_gold_spend),
        ("extra_life_used", run.attempt_extra_life_used), ("game_mode", $"{mode ?? GameMode.None}"),
        PlayerElo);
