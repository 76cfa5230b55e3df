namespace Zimoweave;

/// <summary>
/// A boss beside the board. It attacks after so many moves, solved cells or seconds, and is beaten by the player's
/// progress. What it does is a rule; <see cref="BossView"/> gives it a face.
/// </summary>
public abstract class BossBase : Owner
{
    private readonly AttackSchedule schedule;
    private readonly HashSet<string> blocks = [];

    protected TileManager Board { get; }
    public BossModel model { get; }
    public BossType BossType => model.bossType;
    public int Lives => model.lives;
    /// <summary>Lives left: lines to solve, or webs to throw.</summary>
    public int livesCount { get; protected set; }
    public bool isDead { get; private set; }
    /// <summary>It is about to attack.</summary>
    public virtual bool IsFuming => !isDead && schedule.IsDue;
    /// <summary>The board waits for what it throws.</summary>
    public bool HoldsBoard => blocks.Count > 0;

    /// <summary>It appears beside the board.</summary>
    public readonly Signal Popped = new();
    public readonly Signal Attacking = new();
    /// <summary>It found nothing to attack.</summary>
    public readonly Signal Missed = new();
    /// <summary>It lost a life.</summary>
    public readonly Signal Hurt = new();
    public readonly Signal Killed = new();
    /// <summary>Something flies to this cell and lands after <see cref="FlightTime"/>.</summary>
    public readonly Signal<Vector2Int> Thrown = new();

    public const float PopTime = .8f, SwingTime = .45f, FlightTime = .5f, DeathTime = 1f;

    protected RegularSnapshot Snapshot => Board.RegularSnapshot;
    protected static bool IsResumed => SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true };

    protected BossBase(TileManager board, BossModel model)
    {
        (Board, this.model, livesCount) = (board, model, model.lives);
        schedule = new AttackSchedule(this, board, () =>
        {
            if (!board.endCoroutineAlreadyCalled) NextAbilityReadyToCast();
        });
    }

    /// <summary>Begins its watch. The first boss of a level appears with the board, a later one at once.</summary>
    public void Begin(bool isFirst)
    {
        bool resumed = isFirst && IsResumed;
        if (!resumed) Store();                          // a board left before the first attack knows its lives, too
        if (isFirst) Listen(GameManager.OnEnterLevelAnimationFinished, () => Start(Appear(resumed)));
        else Start(Appear(false));
        schedule.Begin(resumed);
    }

    private Steps Appear(bool resumed)
    {
        Popped.Raise();
        yield return Wait.Seconds(PopTime);
        OnPopped(resumed);
    }

    protected virtual void OnPopped(bool resumed) { }

    /// <summary>A schedule asks for an attack; the boss may ignore it.</summary>
    protected abstract void NextAbilityReadyToCast();

    /// <summary>An attack is carried out: the schedules begin anew, and it is counted.</summary>
    protected void CastAbility()
    {
        schedule.Reset();
        CountAbility();
    }

    protected void CountAbility() => BossStats.AbilityUsed(Game.levelStats, BossType);

    /// <summary>The board stores how the boss stands.</summary>
    protected void Changed()
    {
        Store();
        TileManager.bossAbilityUsed.Raise(BossType);
        Board.TryCreateRegularSnapshot();
    }

    protected abstract void Store();

    /// <summary>Takes over what was stored of it.</summary>
    public abstract void Restore(RegularSnapshot snapshot);

    public virtual void LoseLife()
    {
        if (isDead) return;
        livesCount--;
        BossStats.LifeLost(Game.levelStats, BossType);
        if (livesCount <= 0) Die();
        else Hurt.Raise();
        Changed();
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

    /// <summary>When it has fallen, the next boss of the level comes.</summary>
    private Steps OnBossKilled()
    {
        Board.bossesKilled++;
        Snapshot.ForgetBoss();
        Board.TryCreateRegularSnapshot();
        yield return Wait.Seconds(DeathTime);
        Board.MakeNextBoss();
    }

    // ---- an attack that changes the board is booked until it is done: a resumed level repeats it
    protected void BookPendingAttack() => Book(true);
    protected void ResolvePendingAttack() => Book(false);

    private void Book(bool pending)
    {
        if (Snapshot.bossAttackPending == pending) return;
        Snapshot.bossAttackPending = pending;
        SaveSystem.GetData<SnapshotSave>().Save();
    }

    protected void BlockBoard(string name)
    {
        if (blocks.Add(name)) InputBlockerController.BlockInput(name, BlockerType.Board);
    }

    protected void UnblockBoard(string name)
    {
        if (blocks.Remove(name)) InputBlockerController.UnblockInput(name, BlockerType.Board);
    }

    /// <summary>Nothing stays blocked when the board is remade or left in the middle of an attack.</summary>
    protected override void OnEnd()
    {
        foreach (string name in blocks.ToArray()) UnblockBoard(name);
        base.OnEnd();
    }
}
