namespace Zimoweave;

/// <summary>
/// Spits a web onto the switch between filling and crossing: for three moves one can only cross. Its lives are its webs; it
/// also gives up when there is hardly anything left to cross.
/// </summary>
public sealed class SpiderBoss : BossBase
{
    private const int movesToClearWeb = 3, FewCrosses = 2;
    private const string Shooting = "spider_boss";

    private bool chillOut;

    /// <summary>Moves until the web on the switch has gone; 0 without one.</summary>
    public int webMoves { get; private set; }
    public int cobwebs { get => livesCount; private set => livesCount = value; }
    /// <summary>The web holds the switch.</summary>
    public bool blockedCross { get; private set; }
    /// <summary>The web came, lost a move, or went.</summary>
    public readonly Signal WebChanged = new();

    public SpiderBoss(TileManager board, BossModel model) : base(board, model)
    {
        Listen(TileManager.moveEnded, CheckAndKillBossIfNoMoves);
        Listen(TileManager.MoveEnded, _ => CountWebMoves());
        Listen(TileManager.BoosterUsed, _ => CountWebMoves());
    }

    private bool ShouldDestroyBoss() => Board.unsolvedSoaptiles == 0 && Board.Cells.Count(cell =>
        cell.IsInteractableType() && !cell.ShouldBeFilled && cell.State == TileState.Default) <= FewCrosses;

    private void CheckAndKillBossIfNoMoves()
    {
        if (isDead || !Board.ObstaclesAnswer(TutorialType.SpiderBoss) || !ShouldDestroyBoss()) return;
        Free();
        Die();
        Changed();
    }

    protected override void OnPopped(bool resumed)
    {
        if (resumed && Snapshot.webMoves > 0 && !isDead) NextAbilityReadyToCast();        // the web is thrown again
    }

    protected override void NextAbilityReadyToCast()
    {
        if (chillOut || isDead || cobwebs < 1) return;
        if (ShouldDestroyBoss())
        {
            CheckAndKillBossIfNoMoves();
            return;
        }
        (chillOut, webMoves) = (true, movesToClearWeb);
        cobwebs--;
        Changed();
        Start(ThrowWeb());
    }

    private Steps ThrowWeb()
    {
        BlockBoard(Shooting);
        Attacking.Raise();
        yield return Wait.Seconds(SwingTime + FlightTime);
        UnblockBoard(Shooting);
        if (isDead) yield break;
        if (Game.inputMode == InputMode.Fill) Game.ToggleInputMode();
        blockedCross = Game.isInputModeLocked = true;
        WebChanged.Raise();
        Game.playerInfo.Tutorials.Showing?.AdvanceHeldStep();
    }

    private void CountWebMoves()
    {
        if (!blockedCross || isDead) return;
        webMoves--;
        if (webMoves <= 0)
        {
            Free();
            CastAbility();
            chillOut = false;
            if (cobwebs < 1) Die();
            else Hurt.Raise();
        }
        WebChanged.Raise();
        Changed();
    }

    private void Free()
    {
        if (!blockedCross) return;
        (blockedCross, webMoves, Game.isInputModeLocked) = (false, 0, false);
        WebChanged.Raise();
    }

    protected override void Store() => (Snapshot.webMoves, Snapshot.cobwebs) = (webMoves, cobwebs);

    public override void Restore(RegularSnapshot snapshot) => cobwebs = Math.Max(snapshot.cobwebs, snapshot.webMoves > 0 ? 1 : 0);

    protected override void OnEnd()
    {
        Free();
        base.OnEnd();
    }
}
