namespace Zimoweave;

/// <summary>How a game with blocks begins.</summary>
public sealed partial class GameManager
{
    /// <summary>The prices of the running game: they stay, whatever the server says meanwhile.</summary>
    public Zimodoku Zimodoku { get; private set; } = new();

    /// <summary>What a game costs is up to the event.</summary>
    public void StartZimodokuLevel(Zimodoku? rules = null)
    {
        Zimodoku = rules ?? new();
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
