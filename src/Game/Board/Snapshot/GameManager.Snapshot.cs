namespace Zimoweave;

/// <summary>Continues the level whose board was saved, or drops that board.</summary>
public sealed partial class GameManager
{
    /// <summary>
    /// Lets the next board continue the saved level. Returns false if that isn't the right one any more: support may
    /// have moved the player to another level since the question was asked.
    /// </summary>
    public bool ContinueSavedLevel()
    {
        DiscardSnapshotIfLevelChanged();
        var snapshots = SaveSystem.GetData<SnapshotSave>();
        if (snapshots.RegularSnapshot is not { canBeShown: true } snapshot) return false;
        snapshot.snapshotUsed = true;
        snapshot.levelStats.continueLevelTries++;
        NotifyLevelContinued();
        snapshots.Save();
        return true;
    }

    /// <summary>
    /// Gives up the saved level. The attempt counts as lost for the player's rating, and for events and streaks if the
    /// level was resumed before.
    /// </summary>
    public void GiveUpSavedLevel()
    {
        var stats = SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.levelStats;
        if (stats.Mode.AdvancesMap) SubmitEloResult(false, stats);
        bool wasResumed = stats.continueLevelTries > 0;
        bool isRated = stats is { levelId: >= 1, playerEloAfter: > 0 };
        if (stats.levelNumber >= 1 && (wasResumed || isRated))
        {
            stats.failReason = "continue_level_quit";
            new LevelPlayedEvent(stats, manualQuit: true).Send();
            if (wasResumed)
            {
                NotifyLevelOver(stats);
                TileManager.OnLevelQuitEvent.Raise(false);
            }
        }
        SnapshotReset();
        BoosterEffect.ResetBoosterEffectLocalUses();
        ResetEventData.Raise();
    }

    /// <summary>Deletes the saved board, because its level has ended or was given up.</summary>
    public void SnapshotReset()
    {
        var snapshots = SaveSystem.GetData<SnapshotSave>();
        snapshots.RegularSnapshot = new();
        snapshots.Save();
    }

    /// <summary>
    /// Deletes the saved board if it can't be continued: another level comes next, an update has changed the level, its
    /// raffle is over, or boards aren't restored any more.
    /// </summary>
    public void DiscardSnapshotIfLevelChanged()
    {
        if (SaveSystem.GetData<SnapshotSave>().RegularSnapshot is not { canBeShown: true } snapshot) return;
        // With this switch no board is restored, so the level would begin again with an empty one.
        bool wouldBeEmpty = Player.ContinueLevelKillSwitch != 0;
        bool isRaffleOver = snapshot.levelStats.IsMode(GameMode.ChampionsLottery) && !IsLotteryActive;
        if (wouldBeEmpty || isRaffleOver)
        {
            RefundOldBoard(snapshot.levelStats);
            return;
        }
        int level = snapshot.snapshotContentLevel;
        if (level <= 0)  // saved by an old version, which didn't record the number of the file
        {
            if (Elo is { HasBeenServedLevels: true, IsServingLevels: false })
                DropSnapshot("predates the played level being recorded on the snapshot, and the elo system has " +
                    "stopped serving, so the level it belongs to cannot be identified");
            return;
        }
        int nextLevel = IsLotteryActive ? CurrentContentLevel : NextContentLevel;
        if (level == nextLevel)
        {
            if (HasChangedSince(snapshot, nextLevel)) RefundOldBoard(snapshot.levelStats);
            return;
        }
        DropSnapshot(
            $"is from Level{level} but Level{nextLevel} is the one being loaded now, so it cannot be restored");
    }

    private void DropSnapshot(string reason)
    {
        Log.Warn($"[Snapshot] the saved board {reason}. Dropping the snapshot.");
        SnapshotReset();
        ResetEventData.Raise();
    }

    /// <summary>
    /// True if an update has changed the puzzle with this number, or if levels with several boards were switched on or
    /// off.
    /// </summary>
    private bool HasChangedSince(RegularSnapshot snapshot, int level)
    {
        bool isLayered = snapshot.levelStats.IsType(LevelType.Multilayered);
        if (isLayered && snapshot.isWithoutLayers != Player.PlaysWithoutLayers) return true;
        if (LoadLevelFile(level) is not { } file) return false;
        string? version = LevelFile.VersionOf(file), playedVersion = snapshot.levelStats.levelVersion;
        return version != null && playedVersion != null && version != playedVersion;
    }

    /// <summary>
    /// Deletes a saved board that was changed by an update, and gives back everything that was spent on the attempt,
    /// because the player isn't to blame. Streaks continue. Free lives are given back, too, even if they cost nothing.
    /// </summary>
    private void RefundOldBoard(LevelStats attempt)
    {
        using var delayedSaving = SaveSystem.DelaySaving(this, "old board");
        Reward[] spent =
        [
            new(Consumable.Energy, GetLevelCost(new LevelModel { difficulty = attempt.difficulty })),
            new(Consumable.Coin, attempt.goldSpent - attempt.goldSpentOnBoosters),
            new(Consumable.BoosterShovel, attempt.shovelBoostersUsed),
            new(Consumable.BoosterRocket, attempt.rocketBoostersUsed),
            new(Consumable.BoosterPaint, attempt.paintBoosterUsed),
            new(Consumable.FreeExtraLives, attempt.extraLivesFree),
        ];
        Player.Currencies.Increase([.. spent.Where(reward => reward.amount > 0)], "level_changed", "loading");
        SnapshotReset();
    }
}
