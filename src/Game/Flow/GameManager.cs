namespace Zimoweave;

/// <summary>
/// The state of the game: the player, the level being played and the attempt at it. This file holds what nearly all
/// others need. The rest lies in the folders of its subjects, in files named <c>GameManager.*.cs</c>:
/// <code>
/// Flow                     Events      all signals about levels, the wallet and progress
/// Flow/Level               Levels      which level comes next, and the loading of its file
///                          LevelStart  the beginning of an attempt, and its price
///                          Lives       mistakes, and continuing a failed level
///                          Continue    the price of a continue, and the offers made then
///                          LevelEnd    a level is won, lost or left, and that is recorded
/// Flow/MapVisit            Map         what opens by itself on the map, until it is the player's turn
/// Board/Boosters           Boosters    the payment for boosters
/// Board/Snapshot           Snapshot    a saved board is continued, given up or dropped
/// Map/Chapters             Campaign    where the player stands in the campaign
/// Quests                   Quests      quests, achievements, the daily prize, and what midnight changes
/// Save/Player              Player      the player, and the time spent in the game
/// Tutorials                Tutorials   tutorials that are played again
/// Backend/Support          Support     gifts and changes from the support team
/// Events/Shared/Framework  Onboarding  whether the first live events are over
/// </code>
/// The other kinds of levels start in Lottery, Mechanics/Timed, Mechanics/NonStop, Events/Blocks (Zimodoku) and Pvp
/// (ZimoClash).
/// </summary>
public sealed partial class GameManager : Owner
{
    public static GameManager Instance => App.Get<GameManager>();
    private static EloSystemController Elo => EloSystemController.Instance;

    /// <summary>The board of the current level, or null if there is none.</summary>
    public TileManager? tileManager;

    // ---- the attempt
    /// <summary>The id of the current attempt. Empty when the attempt has ended.</summary>
    public string gameID = "";
    public LevelStats levelStats = new();
    public int livesCount = ConfigVariables.DefaultLives;
    /// <summary>The numbers of the mission and the chapter in which the attempt was begun.</summary>
    public int mission, chapter;

    // ---- the switch between filling and crossing
    public InputMode inputMode;
    /// <summary>True while a boss holds the switch, so that the player can't turn it.</summary>
    public bool isInputModeLocked;
    /// <summary>
    /// The real time at which a boss has turned the switch to crossing. For a moment after this, moves are refused, so
    /// that the player can see first what a touch does now.
    /// </summary>
    internal double inputModeForcedAt = double.MinValue;

    // ---- what the board, the booster bar and the popups share
    /// <summary>The selected booster, or None.</summary>
    public Consumable boosterActive;
    /// <summary>True while a booster is at work.</summary>
    public bool boosterInUse;
    /// <summary>True while a tutorial ignores the back key.</summary>
    public bool overideBackButton;
    /// <summary>True while the options menu of a level is open.</summary>
    public bool isIngameOptionsShowing;
    /// <summary>True if the last call of <see cref="PauseGame"/> asked to pause the game.</summary>
    private bool isPauseRequested;
    /// <summary>The number of things that hold the game paused (see <see cref="HoldPause"/>).</summary>
    private int pauseHolders;
    /// <summary>True while the game is paused. Touches on the board are blocked then.</summary>
    public bool isGamePaused => isPauseRequested || pauseHolders > 0;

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
    public TutorialType currentTutorial => Player.Tutorials.GetCurrentTutorialType();
    /// <summary>True if a tutorial with its own board is played before the level.</summary>
    public bool IsTutorial => Player.Tutorials.HasTutorial;
    /// <summary>True if a tutorial is running over the level's board, or is about to.</summary>
    public bool IsIngameTutorial => Player.Tutorials.HasIngameTutorial;
    public bool IsPlayingTutorial => currentTutorial != TutorialType.None;

    /// <summary>Changes between filling and crossing, unless something holds the switch.</summary>
    public void ToggleInputMode()
    {
        if (isInputModeLocked) return;
        inputMode = inputMode == InputMode.Fill ? InputMode.Cross : InputMode.Fill;
        OnInputModeChanged.Raise(inputMode);
    }

    /// <summary>Pauses the game, or lets it go on unless something still holds it.</summary>
    public void PauseGame(bool pause)
    {
        isPauseRequested = pause;
        BlockBoardWhilePaused();
    }

    /// <summary>
    /// Pauses the game until the lease ends. A popup that opens and closes meanwhile doesn't end this pause.
    /// </summary>
    public Lease HoldPause(Owner holder, string reason)
    {
        pauseHolders++;
        BlockBoardWhilePaused();
        return holder.Lease(reason, () =>
        {
            pauseHolders--;
            BlockBoardWhilePaused();
        });
    }

    private void BlockBoardWhilePaused() =>
        InputBlockerController.BlockInput(isGamePaused, "default", BlockerType.Board);
}
