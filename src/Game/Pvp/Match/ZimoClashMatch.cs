namespace Zimoweave;

/// <summary>
/// A duel: two fill one picture, turn by turn. Cells, finished lines and seconds that are left are worth points, a
/// mistake takes what the move has brought and ends the turn. Who has more when the picture is done has won.
/// </summary>
public sealed partial class ZimoClashMatch : TurnBasedMatch
{
    public const int POINTS_PER_CORRECT_TILE = 10, POINTS_BOOSTER_BONUS_PER_TILE = 5, POINTS_PER_MISTAKE = -10,
        POINTS_PER_COMPLETED_ROW_COLUMN = 5, POINTS_PER_SECOUND_LEFT = 1;
    private const string Blocker = "zimo_clash_game", LineBlocker = "zimo_clash_connection";

    private sealed class Slot { public ZimoClashMatch? Match; }

    private readonly TileManager board;

    /// <summary>The one of the scene, if there is one.</summary>
    public static ZimoClashMatch? Instance => App.One<Slot>().Match is { Ended: false } match ? match : null;

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();
    private static ClashLevelStats Stats => SaveSystem.GetData<ClashLevelStats>();

    protected override int TimeForTurn => 15;
    protected override int MovesInTurn => 2;
    protected override int DisconnectTimeout => 40;
    protected override string MatchPath { get; }

    /// <summary>The player has come back to it.</summary>
    public bool IsRejoined { get; }
    public int MyScore { get; private set; }
    public int OpponentScore { get; private set; }
    public PlayerMatchData Opponent => MatchData.players[1 - MyIndex];

    // ---- what there is to see
    /// <summary>It is that one's turn, with so many moves.</summary>
    public readonly Signal<DuelSide, int> TurnBegan = new();
    public readonly Signal<DuelSide, int> MovesLeft = new();
    public readonly Signal<DuelSide, Earned> Paid = new();
    /// <summary>The other one was wrong.</summary>
    public readonly Signal Erred = new();
    public readonly Signal<DuelSide, bool> Reachable = new();
    /// <summary>Something to tell the player, as the key of a text; none when it is over.</summary>
    public readonly Signal<string?> Told = new();
    /// <summary>The other one's finger goes to a cell. Without a screen it is there at once.</summary>
    public Func<Vector2Int, Wait>? Reach;
    /// <summary>The other one's booster at work.</summary>
    public readonly Signal<Consumable, List<Vector2Int>> Boosted = new();

    public ZimoClashMatch(TileManager board, MatchModel match, string? matchId, bool isRejoined) : base(match)
    {
        (this.board, IsRejoined, IsTutorial, App.One<Slot>().Match) = (board, isRejoined, matchId == null, this);
        MatchPath = $"{ZimoClashEventController.MATCH_ROOT_PATH_DB}/{matchId}";
        Listen(TileManager.BoosterUsed, _ => BoosterEnded());
        Listen(GameManager.OnCoinSpent, coins => Stats.gold_spend += Math.Abs(coins));
        if (isRejoined) return;
        new ClashLevelStats
        {
            event_db_version = Controller.PlayerData.version, match_id = matchId, match_start_time = Util.DateNow,
            first_move = MyIndex == 0, level = Game.levelStats.levelNumber,
        }.Save();
    }

    /// <summary>Until the first turn begins the board is only looked at.</summary>
    public void Prepare()
    {
        InputBlockerController.BlockInput(Blocker, BlockerType.Board);
        EnableButtons(false);
        if (IsTutorial && GameCanvasManager.Current?.BoosterMenuUi is { } boosters)
            (boosters.Opacity, boosters.Touchable) = (0, false);                // the lesson stands in their place
    }

    /// <summary>The board has entered: a match that goes on lies there as it was left.</summary>
    public void Restore()
    {
        if (IsRejoined) Reload();
    }

    /// <summary>Who begins has been shown: the first turn may begin. It has one move.</summary>
    public void Begin()
    {
        if (isOver) return;
        Game.PauseGame(false);
        if (IsTutorial)
        {
            IsMatchInProgress = true;
            Own(new ZimoClashTutorialHelper(this, board));
            return;
        }
        if (IsFirstMove) moves[0] = 1;
        MatchReadyToPlay();
    }

    protected override bool IsOnBoard(Vector2Int cell) => board.IsTileValid(cell);

    // ---- the line
    protected override void PlayerConnectionChanged(int playerIndex, bool isOnline)
    {
        if (playerIndex != MyIndex) Reachable.Raise(DuelSide.Rival, isOnline);
    }

    protected override void OnConnectionChange(bool connected)
    {
        InputBlockerController.BlockInput(!connected, LineBlocker, BlockerType.Board);
        Reachable.Raise(DuelSide.Mine, connected);
        if (IsMyTurn) EnableButtons(connected);
    }

    private static void EnableButtons(bool enabled)
    {
        GameCanvasManager.Current?.EnableBoosterButtons(enabled);
        GameCanvasManager.Current?.EnableCrossButton(enabled);
    }
}

/// <summary>
/// Points, and where they come from: a cell, a booster, or else the clock. With them that side has so many in all.
/// </summary>
public readonly record struct Earned(
    int Points, int Total, Vector2Int? Cell = null, Consumable Booster = Consumable.None);
