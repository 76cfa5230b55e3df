namespace Zimoweave;

/// <summary>The state of the game: the player, the level being played and the attempt at it.</summary>
public sealed partial class GameManager : Owner
{
    public static GameManager Instance => App.One<GameManager>();

    /// <summary>The board of the game scene, while one stands.</summary>
    public TileManager? tileManager;

    // ---- the attempt
    /// <summary>The attempt that goes on; empty when it has ended.</summary>
    public string gameID = "";
    public LevelStats levelStats = new();
    public InputMode inputMode;
    public int livesCount = ConfigVariables.DefaultLives;
    public int mission, chapter;
    /// <summary>An end-of-level sequence runs.</summary>
    public bool gameEndInProgress;

    // ---- the non-stop level
    public float endlessTimer;
    public int endlessScore, previousEndlessHighscore;
    public bool timerStarted;

    // ---- what the board, the booster bar and the popups share
    public Consumable boosterActive;
    public bool boosterInUse, overideBackButton, isIngameOptionsShowing;
    /// <summary>The board takes no touches.</summary>
    public bool isGamePaused { get; private set; }
    /// <summary>The player comes to the map because the energy didn't suffice: it tells how to get more.</summary>
    public bool ShowNoEnergyInScene { get; set; }

    public readonly AttentionIndicatorSpawner AttentionIndicatorSpawner = new();

    // ---- kinds of games
    public GameMode GetGameMode() => LevelModel?.gameMode ?? GameMode.Regular;
    /// <summary>In what the kind of game that is played differs from the others.</summary>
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
    /// <summary>A tutorial takes the place of the level's start, with a board of its own.</summary>
    public bool IsTutorial => playerInfo.Tutorials.HasTutorial;
    /// <summary>One runs over the level's board, or is about to.</summary>
    public bool IsIngameTutorial => playerInfo.Tutorials.HasIngameTutorial;
    public bool IsPlayingTutorial => currentTutorial != TutorialType.None;

    /// <summary>Keeps touches off the board.</summary>
    public void PauseGame(bool pause)
    {
        InputBlockerController.BlockInput(pause, "default", BlockerType.Board);
        isGamePaused = pause;
    }

    /// <summary>Something holds the switch between filling and crossing.</summary>
    public bool isInputModeLocked;
    /// <summary>When that has turned it: the player has to see first what a touch does now.</summary>
    internal double inputModeTurned = double.MinValue;

    public void ToggleInputMode()
    {
        if (isInputModeLocked) return;
        inputMode = inputMode == InputMode.Fill ? InputMode.Cross : InputMode.Fill;
        OnInputModeChanged.Raise(inputMode);
    }
}
