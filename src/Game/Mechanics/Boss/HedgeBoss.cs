namespace Zimoweave;

/// <summary>A boss that throws hedges onto open cells. Each line that the player solves costs it a life.</summary>
public sealed class HedgeBoss : BossBase
{
    private const string Blocker = "hedge_boss_cast_ability";
    private Routine? throwRoutine;

    public HedgeBoss(TileManager board, BossModel model) : base(board, model)
    {
        Listen(TileManager.OnLineSolved, LineSolved);
        Listen(TutorialStep.OnTutorialStepDone, TutorialStepDone);
    }

    /// <summary>Throws at fixed cells after certain steps of the boss's tutorial.</summary>
    private void TutorialStepDone(TutorialStepType step, List<Vector2Int> solvedCells)
    {
        if (Game.currentTutorial != TutorialType.HedgeBoss || step != TutorialStepType.TileSolved || isDead) return;
        if (solvedCells.Contains(new(0, 0))) Start(Fire(new(2, 3)));
        else if (solvedCells.Contains(new(4, 4))) Start(Fire(new(2, 1)));
    }

    private void LineSolved(bool isRow)
    {
        if (Board.ObstaclesReact(TutorialType.HedgeBoss)) LoseLife();
    }

    protected override void OnAppeared(bool isResumed)
    {
        if (BeginsWithAttack(isResumed)) Throw();
    }

    protected override void NextAbilityReadyToCast()
    {
        if (Game.IsTutorial || isDead) return;
        CastAbility();
        SaveState();
        Throw();
    }

    /// <summary>
    /// Throws a hedge, unless another throw is under way. Two at once could hide all clues that the player needs.
    /// </summary>
    private void Throw()
    {
        if (!throwRoutine.IsRunning) throwRoutine = Start(LaunchAttackOrSkip());
    }

    /// <summary>Throws a hedge at a cell where the player can still go on. Skips the attack if there is none.</summary>
    private Steps LaunchAttackOrSkip()
    {
        BlockBoard(Blocker);
        BookPendingAttack();
        yield return Start(WaitForBoard());
        var openCells = Util.GetUnsolvedTiles().Select(cell => cell.TileIndex)
            .Where(cell => !Board.IsReservedByEvent(cell)).ToArray();
        App.Current.Random.Shuffle(openCells);
        var fairness = new FairnessCheck(Board);
        foreach (var target in openCells.Where(CanTarget).Take(FairnessCheck.MaxTries))
        {
            if (isDead) break;
            if (fairness.TryPlanCover(target, layers: 1))
            {
                yield return Start(Fire(target));
                yield break;
            }
            yield return null;
        }
        if (!isDead) Missed.Raise();
        ResolvePendingAttack();
        UnblockBoard(Blocker);
    }

    private static bool CanTarget(Vector2Int cell) =>
        Util.GetNearTiles(cell, includeCorners: false, includeSolved: false, includeNonDefaultTypes: false).Count > 0;

    /// <summary>Throws a hedge at a cell.</summary>
    private Steps Fire(Vector2Int target)
    {
        Attacking.Raise();
        yield return Wait.Seconds(SwingTime);
        Thrown.Raise(target);
        yield return Wait.Seconds(FlightTime);
        // While the hedge was flying, the last open neighbour may have been solved. Then the player could never open
        // the hedge, so it isn't placed.
        if (Board[target].State == TileState.Default && CanTarget(target))
            Board[target].InsertAsCurrentLayer(TileType.TileHedge);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Hedge_Tile);
        Board.SetHedgePairHolders();
        ResolvePendingAttack();
        Board.TryCreateRegularSnapshot();
        UnblockBoard(Blocker);
    }

    protected override void Store() => Snapshot.hedgeBossLives = livesCount;

    public override void Restore(RegularSnapshot snapshot)
    {
        if (snapshot.hedgeBossLives > 0) livesCount = snapshot.hedgeBossLives;
    }
}
