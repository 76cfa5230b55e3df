namespace Zimoweave;

/// <summary>
/// What happens on the board. Places are in cells: the bottom left corner is (0, 0), right and up are positive.
/// </summary>
public sealed partial class TileManager
{
    // ---- moves
    public static Signal MoveStarted => Events<TileManager>.Get<Signal>();
    /// <summary>The cells of the move. The list is emptied afterwards: copy what you keep.</summary>
    public static Signal<List<Vector2Int>> MoveEnded => Events<TileManager>.Get<Signal<List<Vector2Int>>>();
    /// <summary>After a move, and whenever another layer of a cell has come up.</summary>
    public static Signal moveEnded => Events<TileManager>.Get<Signal>();
    public static Signal endlessMoveEnded => Events<TileManager>.Get<Signal>();
    /// <summary>The last open cell of a row (true) or column was solved.</summary>
    public static Signal<bool> OnLineSolved => Events<TileManager>.Get<Signal<bool>>();
    public static Signal OnBoardSolved => Events<TileManager>.Get<Signal>();
    public static Signal OnBoardRemake => Events<TileManager>.Get<Signal>();

    // ---- boosters
    /// <summary>Armed, or disarmed with None.</summary>
    public static Signal<Consumable> BoosterActivated => Events<TileManager>.Get<Signal<Consumable>>();
    /// <summary>Paid for; these cells are its targets.</summary>
    public static Signal<Consumable, List<Vector2Int>> BoosterStarted =>
        Events<TileManager>.Get<Signal<Consumable, List<Vector2Int>>>();
    public static Signal<Consumable> BoosterUsed => Events<TileManager>.Get<Signal<Consumable>>();
    public static Signal<Consumable> TimeLimitedBoosterUsed => Events<TileManager>.Get<Signal<Consumable>>();
    public static Signal AnyBoosterUsed => Events<TileManager>.Get<Signal>();
    public static Signal boosterClicked => Events<TileManager>.Get<Signal>();

    // ---- the line lock
    public static Signal<PairHolder> pairHolderClick => Events<TileManager>.Get<Signal<PairHolder>>();
    public static Signal<InputMode> resetCrossMode => Events<TileManager>.Get<Signal<InputMode>>();
    public static Signal resetLock => Events<TileManager>.Get<Signal>();

    // ---- obstacles, bosses and live events
    public static Signal<BossType> bossAbilityUsed => Events<TileManager>.Get<Signal<BossType>>();
    public static Signal SlimeMoveDebugSignal => Events<TileManager>.Get<Signal>();
    public static Signal BeeMoveDebugSignal => Events<TileManager>.Get<Signal>();
    public static Signal HoneySpawned => Events<TileManager>.Get<Signal>();
    public static Signal<bool> OnLevelQuitEvent => Events<TileManager>.Get<Signal<bool>>();
    public static Signal OnIngameTutorialFinished => Events<TileManager>.Get<Signal>();
    public static Signal onSnapshotTaken => Events<TileManager>.Get<Signal>();

    // ---- for the eye
    public static Signal<Vector2, float> FlashTile => Events<TileManager>.Get<Signal<Vector2, float>>();
    public static Signal<Vector2> PopWormTile => Events<TileManager>.Get<Signal<Vector2>>();
    public static Signal<Vector2, bool> PopDefaultTile => Events<TileManager>.Get<Signal<Vector2, bool>>();
    public static Signal<Vector2, bool> PopWrongTile => Events<TileManager>.Get<Signal<Vector2, bool>>();

    private sealed class Readiness { public bool Ready; }
    /// <summary>From the end of the entry until the level is won: cells sound when they are solved.</summary>
    public static bool boardReadyToPlay
    {
        get => App.One<Readiness>().Ready;
        set => App.One<Readiness>().Ready = value;
    }
}
