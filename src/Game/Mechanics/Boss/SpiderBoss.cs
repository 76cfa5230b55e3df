namespace Zimoweave;

/// <summary>
/// A boss that spits a web onto the switch between filling and crossing: for three moves the player can only cross
/// cells. Each web costs the spider a life. It also gives up when there is hardly anything left to cross.
/// </summary>
public sealed class SpiderBoss : BossBase
{
    private const int movesToClearWeb = 3, MinOpenCrosses = 2;
    private const string WebBlocker = "spider_boss";
    /// <summary>
    /// How long the web pulls the switch over, in seconds. The board stays blocked meanwhile, so that the player sees
    /// it.
    /// </summary>
    private const float PullTime = .6f;

    /// <summary>True from the throw of a web until the web tears. Meanwhile the spider doesn't attack.</summary>
    private bool chillOut;

    /// <summary>The moves until the web on the switch tears; 0 if there is none.</summary>
    public int webMoves { get; private set; }
    /// <summary>The webs that the spider can still throw. They are also its lives.</summary>
    public int cobwebs { get => livesCount; private set => livesCount = value; }
    /// <summary>True while the web holds the switch, so that the player can only cross cells.</summary>
    public bool blockedCross { get; private set; }
    public override bool IsFuming => base.IsFuming && !chillOut;
    /// <summary>Raised when the web has reached the switch, and begins to pull it over.</summary>
    public readonly Signal SwitchPulled = new();
    /// <summary>Raised when the web takes hold, has fewer moves left, or tears.</summary>
    public readonly Signal WebChanged = new();

    public SpiderBoss(TileManager board, BossModel model) : base(board, model)
    {
        Listen(TileManager.moveEnded, CheckAndKillBossIfNoMoves);
    }

    /// <summary>Returns how many cells can still be crossed out.</summary>
    private int GetUnsolvedXCount() =>
        Board.Cells.Count(cell => cell.IsInteractableType() && !cell.ShouldBeFilled && cell.State == TileState.Default);

    private void CheckAndKillBossIfNoMoves()
    {
        if (isDead || !Board.ObstaclesReact(TutorialType.SpiderBoss)) return;
        int crosses = GetUnsolvedXCount();
        if (crosses <= MinOpenCrosses && Board.unsolvedSoaptiles == 0)
        {
            ReleaseSwitch();
            Die();
            SaveState();
        }
        else if (crosses == 0 && blockedCross) ClearWeb();  // the player couldn't do anything at all
    }

    /// <summary>
    /// Begins to count the moves of the web. The schedule has been listening for longer, so it counts each move first:
    /// the move that clears a web doesn't bring the next one nearer.
    /// </summary>
    protected override void OnAppeared(bool isResumed)
    {
        LogDebug("pop Spider boss");
        Listen(TileManager.MoveEnded, _ => CountWebMoves());
        Listen(TileManager.BoosterUsed, _ => CountWebMoves());
        if (BeginsWithAttack(isResumed)) NextAbilityReadyToCast();  // throws the stored web again
    }

    protected override bool BeginsWithAttack(bool isResumed) => isResumed && Snapshot.webMoves > 0;

    protected override void NextAbilityReadyToCast()
    {
        if (chillOut || isDead || cobwebs < 1) return;
        // There is still soap on the board, or the spider would have given up. More cells to cross may lie under it.
        if (GetUnsolvedXCount() <= MinOpenCrosses) return;
        chillOut = true;
        webMoves = movesToClearWeb;
        cobwebs--;
        SaveState();
        Start(ThrowWeb());
    }

    private Steps ThrowWeb()
    {
        BlockBoard(WebBlocker);
        Attacking.Raise();
        LogDebug("shoot web");
        yield return Wait.Seconds(SwingTime + FlightTime);
        SwitchPulled.Raise();
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Slime);
        yield return Wait.Seconds(PullTime);
        UnblockBoard(WebBlocker);
        if (isDead)
        {
            WebChanged.Raise();
            yield break;
        }
        if (Game.inputMode == InputMode.Fill)
        {
            Game.ToggleInputMode();
            Game.inputModeForcedAt = App.Current.RealTime;
        }
        Game.isInputModeLocked = true;
        blockedCross = true;
        WebChanged.Raise();
        Player.Tutorials.Showing?.AdvanceHeldStep();
    }

    private void CountWebMoves()
    {
        if (!blockedCross || isDead) return;
        webMoves--;
        WebChanged.Raise();
        LogDebug("spider count move");
        if (webMoves > 0) SaveState();
        else ClearWeb();
    }

    private void ClearWeb()
    {
        ReleaseSwitch();
        CastAbility();
        chillOut = false;
        LogDebug("remove web");
        if (cobwebs < 1)
        {
            LogDebug("Kill spider");
            Die();
        }
        else Hurt.Raise();
        SaveState();
    }

    private void ReleaseSwitch()
    {
        if (!blockedCross) return;
        blockedCross = false;
        webMoves = 0;
        Game.isInputModeLocked = false;
        WebChanged.Raise();
    }

    private static void LogDebug(string text) => DebugLogger.Log(LoggingTopic.GamePlay, text);

    protected override void Store()
    {
        Snapshot.webMoves = webMoves;
        Snapshot.cobwebs = cobwebs;
    }

    /// <summary>
    /// Takes over the stored number of webs. If a web was on the switch, at least one is left, because the spider
    /// throws it again.
    /// </summary>
    public override void Restore(RegularSnapshot snapshot)
    {
        if (snapshot.cobwebs > 0 || snapshot.webMoves > 0) cobwebs = Math.Max(1, snapshot.cobwebs);
    }

    protected override void OnEnd()
    {
        ReleaseSwitch();
        base.OnEnd();
    }
}
