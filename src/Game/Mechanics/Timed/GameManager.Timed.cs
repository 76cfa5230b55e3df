namespace Zimoweave;

/// <summary>Starts an attempt at a timed level.</summary>
public sealed partial class GameManager
{
    private TimedLevelModelPartialData? awaitedTimedLevel;

    /// <summary>The clock of the timed level that is being played.</summary>
    public TimedLevelObject? timedLevelObject { get; private set; }

    /// <summary>Loads the timed level that was chosen last; the game scene starts its clock.</summary>
    public void LoadTimedLevelModel()
    {
        var save = Player.TimedLevels;
        int number = save.lastLevelPlayed;
        if (TimedLevelsSave.LoadFile(number) is not { } file)
            throw new InvalidOperationException($"There is no timed level {number}");
        DebugLogger.Log(LoggingTopic.GamePlay, file.Name);
        awaitedTimedLevel = TimedLevelModelPartialData.Setup(file);
        LevelModel = new LevelModel();  // a new model, free of any tutorial or resumed board
        LevelModel.Setup(file, GameMode.Timed);
        loadedModelNumber = 0;  // makes sure that the next level of the campaign is loaded again
        BeginAttempt(number);
        SetLastLevelPlayed(number, GameMode.Timed);
        new LevelStartedEvent(levelStats).Send();
        save.ResetTimedCounter();
        DebugLogger.Log(LoggingTopic.GamePlay, "loaded timed level: " + number);
    }

    /// <summary>
    /// Forgets the chosen timed level, because the player doesn't want it. The next board gets no clock.
    /// </summary>
    public void CancelTimedLevel() => awaitedTimedLevel = null;

    /// <summary>Creates the clock if the board is that of a timed level. The clock ends with the board.</summary>
    internal void SetTimedLevelObject(TileManager board)
    {
        timedLevelObject = null;
        if (awaitedTimedLevel is not { } level || !IsTimedMode) return;
        timedLevelObject = board.Own(new TimedLevelObject(board, level.TimedLevelTime, level.TimedLevelRewardsData!));
        CancelTimedLevel();
    }
}
