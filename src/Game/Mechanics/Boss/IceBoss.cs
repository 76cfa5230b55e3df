namespace Zimoweave;

/// <summary>
/// A boss that freezes cells: several when it appears, then a few with each attack. It never lays more ice than the
/// open neighbours can thaw. Each line that the player solves costs it a life.
/// </summary>
public sealed partial class IceBoss : BossBase
{
    private const string FirstThrowBlocker = "ice_boss_initial_frost", AttackBlocker = "ice_boss_cast_ability";
    private const int MaxFirstLayers = 2;
    private readonly FrostTargets targets;
    /// <summary>
    /// True during an attack, and from the start until the first throw is done. Two attacks at once could hide all
    /// clues that the player needs.
    /// </summary>
    private bool isAttacking = true;
    private double hurtUntil;

    public IceBoss(TileManager board, BossModel model) : base(board, model)
    {
        targets = new FrostTargets(board);
        Listen(TileManager.OnLineSolved, _ => { if (Board.ObstaclesReact(TutorialType.IceBoss)) LoseLife(); });
    }

    private bool HasThrownBefore(bool isResumed) => isResumed && Snapshot.iceBossInitialThrowDone;

    protected override bool BeginsWithAttack(bool isResumed) =>
        !Game.IsTutorial && (!HasThrownBefore(isResumed) || Snapshot.bossAttackPending);

    protected override void OnAppeared(bool isResumed)
    {
        if (Game.IsTutorial) return;
        if (!BeginsWithAttack(isResumed))
        {
            isAttacking = false;
            return;
        }
        BookPendingAttack();
        Start(HasThrownBefore(isResumed) ? Attack() : ThrowInitialFrost());
    }

    protected override void NextAbilityReadyToCast()
    {
        if (Game.IsTutorial || isAttacking || isDead) return;
        isAttacking = true;
        BookPendingAttack();
        CastAbility();
        SaveState();
        Start(Attack());
    }

    /// <summary>Throws one thin layer of frost at a cell, when the boss's tutorial asks for it.</summary>
    public void TriggerTutorialAttack(Vector2Int cell, Action onComplete)
    {
        if (Board.IsTileValid(cell)) Start(TutorialAttack(cell, onComplete));
        else
        {
            Log.Error($"IceBoss: tutorial attack tile index {cell} is out of bounds "
                + $"({Board.GridSize.x}x{Board.GridSize.y}).");
            onComplete();
        }
    }

    private Steps TutorialAttack(Vector2Int cell, Action onComplete)
    {
        BlockBoard(AttackBlocker);
        Attacking.Raise();
        yield return Wait.Seconds(SwingTime);
        Thrown.Raise(cell);
        yield return Wait.Seconds(FlightTime);
        targets.PlaceFrost(cell, maxLayers: 1);
        UnblockBoard(AttackBlocker);
        onComplete();
    }

    private Steps ThrowInitialFrost()
    {
        BlockBoard(FirstThrowBlocker);
        CountAbility();
        Attacking.Raise();
        yield return Wait.Seconds(SwingTime);
        List<Vector2Int> chosen = [];
        var fairness = new FairnessCheck(Board);
        foreach (var cell in targets.ListBestFirst().Take(FairnessCheck.MaxTries))
        {
            if (chosen.Count == model.initialFrostCount) break;
            bool hasNeighbour = chosen.Exists(other => Math.Abs(other.x - cell.x) + Math.Abs(other.y - cell.y) == 1);
            if (!hasNeighbour && targets.CanTarget(cell) && fairness.TryPlanCover(cell, MaxFirstLayers))
                chosen.Add(cell);
            yield return null;
        }
        foreach (var cell in chosen) Thrown.Raise(cell);
        yield return Wait.Seconds(FlightTime);
        foreach (var cell in chosen) targets.PlaceFrost(cell, App.Current.Random.Next(1, MaxFirstLayers + 1));
        Snapshot.iceBossInitialThrowDone = true;
        Finish(FirstThrowBlocker);
    }

    public override void LoseLife()
    {
        base.LoseLife();
        hurtUntil = App.Current.Time + SwingTime;
    }

    private Steps Attack()
    {
        BlockBoard(AttackBlocker);
        yield return null;  // the same move may also cost the boss a life
        yield return Start(WaitForBoard());
        yield return Wait.Until(() => App.Current.Time >= hurtUntil);
        if (isDead)
        {
            Finish(AttackBlocker);
            yield break;
        }
        var possibleTargets = targets.ListBestFirst();
        if (possibleTargets.Count == 0)
        {
            Missed.Raise();
            Finish(AttackBlocker);
            yield break;
        }
        Attacking.Raise();
        yield return Wait.Seconds(SwingTime);
        bool prefersFrozenCells = App.Current.Random.Next(100) < model.upgradeChance;
        int frozenCount = 0;
        var fairness = new FairnessCheck(Board);
        // The preferred cells come first, because false is sorted before true.
        var orderedTargets = possibleTargets.OrderBy(cell =>
            Board[cell].IsCurrentTileType(TileType.TileFrost) != prefersFrozenCells);
        foreach (var cell in orderedTargets.Take(FairnessCheck.MaxTries))
        {
            if (frozenCount == model.tilesToFreeze || isDead) break;
            yield return null;
            // Both are checked now, because earlier throws have changed the board.
            if (!targets.CanTarget(cell) || !fairness.TryPlanCover(cell, targets.GetHighestSafeLayer(cell))) continue;
            Thrown.Raise(cell);
            yield return Wait.Seconds(FlightTime);
            targets.PlaceFrost(cell, TileFrost.MaxLayers);
            frozenCount++;
        }
        Finish(AttackBlocker);
    }

    private void Finish(string blockerName)
    {
        ResolvePendingAttack();
        isAttacking = false;
        Board.TryCreateRegularSnapshot();
        UnblockBoard(blockerName);
    }

    protected override void Store() => Snapshot.iceBossLives = livesCount;

    public override void Restore(RegularSnapshot snapshot)
    {
        if (snapshot.iceBossLives > 0) livesCount = snapshot.iceBossLives;
    }
}
