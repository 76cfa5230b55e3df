namespace Zimoweave;

/// <summary>Starts a game of the block puzzle.</summary>
public sealed partial class GameManager
{
    /// <summary>
    /// The event's configuration for the running game. Its prices stay the same, even if the server changes them
    /// meanwhile.
    /// </summary>
    public Zimodoku Zimodoku { get; private set; } = new();

    /// <summary>Starts a game without charging for it: the event does that before.</summary>
    /// <param name="config">The configuration with the prices for continuing a lost game.</param>
    public void StartZimodokuLevel(Zimodoku? config = null)
    {
        Zimodoku = config ?? new();
        LevelModel = new LevelModel
        {
            gameMode = GameMode.Zimodoku, levelType = LevelType.Zimodoku,
            levelPattern = new int[ZimodokuBoard.GridSize, ZimodokuBoard.GridSize],
        };
        BeginAttempt(number: 0);
        SetLastLevelPlayed(LastLevelPlayed, GameMode.Zimodoku);
        new LevelStartedEvent(levelStats).Send();
        ZimodokuEventController.OnGamePlayed.Raise();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameSceneZimodoku);
    }
}
