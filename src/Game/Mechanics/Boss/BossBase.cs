namespace Zimoweave;

/// <summary>
/// A boss beside the board. It attacks after a number of moves, solved cells or seconds, and loses lives as the player
/// makes progress. This class holds its rules; <see cref="BossView"/> shows it.
/// </summary>
public abstract class BossBase : BoardObject
{
    /// <summary>
    /// In seconds: how long the boss takes to appear, to swing for a throw, to hit its target, and to fall.
    /// </summary>
    public const float AppearTime = .8f, SwingTime = .45f, FlightTime = .5f, DeathTime = 1f;
    /// <summary>Longer than jelly flies, in seconds.</summary>
    private const float MaxBoardWait = 1.5f;
    private const string AppearanceBlocker = "boss_appears";

    private readonly AttackSchedule schedule;
    private readonly HashSet<string> blockNames = [];

    protected TileManager Board { get; }
    public BossModel model { get; }
    public BossType BossType => model.bossType;
    /// <summary>The lives with which the boss begins.</summary>
    public int Lives => model.lives;
    /// <summary>
    /// The lives left: lines that the player has to solve or, for the spider, webs that it can throw.
    /// </summary>
    public int livesCount { get; protected set; }
    public bool isDead { get; private set; }
    /// <summary>True if the boss may attack after the next move.</summary>
    public virtual bool IsFuming => !isDead && schedule.IsAttackNear;
    /// <summary>True while the board is blocked, because the boss is throwing something.</summary>
    public bool BlocksBoard => blockNames.Count > 0;
    /// <summary>
    /// True while the boss may not attack: during a pause, in which the player might not see it, and while the player
    /// draws a line, which it would cut off.
    /// </summary>
    internal bool MustWait => Game.isGamePaused || Board.IsLineBegun;

    /// <summary>Raised when the boss appears beside the board.</summary>
    public readonly Signal Appeared = new();
    public readonly Signal Attacking = new();
    /// <summary>Raised when the boss finds nothing to attack.</summary>
    public readonly Signal Missed = new();
    /// <summary>Raised when the boss has lost a life, and has others left.</summary>
    public readonly Signal Hurt = new();
    public readonly Signal Killed = new();
    /// <summary>Raised when the boss throws something at this cell. It lands after <see cref="FlightTime"/>.</summary>
    public readonly Signal<Vector2Int> Thrown = new();

    protected RegularSnapshot Snapshot => Board.RegularSnapshot;
    private static bool IsResumed => SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true };

    protected BossBase(TileManager board, BossModel model)
    {
        Board = board;
        this.model = model;
        livesCount = model.lives;
        schedule = new AttackSchedule(this, board, () =>
        {
            // After the last life is lost, a popup would hide the attack. It comes when the level goes on.
            if (board.IsInPlay && Game.livesCount > 0) NextAbilityReadyToCast();
        });
    }

    /// <summary>
    /// Starts the boss. The first boss of a level appears together with the board, a later one at once.
    /// </summary>
    public void Begin(bool isFirst)
    {
        bool isResumed = isFirst && IsResumed;
        // The lives must also be stored if the player leaves the level before the first attack.
        if (!isResumed) Store();
        if (isFirst) Listen(GameManager.OnEnterLevelAnimationFinished, () => Start(Appear(isResumed)));
        else Start(Appear(false));
        schedule.Begin(isResumed);
    }

    private Steps Appear(bool isResumed)
    {
        // The throw blocks the board. It would cut off a line that the player begins to draw meanwhile.
        if (BeginsWithAttack(isResumed) && !Board.IsLineBegun) BlockBoard(AppearanceBlocker);
        // A board that the player continues is ready before the screen is uncovered.
        yield return Wait.Until(() => !ZimoSceneManager.Instance.SceneChangeInProgress);
        Appeared.Raise();
        yield return Wait.Seconds(AppearTime);
        yield return Wait.Until(() => !MustWait || !Board.IsInPlay);
        if (!isDead && Board.IsInPlay) OnAppeared(isResumed);
        UnblockBoard(AppearanceBlocker);
    }

    /// <summary>True if the boss attacks as soon as it has appeared.</summary>
    protected virtual bool BeginsWithAttack(bool isResumed) => isResumed && Snapshot.bossAttackPending;

    protected virtual void OnAppeared(bool isResumed) { }

    /// <summary>Called when the schedule asks for an attack. The boss may ignore it.</summary>
    protected abstract void NextAbilityReadyToCast();

    /// <summary>Counts an attack, and starts the schedule from the beginning.</summary>
    protected void CastAbility()
    {
        schedule.Reset();
        CountAbility();
    }

    protected void CountAbility() => BossStats.AbilityUsed(Game.levelStats, BossType);

    /// <summary>Stores the state of the boss together with the board.</summary>
    protected void SaveState()
    {
        Store();
        TileManager.bossAbilityUsed.Raise(BossType);
        Board.TryCreateRegularSnapshot();
    }

    protected abstract void Store();

    /// <summary>Takes over the stored state of the boss.</summary>
    public abstract void Restore(RegularSnapshot snapshot);

    public virtual void LoseLife()
    {
        if (isDead) return;
        livesCount--;
        BossStats.LifeLost(Game.levelStats, BossType);
        if (livesCount <= 0) Die();
        else Hurt.Raise();
        SaveState();
    }

    protected void Die()
    {
        if (isDead) return;
        isDead = true;
        schedule.End();
        ResolvePendingAttack();
        Killed.Raise();
        Start(OnBossKilled());
    }

    /// <summary>Waits until the boss has fallen, then lets the next boss of the level appear.</summary>
    private Steps OnBossKilled()
    {
        Board.bossesKilled++;
        Snapshot.ForgetBoss();
        Board.TryCreateRegularSnapshot();
        yield return Wait.Seconds(DeathTime);
        Board.MakeNextBoss();
    }

    /// <summary>
    /// Waits until hedges that disappear are gone, and jelly in the air has landed. Both may finish lines, whose other
    /// cells are then crossed out. A throw that seemed fair before that could leave the player without any clue.
    /// </summary>
    protected Steps WaitForBoard()
    {
        double deadline = App.Current.Time + MaxBoardWait;
        while (IsBoardChanging() && App.Current.Time < deadline) yield return null;

        bool IsBoardChanging() =>
            Board.jellyTargets.Count > 0 || Board.Cells.Any(cell => cell.State == TileState.Solving);
    }

    // ---- pending attacks
    // An attack that changes the board is pending until it is done, so that a resumed level can repeat it.
    protected void BookPendingAttack() => SetAttackPending(true);
    protected void ResolvePendingAttack() => SetAttackPending(false);

    private void SetAttackPending(bool isPending)
    {
        if (Snapshot.bossAttackPending == isPending) return;
        Snapshot.bossAttackPending = isPending;
        SaveSystem.GetData<SnapshotSave>().Save();
    }

    protected void BlockBoard(string name)
    {
        if (blockNames.Add(name)) InputBlockerController.BlockInput(name, BlockerType.Board);
    }

    protected void UnblockBoard(string name)
    {
        if (blockNames.Remove(name)) InputBlockerController.UnblockInput(name, BlockerType.Board);
    }

    /// <summary>Unblocks the board if it is rebuilt or left in the middle of an attack.</summary>
    protected override void OnEnd()
    {
        foreach (string name in blockNames.ToArray()) UnblockBoard(name);
        base.OnEnd();
    }
}
