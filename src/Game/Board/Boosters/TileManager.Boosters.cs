namespace Zimoweave;

/// <summary>
/// Uses boosters: the shovel solves one cell, rockets hit three, and the paint roller solves a line. The payment and
/// the solved cells are saved together. If the animation is cut short, the remaining cells are solved at once.
/// </summary>
public sealed partial class TileManager
{
    private const int RocketCount = 3;

    /// <summary>
    /// Returns the seconds until the first cell is solved, and those from each cell to the next. The animation uses the
    /// same times.
    /// </summary>
    public static (float FirstDelay, float Interval) BoosterTiming(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => (.45f, 0),
        Consumable.BoosterRocket => (.6f, .1f),
        _ => (.2f, .078f),
    };

    /// <summary>
    /// True while a booster is selected or at work. Clue strips then don't lock their lines. Which booster is selected
    /// is in <see cref="GameManager.boosterActive"/>.
    /// </summary>
    public bool boosterActive => Game.boosterActive != Consumable.None || Game.boosterInUse;

    /// <summary>Uses the selected booster on a cell. Ignores the paint roller, which is used on clue strips.</summary>
    public void UseBoosterOn(Vector2Int cell)
    {
        if (Game.boosterActive == Consumable.BoosterShovel) UseShovelBooster(cell);
        if (Game.boosterActive == Consumable.BoosterRocket) UseRocketBooster();
    }

    public void UseShovelBooster(Vector2Int cell, bool isFree = false)
    {
        if (CanUseShovelOn(cell)) UseBooster(Consumable.BoosterShovel, [cell], isFree);
    }

    private bool CanUseShovelOn(Vector2Int cell) =>
        !IsTileCompleted(cell) && this[cell] is { isLockTile: false, CurrentTile.InteractWithShovel: true };

    public void UseRocketBooster() =>
        UseBooster(Consumable.BoosterRocket, GetTilesForRocketBooster(RocketCount), isFree: false);

    public void UsePaintBooster(IEnumerable<Vector2Int> line, bool isRow, bool isFree = false)
    {
        DebugLogger.Log(LoggingTopic.GamePlay, "Use Painter Booster");
        UseBooster(Consumable.BoosterPaint, [.. GetTilesForPaintBooster(line)], isFree, isRow);
    }

    /// <summary>
    /// Returns the unsolved cells of a line up to the first obstacle. Soap doesn't stop the paint roller.
    /// </summary>
    private IEnumerable<Vector2Int> GetTilesForPaintBooster(IEnumerable<Vector2Int> line)
    {
        foreach (var cell in line)
        {
            bool isBlocker = this[cell].IsBlockerTileType();
            DebugLogger.Log(LoggingTopic.GamePlay, $"{cell.x}/{cell.y} is blocker{isBlocker}");
            if (isBlocker && !this[cell].IsCurrentTileType(TileType.TileSoap)) yield break;
            if (!this[cell].IsSolved()) yield return cell;
        }
    }

    /// <summary>Returns random open cells that rockets can hit; fewer, if there aren't enough.</summary>
    public List<Vector2Int> GetTilesForRocketBooster(int numberOfTiles)
    {
        var targets = Cells.Where(cell => cell is { State: TileState.Default, CurrentTile.InteractWithRocket: true });
        var shuffled = targets.OrderBy(_ => App.Current.Random.Next());
        return [.. shuffled.Take(numberOfTiles).Select(cell => cell.TileIndex)];
    }

    private void UseBooster(Consumable booster, List<Vector2Int> targets, bool isFree, bool isRow = false)
    {
        if (Game.boosterInUse || targets.Count == 0) return;
        if (!isFree && !Game.CanUseBooster(booster)) return;
        if (!isFree) Game.PayForBooster(booster);
        Game.levelStats.boostersUsed++;
        BoosterStarted.Raise(booster, targets);
        Start(RunBooster(booster, targets, isRow, customCallback: null));
    }

