namespace Zimoweave;

/// <summary>
/// The shovel digs out one cell, rockets hit three, the paint roller solves a line. What a booster costs and the cells
/// that it solves are stored together, and whatever cuts its show short, its cells are solved.
/// </summary>
public sealed partial class TileManager
{
    private const int Rockets = 3;

    /// <summary>Seconds until the first cell is solved, and from one to the next: the show keeps to them.</summary>
    public static (float First, float Each) BoosterPace(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => (.45f, 0),
        Consumable.BoosterRocket => (.6f, .1f),
        _ => (.2f, .078f),
    };

    /// <summary>A booster is in the player's hand or at work: strips lock no lines.</summary>
    public bool boosterActive => Game.boosterActive != Consumable.None || Game.boosterInUse;

    /// <summary>The player presses a cell with a booster in hand. The roller is for strips.</summary>
    public void UseBoosterOn(Vector2Int cell)
    {
        if (Game.boosterActive == Consumable.BoosterShovel) UseShovelBooster(cell);
        if (Game.boosterActive == Consumable.BoosterRocket) UseRocketBooster();
    }

    public void UseShovelBooster(Vector2Int cell, bool free = false)
    {
        if (CanBeDugOut(cell)) Use(Consumable.BoosterShovel, [cell], free);
    }

    private bool CanBeDugOut(Vector2Int cell) =>
        !IsTileCompleted(cell) && this[cell] is { isLockTile: false, CurrentTile.InteractWithShovel: true };

    public void UseRocketBooster() => Use(Consumable.BoosterRocket, GetTilesForRocketBooster(Rockets), free: false);

    public void UsePaintBooster(IEnumerable<Vector2Int> line, bool isRow, bool free = false)
    {
        DebugLogger.Log(LoggingTopic.GamePlay, "Use Painter Booster");
        Use(Consumable.BoosterPaint, [.. GetTilesForPaintBooster(line)], free, isRow);
    }

    /// <summary>The open cells of a line up to the first thing over which it can't roll.</summary>
    private IEnumerable<Vector2Int> GetTilesForPaintBooster(IEnumerable<Vector2Int> line) => line.TakeWhile(cell =>
    {
        bool isBlocker = this[cell].IsBlockerTileType();
        DebugLogger.Log(LoggingTopic.GamePlay, $"{cell.x}/{cell.y} is blocker{isBlocker}");
        return !isBlocker || this[cell].IsCurrentTileType(TileType.TileSoap);
    }).Where(cell => !this[cell].IsSolved());

    public List<Vector2Int> GetTilesForRocketBooster(int numberOfTiles) =>
    [
        .. Cells.Where(cell => cell is { State: TileState.Default, CurrentTile.InteractWithRocket: true })
            .OrderBy(_ => App.Current.Random.Next()).Take(numberOfTiles).Select(cell => cell.TileIndex),
    ];

    private void Use(Consumable booster, List<Vector2Int> targets, bool free, bool isRow = false)
    {
        if (Game.boosterInUse || targets.Count == 0 || !(free || Game.CanUseBooster(booster))) return;
        if (!free) Game.PayForBooster(booster);
        Game.levelStats.boostersUsed++;
        BoosterStarted.Raise(booster, targets);
        Start(BoosterFlow(booster, targets, isRow, customCallback: null));
    }

    // ---- a booster that is paid for; with an action of its own at the end, nobody else hears that it was used
    public void StartBoosterShovel(Vector2Int cell, Action customCallback) =>
        Start(BoosterFlow(Consumable.BoosterShovel, [cell], isRow: false, customCallback));
    public void StartRocketsBooster(List<Vector2Int> cells, Action customCallback) =>
        Start(BoosterFlow(Consumable.BoosterRocket, cells, isRow: false, customCallback));
    public void StartBoosterPaint(List<Vector2Int> cells, bool isRow, Action customCallback) =>
        Start(BoosterFlow(Consumable.BoosterPaint, cells, isRow, customCallback));

    private Steps BoosterFlow(Consumable booster, List<Vector2Int> targets, bool isRow, Action? customCallback)
    {
        var open = new Queue<Vector2Int>(targets);
        string failed = $"Booster flow {booster} failed, completing session anyway";
        using var hold = SaveSystem.Hold(this, "booster");
        using var session = new BoosterSession(booster);
        using var end = Lease("end of a booster", () =>
        {
            while (open.TryDequeue(out var cell)) Log.Guard(() => SolveTarget(booster, cell), failed);
            EndBooster(booster, customCallback);
        });
        AudioManager.Instance.PlaySound(booster switch
        {
            Consumable.BoosterShovel => AudioType.GAMEPLAY_Booster_Shovel,
            Consumable.BoosterRocket => AudioType.GAMEPLAY_Booster_Rockets,
            _ => AudioType.GAMEPLAY_Booster_Paint,
        });
        heldBack.Clear();
        if (booster == Consumable.BoosterPaint) (shouldAutoFillRow, shouldAutoFillColumn) = (!isRow, isRow);
        var (first, each) = BoosterPace(booster);
        yield return Wait.Seconds(first);
        while (open.TryDequeue(out var cell))
        {
            Log.Guard(() => SolveTarget(booster, cell), failed);
            yield return Wait.Seconds(each);
        }
    }

    private void SolveTarget(Consumable booster, Vector2Int cell)
    {
        bool isRocket = booster == Consumable.BoosterRocket;
        if (isRocket) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Booster_Rockets_Explosion);
        var tile = this[cell];
        if (tile.IsSolved()) return;
        if (tile.ShouldBeFilled) Game.levelStats.movesFillMade++; else Game.levelStats.movesCrossMade++;
        if (isRocket && !tile.IsCurrentTileType(TileType.TileSoap)) tile.SolveCurrentTile(true);
        else tile.ForceSolveAll();
    }

    private void EndBooster(Consumable booster, Action? customCallback)
    {
        (shouldAutoFillRow, shouldAutoFillColumn) = (true, true);
        foreach (var line in heldBack.Where(line => line.LineTiles.Count > 0).ToArray()) CrossOut(line);
        if (customCallback != null) customCallback();
        else BoosterUsed.Raise(booster);
        AnyBoosterUsed.Raise();
        resetLock.Raise();
        if (booster != Consumable.BoosterPaint || Game.Mode.RefillsBoard) return;
        Game.CheckForEndgame();             // the roller keeps the line that it solves from ending the level
        endlessMoveEnded.Raise();
    }

    /// <summary>While a booster is at work, nothing else takes a touch.</summary>
    private sealed class BoosterSession : IDisposable
    {
        private readonly string blockerKey;

        public BoosterSession(Consumable booster)
        {
            InputBlockerController.BlockInput(blockerKey = "booster_" + booster);
            Game.boosterInUse = true;
        }

        public void Dispose()
        {
            Game.boosterInUse = false;
            InputBlockerController.UnblockInput(blockerKey);
        }
    }
}
