namespace Zimoweave;

/// <summary>An ice cream on a cell, and the number of moves until it has melted.</summary>
public record struct ZodedeDariduriTileData(Vector2Int tilePosition, int movesCount);

public sealed partial class RegularSnapshot
{
    public List<ZodedeDariduriTileData> zodedeDariduriTileData = [];
}

/// <summary>
/// The ice creams of a level. When the player takes one, another appears after the move. When one melts, it isn't
/// replaced.
/// </summary>
public sealed class ZodedeDariduriTileController : IceCreamsOnBoard
{
    private readonly ZodedeDariduriEventController rules;
    /// <summary>The ice creams on the board.</summary>
    private readonly List<ZodedeDariduriTileData> tilesList = [];
    /// <summary>The number of moves that a fresh ice cream lasts.</summary>
    private readonly int maxMoves;
    private int iceCreamsCollectedInLevel;
    /// <summary>The number of ice creams that were taken in this move. As many new ones appear after it.</summary>
    private int addIceCreamTile;
    /// <summary>True if the booster that is being used runs for a limited time.</summary>
    private bool fromTimeLimitedBooster;

    private ZodedeDariduri Config => rules.EventData!;

    public override int Points => iceCreamsCollectedInLevel;
    protected override bool AreOnSticks => true;
    public override IEnumerable<IceCreamOnCell> IceCreams => tilesList.Select(tile => new IceCreamOnCell(
        tile.tilePosition, Math.Clamp(1 - (tile.movesCount - 1f) / Math.Max(1, maxMoves - 1), 0, 1)));

    public ZodedeDariduriTileController(TileManager board, ZodedeDariduriEventController rules) : base(board)
    {
        this.rules = rules;
        maxMoves = Math.Max(1, rules.EventData!.GetNumberOfMovesPerGame(BoardSizeOf(board)));
        if (board.IsResumed)
        {
            var snapshot = board.RegularSnapshot;
            iceCreamsCollectedInLevel = snapshot.iceCreamsCollectedInLevel;
            tilesList.AddRange(snapshot.zodedeDariduriTileData.Where(tile => board.IsTileValid(tile.tilePosition)));
        }
        else
        {
            if (board.HasBegun) iceCreamsCollectedInLevel = Game.levelStats.iceCreamsCollectedInLevel;
            if (IsTutorial)
                tilesList.AddRange(TutorialCells.Select(cell => new ZodedeDariduriTileData(cell, maxMoves)));
            else AddNewIceCreamTiles(Config.GetNumberOfIceCreams(BoardSizeOf(board)));
        }
        Listen(TileStack.OnTileSolved, OnTileSolved);
        Listen(TileManager.MoveEnded, _ => OnPlayerMoveEnded(fromBooster: false));
        Listen(TileManager.TimeLimitedBoosterUsed, _ => fromTimeLimitedBooster = true);
        Listen(TileManager.AnyBoosterUsed, OnBoosterUsed);
    }

    /// <summary>The tutorial has a board of its own size, but uses the numbers for a usual board.</summary>
    private static int BoardSizeOf(TileManager board) => IsTutorial ? ZodedeDariduri.UsualGridSize : board.GridSize.x;

    private void AddNewIceCreamTiles(int count) => tilesList.AddRange(
        [.. GetFreeCells().Take(count).Select(cell => new ZodedeDariduriTileData(cell, maxMoves))]);

    private void OnTileSolved(Vector2Int cell)
    {
        int index = tilesList.FindIndex(tile => tile.tilePosition == cell);
        if (index < 0 || Board.IsRestoring || !Board[cell].IsSolved()) return;
        float melted = IceCreams.ElementAt(index).Melted;
        tilesList.RemoveAt(index);
        addIceCreamTile++;
        if (LeaderboardOfflinePolicy.LeaderboardActionsAllowed)
        {
            Taken.Raise(cell, 1, melted);
            if (!IsTutorial)
            {
                iceCreamsCollectedInLevel++;
                Game.levelStats.iceCreamsCollectedInLevel = iceCreamsCollectedInLevel;
            }
        }
        Changed.Raise();
    }

    private void OnBoosterUsed()
    {
        rules.PlayerData.boostersSpent++;
        rules.PlayerData.Save(saveOnline: false);
        OnPlayerMoveEnded(fromBooster: true);
        fromTimeLimitedBooster = false;
    }

    private void OnPlayerMoveEnded(bool fromBooster)
    {
        bool isMeltingPaused = Config.DynamicMoves && addIceCreamTile > 0 || fromBooster && !Config.BoosterInteraction;
        if (!isMeltingPaused)
        {
            for (int i = 0; i < tilesList.Count; i++)
                tilesList[i] = tilesList[i] with { movesCount = tilesList[i].movesCount - 1 };
            tilesList.RemoveAll(tile => tile.movesCount < 1);
        }
        IceCreamCollected(addIceCreamTile, fromBooster);
        AddNewIceCreamTiles(addIceCreamTile);
        addIceCreamTile = 0;
        Changed.Raise();
    }

    /// <summary>Counts the ice creams of a move for analytics, by what the player took them with.</summary>
    private void IceCreamCollected(int count, bool fromBooster)
    {
        if (count == 0 || IsTutorial) return;
        var data = rules.PlayerData;
        if (fromTimeLimitedBooster) data.tokens_collected_timed_boosters += count;
        else if (fromBooster) data.tokens_collected_boosters += count;
        else data.tokens_collected_regular_moves += count;
        data.tokens_collected_total += count;
        data.Save(saveOnline: false);
    }

    public override void AddToSnapshot(RegularSnapshot snapshot)
    {
        snapshot.iceCreamsCollectedInLevel = iceCreamsCollectedInLevel;
        snapshot.zodedeDariduriTileData = [.. tilesList];
    }
}
