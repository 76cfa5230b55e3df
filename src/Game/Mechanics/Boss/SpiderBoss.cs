namespace Zimoweave;

/// <summary>
/// Spits a web onto the switch between filling and crossing: for three moves one can only cross. Its lives are its
/// webs; it also gives up when there is hardly anything left to cross.
/// </summary>
public sealed class SpiderBoss : BossBase
{
    private const int movesToClearWeb = 3, FewCrosses = 2;
    private const string Shooting = "spider_boss";
    /// <summary>So long the web pulls the switch over: the player sees it before the board opens again.</summary>
    private const float PullTime = .6f;

    private bool chillOut;

    /// <summary>Moves until the web on the switch has gone; 0 without one.</summary>
    public int webMoves { get; private set; }
    public int cobwebs { get => livesCount; private set => livesCount = value; }
    /// <summary>The web holds the switch.</summary>
    public bool blockedCross { get; private set; }
    public override bool IsFuming => base.IsFuming && !chillOut;
    /// <summary>The web has reached the switch, and is about to hold it.</summary>
    public readonly Signal Pulling = new();
    /// <summary>The web came, lost a move, or went.</summary>
    public readonly Signal WebChanged = new();

    public SpiderBoss(TileManager board, BossModel model) : base(board, model)
    {
        Listen(TileManager.moveEnded, CheckAndKillBossIfNoMoves);
    }

    private int GetUnsolvedXCount() =>
        Board.Cells.Count(cell => cell.IsInteractableType() && !cell.ShouldBeFilled && cell.State == TileState.Default);

    private void CheckAndKillBossIfNoMoves()
    {
        if (isDead || !Board.ObstaclesAnswer(TutorialType.SpiderBoss)) return;
        int crosses = GetUnsolvedXCount();
        if (crosses <= FewCrosses && Board.unsolvedSoaptiles == 0)
        {
            Free();
            Die();
            Changed();
        }
        else if (crosses == 0 && blockedCross) ClearWeb();          // one could do nothing at all
    }

    /// <summary>It counts after its schedule: the move that clears the web doesn't bring the next one nearer.</summary>
    protected override void OnPopped(bool resumed)
    {
        Note("pop Spider boss");
        Listen(TileManager.MoveEnded, _ => CountWebMoves());
        Listen(TileManager.BoosterUsed, _ => CountWebMoves());
        if (resumed && Snapshot.webMoves > 0 && !isDead) NextAbilityReadyToCast();        // the web is thrown again
    }

    protected override void NextAbilityReadyToCast()
    {
        if (chillOut || isDead || cobwebs < 1) return;
        if (GetUnsolvedXCount() <= FewCrosses) return;              // the rest of them lies under soap
        (chillOut, webMoves) = (true, movesToClearWeb);
        cobwebs--;
        Changed();
        Start(ThrowWeb());
    }

    private Steps ThrowWeb()
    {
        BlockBoard(Shooting);
        Attacking.Raise();
        Note("shoot web");
        yield return Wait.Seconds(SwingTime + FlightTime);
        Pulling.Raise();
        yield return Wait.Seconds(PullTime);
        UnblockBoard(Shooting);
        if (isDead)
        {
            WebChanged.Raise();
            yield break;
        }
        if (Game.inputMode == InputMode.Fill)
        {
            Game.ToggleInputMode();
            Game.inputModeTurned = App.Current.RealTime;
        }
        blockedCross = Game.isInputModeLocked = true;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Slime);
        WebChanged.Raise();
        Player.Tutorials.Showing?.AdvanceHeldStep();
    }

    private void CountWebMoves()
    {
        if (!blockedCross || isDead) return;
        webMoves--;
        WebChanged.Raise();
        Note("spider count move");
        if (webMoves > 0) Changed();
        else ClearWeb();
    }

    private void ClearWeb()
    {
        Free();
        CastAbility();
        chillOut = false;
        Note("remove web");
        if (cobwebs < 1)
        {
            Note("Kill spider");
            Die();
        }
        else Hurt.Raise();
        Changed();
    }

    private void Free()
    {
        if (!blockedCross) return;
        (blockedCross, webMoves, Game.isInputModeLocked) = (false, 0, false);
        WebChanged.Raise();
    }

    private static void Note(string what) => DebugLogger.Log(LoggingTopic.GamePlay, what);

    protected override void Store() => (Snapshot.webMoves, Snapshot.cobwebs) = (webMoves, cobwebs);

    /// <summary>A web that was on the switch is thrown again, also when it was the last one.</summary>
    public override void Restore(RegularSnapshot snapshot)
    {
        if (snapshot.cobwebs > 0 || snapshot.webMoves > 0) cobwebs = Math.Max(1, snapshot.cobwebs);
    }

    protected override void OnEnd()
    {
        Free();
        base.OnEnd();
    }
}