    // ---- boosters that are already paid for, such as the rival's in a duel; BoosterUsed isn't raised
    public void StartBoosterShovel(Vector2Int cell, Action customCallback) =>
        Start(RunBooster(Consumable.BoosterShovel, [cell], isRow: false, customCallback));
    public void StartRocketsBooster(List<Vector2Int> cells, Action customCallback) =>
        Start(RunBooster(Consumable.BoosterRocket, cells, isRow: false, customCallback));
    public void StartBoosterPaint(List<Vector2Int> cells, bool isRow, Action customCallback) =>
        Start(RunBooster(Consumable.BoosterPaint, cells, isRow, customCallback));

    private Steps RunBooster(Consumable booster, List<Vector2Int> targets, bool isRow, Action? customCallback)
    {
        var remainingTargets = new Queue<Vector2Int>(targets);
        string errorText = $"Booster flow {booster} failed, completing session anyway";
        using var delayedSaving = SaveSystem.DelaySaving(this, "booster");
        using var session = new BoosterSession(booster);
        using var end = Lease("end of a booster", () =>
        {
            while (remainingTargets.TryDequeue(out var cell)) Log.Guard(() => SolveTarget(booster, cell), errorText);
            EndBooster(booster, customCallback);
        });
        AudioManager.Instance.PlaySound(SoundOf(booster));
        postponedLines.Clear();
        if (booster == Consumable.BoosterPaint)
        {
            // The paint roller solves its line cell by cell, so the line isn't crossed out at once.
            shouldAutoFillRow = !isRow;
            shouldAutoFillColumn = isRow;
        }
        var (firstDelay, interval) = BoosterTiming(booster);
        yield return Wait.Seconds(firstDelay);
        while (remainingTargets.TryDequeue(out var cell))
        {
            Log.Guard(() => SolveTarget(booster, cell), errorText);
            yield return Wait.Seconds(interval);
        }
    }

    private static AudioType SoundOf(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => AudioType.GAMEPLAY_Booster_Shovel,
        Consumable.BoosterRocket => AudioType.GAMEPLAY_Booster_Rockets,
        _ => AudioType.GAMEPLAY_Booster_Paint,
    };

    private void SolveTarget(Consumable booster, Vector2Int cell)
    {
        bool isRocket = booster == Consumable.BoosterRocket;
        if (isRocket) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Booster_Rockets_Explosion);
        var tile = this[cell];
        if (tile.IsSolved()) return;
        if (tile.ShouldBeFilled) Game.levelStats.movesFillMade++;
        else Game.levelStats.movesCrossMade++;
        if (isRocket && !tile.IsCurrentTileType(TileType.TileSoap)) tile.SolveCurrentTile(true);
        else tile.ForceSolveAll();
    }

    private void EndBooster(Consumable booster, Action? customCallback)
    {
        shouldAutoFillRow = true;
        shouldAutoFillColumn = true;
        foreach (var line in postponedLines.Where(line => line.OpenTiles.Count > 0).ToArray()) CrossOut(line);
        if (customCallback != null) customCallback();
        else BoosterUsed.Raise(booster);
        AnyBoosterUsed.Raise();
        resetLock.Raise();
        if (booster != Consumable.BoosterPaint || Game.Mode.RefillsBoard) return;
        // Crossing out a row normally checks this, but the roller may have switched that off.
        Game.CheckForEndgame();
        endlessMoveEnded.Raise();
    }

    /// <summary>Blocks all input while a booster is at work.</summary>
    private sealed class BoosterSession : IDisposable
    {
        private readonly string blockerKey;

        public BoosterSession(Consumable booster)
        {
            blockerKey = "booster_" + booster;
            InputBlockerController.BlockInput(blockerKey);
            Game.boosterInUse = true;
        }

        public void Dispose()
        {
            Game.boosterInUse = false;
            InputBlockerController.UnblockInput(blockerKey);
        }
    }
}
