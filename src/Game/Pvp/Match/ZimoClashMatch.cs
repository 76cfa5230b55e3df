namespace Zimoweave;

/// <summary>
/// A duel: two players solve one picture in turns. Correct cells, finished lines and seconds left earn points. A
/// mistake costs points, cancels those of the move, and ends the turn. When the picture is done, the player with more
/// points wins.
/// </summary>
public sealed partial class ZimoClashMatch : TurnBasedMatch
{
    public const int POINTS_PER_CORRECT_TILE = 10, POINTS_BOOSTER_BONUS_PER_TILE = 5, POINTS_PER_MISTAKE = -10,
        POINTS_PER_COMPLETED_ROW_COLUMN = 5, POINTS_PER_SECOUND_LEFT = 1;
    public const int TurnSeconds = 15;
    private const string Blocker = "zimo_clash_game", ConnectionBlocker = "zimo_clash_connection";

    /// <summary>Holds the match of the current scene.</summary>
    private sealed class Slot
    {
        public ZimoClashMatch? Match;
    }

    private readonly TileManager board;

    /// <summary>The match of the current scene; null if there is none.</summary>
    public static ZimoClashMatch? Instance => App.Get<Slot>().Match is { Ended: false } match ? match : null;

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();
    private static ClashLevelStats Stats => SaveSystem.GetData<ClashLevelStats>();

    protected override int TimeForTurn => TurnSeconds;
    protected override int MovesInTurn => 2;
    protected override int DisconnectTimeout => 40;
    protected override string MatchPath { get; }

    /// <summary>True if the player has returned to an interrupted match.</summary>
    public bool IsRejoined { get; }
    public int MyScore { get; private set; }
    public int OpponentScore { get; private set; }
    public PlayerMatchData Opponent => MatchData.players[1 - MyIndex];

    // ---- signals for the screen
    /// <summary>Raised when a turn begins, with the player and the number of moves.</summary>
    public readonly Signal<DuelSide, int> TurnBegan = new();
    /// <summary>Raised when a player has made a move, with the number of moves left in the turn.</summary>
    public readonly Signal<DuelSide, int> MovesLeft = new();
    public readonly Signal<DuelSide, Earned> PointsEarned = new();
    /// <summary>Raised when the opponent has made a mistake.</summary>
    public readonly Signal OpponentErred = new();
    /// <summary>Raised when a player goes offline (false) or online (true).</summary>
    public readonly Signal<DuelSide, bool> ConnectionChanged = new();
    /// <summary>Raised with the text key of a message to the player; null hides the message.</summary>
    public readonly Signal<string?> MessageChanged = new();
    /// <summary>Moves the opponent's finger to a cell before the cell is solved. Null without a screen.</summary>
    public Func<Vector2Int, Wait>? MoveOpponentHand;
    /// <summary>Raised when the opponent uses a booster, with its cells.</summary>
    public readonly Signal<Consumable, List<Vector2Int>> BoosterUsed = new();

    public ZimoClashMatch(TileManager board, MatchModel match, string? matchId, bool isRejoined) : base(match)
    {
        this.board = board;
        IsRejoined = isRejoined;
        IsTutorial = matchId == null;
        App.Get<Slot>().Match = this;
        MatchPath = $"{ZimoClashEventController.MATCH_ROOT_PATH_DB}/{matchId}";
        Listen(TileManager.BoosterUsed, _ => OnBoosterEnded());
        Listen(GameManager.OnCoinSpent, coins => Stats.gold_spend += Math.Abs(coins));
        if (isRejoined) return;
        new ClashLevelStats
        {
            event_db_version = Controller.PlayerData.version, match_id = matchId, match_start_time = Util.DateNow,
            first_move = MyIndex == 0, level = Game.levelStats.levelNumber,
        }.Save();
    }

    /// <summary>Locks the board and the buttons until the first turn begins.</summary>
    public void Prepare()
    {
        InputBlockerController.BlockInput(Blocker, BlockerType.Board);
        EnableButtons(false);
        if (IsTutorial && GameCanvasManager.Current?.BoosterMenuUi is { } boosters)  // the tutorial needs their space
        {
            boosters.Opacity = 0;
            boosters.Touchable = false;
        }
    }

    /// <summary>Restores the cells and points of an interrupted match. Called when the board has appeared.</summary>
    public void Restore()
    {
        if (IsRejoined) ReloadMatch();
    }

    /// <summary>
    /// Starts the match after the screen has shown who begins. The very first turn has only one move.
    /// </summary>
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
        if (IsFirstMove) moves[0] = 1;  // counts one of the two moves as made
        MatchReadyToPlay();
    }

    protected override bool IsOnBoard(Vector2Int cell) => board.IsTileValid(cell);

    // ---- the connection
    protected override void PlayerConnectionChanged(int playerIndex, bool isOnline)
    {
        if (playerIndex != MyIndex) ConnectionChanged.Raise(DuelSide.Rival, isOnline);
    }

    protected override void OnConnectionChange(bool connected)
    {
        InputBlockerController.BlockInput(!connected, ConnectionBlocker, BlockerType.Board);
        ConnectionChanged.Raise(DuelSide.Mine, connected);
        if (IsMyTurn) EnableButtons(connected);
    }

    private static void EnableButtons(bool enabled)
    {
        GameCanvasManager.Current?.EnableBoosterButtons(enabled);
        GameCanvasManager.Current?.EnableCrossButton(enabled);
    }
}

/// <summary>
/// Points that a player has earned, and where they come from: a cell, a booster, or else the clock. Total is the
/// player's new score.
/// </summary>
public readonly record struct Earned(
    int Points, int Total, Vector2Int? Cell = null, Consumable Booster = Consumable.None);
