namespace Zimoweave;

/// <summary>
/// The clock of a timed level, and the box with its rewards. The clock stops while the game is paused, a popup is open
/// or a booster is at work, and for good when the last cell is solved. <see cref="TimedLevelUi"/> shows it.
/// </summary>
public sealed class TimedLevelObject : Owner
{
    /// <summary>
    /// In seconds: the box drops, flies to its waiting place, and the start is counted down; at the end the box opens.
    /// </summary>
    public const float DropTime = .9f, FlightTime = .6f, CountdownTime = 2.1f, OpenTime = 2.6f;

    private readonly TileManager board;
    private Routine? countdown;
    /// <summary>True while a booster is at work.</summary>
    private bool countdownPaused;
    /// <summary>True when the player has seen the rewards at the start.</summary>
    private bool initPassed;

    /// <summary>The seconds left.</summary>
    public int time { get; private set; }
    /// <summary>The time at the start. The clock never has more, even when the player gets seconds back.</summary>
    public int initTime { get; }
    /// <summary>The seconds that a new life would bring now.</summary>
    public int SecondsForLife => Math.Min(ConfigVariables.AddRewindSecondsOnLivesLoss, initTime - time);
    public List<Reward> rewards { get; }

    public readonly Signal IntroStarted = new(), Ticked = new(), Won = new();

    public TimedLevelObject(TileManager board, int levelTime, List<Reward> rewards)
    {
        this.board = board;
        time = levelTime;
        initTime = levelTime;
        this.rewards = rewards;
        Listen(GameManager.OnEnterLevelAnimationFinished, StartCountdown);
        Listen(TileManager.BoosterStarted, (_, _) => countdownPaused = true);
        Listen(TileManager.BoosterUsed, _ => countdownPaused = false);
        Listen(GameManager.OnTimedLevelLifeRewind, OnRewind(ConfigVariables.AddRewindSecondsOnLivesLoss));
        Listen(GameManager.OnEndGame, OnGameEnd);
    }

    public bool CountdownSuspended() => Game.isGamePaused || countdownPaused || !board.IsInPlay;

    private void StartCountdown()
    {
        countdown?.End();
        countdown = Start(Countdown());
    }

    private Steps Countdown()
    {
        if (!initPassed) yield return Start(Intro());
        while (time > 0)
        {
            Ticked.Raise();
            yield return Wait.Seconds(1);
            yield return Wait.Until(() => !CountdownSuspended());
            time--;
        }
        Ticked.Raise();
        Game.PauseGame(true);
        var rewind = OnRewind(ConfigVariables.AddRewindsSecondsOnTimeLoss);
        PopupManager.Instance.ShowPopupNow(PopupType.TimeIsUp, new TimeIsUpParam(rewind));
    }

    /// <summary>Shows what the player can win, then counts three, two, one.</summary>
    private Steps Intro()
    {
        using var inputBlock = BlockInput("timeCountdown");
        using var fastForward = new FastForward(this);
        initPassed = true;
        IntroStarted.Raise();
        // The countdown begins while the box is still flying.
        yield return Wait.Seconds(DropTime + FlightTime / 2 + CountdownTime);
    }

    /// <summary>Returns an action that gives seconds back, and lets the clock go on.</summary>
    public Action OnRewind(int seconds) => () =>
    {
        time = Math.Min(time + seconds, initTime);
        StartCountdown();
    };

    /// <summary>Pays the rewards of a won level at once, before the box opens.</summary>
    private void OnGameEnd(LevelStats stats)
    {
        countdown?.End();
        if (!stats.passed) return;
        Player.Currencies.Increase(rewards, "reward_timed_level", "timed_level");
        Won.Raise();
        Start(OpenBox(new PlayNextLevelParam(board.loadedLevel, stats.levelNumber)));
    }

    private Steps OpenBox(PlayNextLevelParam passedLevel)
    {
        using var inputBlock = BlockInput("the box opens");
        using var fastForward = new FastForward(this);
        yield return Wait.Seconds(OpenTime);
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam(rewards));
        PopupManager.Instance.ShowPopupLater(PopupType.PlayNextLevel, passedLevel);
    }
}
