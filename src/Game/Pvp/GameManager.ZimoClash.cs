namespace Zimoweave;

/// <summary>Starts matches against other players.</summary>
public sealed partial class GameManager
{
    /// <summary>
    /// Starts a match on one of the game's duel boards. The name comes from another player's game, so an unknown name
    /// throws an exception before anything has changed.
    /// </summary>
    public void StartZimoClashLevel(string levelName)
    {
        var file = DuelBoards.Load(levelName);
        DebugLogger.Log(LoggingTopic.GamePlay, $"level {levelName} = {file != null}");
        var board = new LevelModel();
        board.Setup(file ?? throw new LevelFileException(levelName, "is no duel board"), GameMode.ZimoClash);

        LevelModel = board;
        BeginAttempt(Util.CustomConvertToInt32(levelName, -1));
        SetLastLevelPlayed(levelStats.levelNumber, GameMode.ZimoClash);
        new LevelStartedEvent(levelStats).Send();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameSceneZimoClash);
        EventsManager.Get<ZimoClashEventController>().PlayerData.SetPlayedAtLeastOnce();
    }
}
