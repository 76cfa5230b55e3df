namespace Zimoweave;

/// <summary>The state of the game: the player, the level being played and the attempt at it.</summary>
public sealed partial class GameManager : Owner
{
    public static GameManager Instance => App.Get<GameManager>();

    /// <summary>The board of the current level, or null if there is none.</summary>
    public TileManager? tileManager;

    // ---- the attempt
    /// <summary>The id of the current attempt. Empty when the attempt has ended.</summary>
    public string gameID = "";
    public LevelStats levelStats = new();
    public InputMode inputMode;
    public int livesCount = ConfigVariables.DefaultLives;
    public int mission, chapter;

    // ---- the non-stop level
    public float endlessTimer;
    public int endlessScore, previousEndlessHighscore;
    public bool timerStarted;

    // ---- what the board, the booster bar and the popups share
    public Consumable boosterActive;
    public bool boosterInUse, overideBackButton, isIngameOptionsShowing;
    /// <summary>True while touches on the board are blocked by <see cref="PauseGame"/>.</summary>
    public bool isGamePaused { get; private set; }
    /// <summary>
    /// True if the player returns to the map because of too little energy. The map then tells how to get more.
    /// </summary>
    public bool ShowNoEnergyInScene { get; set; }

    public readonly AttentionIndicatorSpawner AttentionIndicatorSpawner = new();

    // ---- kinds of games
    public GameMode GetGameMode() => LevelModel?.gameMode ?? GameMode.Regular;
    /// <summary>The properties in which the current kind of game differs from the others.</summary>
    public LevelMode Mode => LevelMode.Of(GetGameMode());
    public bool IsNonogramBasedMode => GetGameMode() != GameMode.Zimodoku;
    public bool IsEndlessMode => LevelModel?.levelType == LevelType.Endless;
    public bool IsZimodokuMode => GetGameMode() == GameMode.Zimodoku;
    public bool IsZimoClashMode => GetGameMode() == GameMode.ZimoClash;
    public bool IsTimedMode => GetGameMode() == GameMode.Timed;
    public bool IsRegularMode => GetGameMode() is GameMode.Regular or GameMode.ChampionsLottery;
    public bool IsHardLevel => LevelModel?.IsHardLevel ?? false;
    public bool IsBombLevel => LevelModel?.IsBombLevel() ?? false;

    // ---- tutorials
    public TutorialType currentTutorial => playerInfo.Tutorials.GetCurrentTutorialType();
    /// <summary>True if a tutorial with its own board is played before the level.</summary>
    public bool IsTutorial => playerInfo.Tutorials.HasTutorial;
    /// <summary>True if a tutorial is running over the level's board, or is about to.</summary>
    public bool IsIngameTutorial => playerInfo.Tutorials.HasIngameTutorial;
    public bool IsPlayingTutorial => currentTutorial != TutorialType.None;

    /// <summary>Blocks touches on the board, or allows them again.</summary>
    public void PauseGame(bool pause)
    {
        InputBlockerController.BlockInput(pause, "default", BlockerType.Board);
        isGamePaused = pause;
    }

    /// <summary>True while something holds the switch between filling and crossing.</summary>
    public bool isInputModeLocked;
    /// <summary>
    /// When an obstacle that holds the fill/cross switch has turned it. Shortly after this, moves are refused, so that
    /// the player can see first what a touch does now.
    /// </summary>
    internal double inputModeForcedAt = double.MinValue;

    public void ToggleInputMode()
    {
        if (isInputModeLocked) return;
        inputMode = inputMode == InputMode.Fill ? InputMode.Cross : InputMode.Fill;
        OnInputModeChanged.Raise(inputMode);
    }
}
