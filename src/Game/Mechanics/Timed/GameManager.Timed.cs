namespace Zimoweave;

/// <summary>How an attempt at a timed level begins.</summary>
public sealed partial class GameManager
{
    private TimedLevelModelPartialData? awaitedTimedLevel;

    /// <summary>The clock of the timed level that is being played.</summary>
    public TimedLevelObject? timedLevelObject { get; private set; }

    /// <summary>Loads the timed level that was chosen last; the game scene starts its clock.</summary>
    public void LoadTimedLevelModel()
    {
        var save = playerInfo.TimedLevels;
        int number = save.lastLevelPlayed;
        if (TimedLevelsSave.File(number) is not { } file)
            throw new InvalidOperationException($"There is no timed level {number}");
        DebugLogger.Log(LoggingTopic.GamePlay, file.Name);
        awaitedTimedLevel = TimedLevelModelPartialData.Setup(file);
        LevelModel = new LevelModel();                  // no lesson and no resumed board holds on to it
        LevelModel.Setup(file, GameMode.Timed);
        loadedModelNumber = 0;                          // the next level of the campaign is loaded anew
        BeginAttempt(number);
        SetLastLevelPlayed(number, GameMode.Timed);
        new LevelStartedEvent(levelStats).Send();
        save.ResetTimedCounter();
        DebugLogger.Log(LoggingTopic.GamePlay, "loaded timed level: " + number);
    }

    /// <summary>The player doesn't want it: the next board gets no clock.</summary>
    public void CancelTimedLevel() => awaitedTimedLevel = null;

    /// <summary>The clock belongs to the board.</summary>
    internal void SetTimedLevelObject(TileManager board)
    {
        timedLevelObject = null;
        if (awaitedTimedLevel is not { } level || !IsTimedMode) return;
        timedLevelObject = board.Own(new TimedLevelObject(board, level.TimedLevelTime, level.TimedLevelRewardsData!));
        CancelTimedLevel();
    }
}
