namespace Zimoweave;

/// <summary>
/// The events of the board. A Vector2 is a position in cells from the bottom left corner, with x to the right and y up;
/// a Vector2Int is a cell, with x as its row and y as its column.
/// </summary>
public sealed partial class TileManager
{
    // ---- moves
    /// <summary>
    /// Raised when the player begins a move. For a line that is marked first, this happens twice: when the marking
    /// begins, and when the line is played.
    /// </summary>
    public static Signal MoveStarted => Events<TileManager>.Get<Signal>();
    /// <summary>
    /// Raised after a move, with the cells that it solved. Left out when the move belongs to an unfinished tutorial
    /// step.
    /// </summary>
    public static Signal<List<Vector2Int>> MoveEnded => Events<TileManager>.Get<Signal<List<Vector2Int>>>();
    /// <summary>
    /// Raised after every move, and whenever a cell shows another layer. Listen to this signal if something only has to
    /// look at the board again, and to <see cref="MoveEnded"/> if it needs the cells of the player's move.
    /// </summary>
    public static Signal moveEnded => Events<TileManager>.Get<Signal>();
    /// <summary>Raised when a non-stop board has to replace its solved lines.</summary>
    public static Signal endlessMoveEnded => Events<TileManager>.Get<Signal>();
    /// <summary>
    /// Raised when the last open cell of a row (true) or column (false) is filled or crossed, by the player or because
    /// the line was finished (<see cref="AutoFilled"/>).
    /// </summary>
    public static Signal<bool> OnLineSolved => Events<TileManager>.Get<Signal<bool>>();
    public static Signal OnBoardSolved => Events<TileManager>.Get<Signal>();
    /// <summary>Raised before the board is built again, for the next layer or the next step of a tutorial.</summary>
    public static Signal OnBoardRemake => Events<TileManager>.Get<Signal>();

    // ---- boosters
    /// <summary>Raised when the player selects a booster, or with None when the booster is deselected.</summary>
    public static Signal<Consumable> BoosterActivated => Events<TileManager>.Get<Signal<Consumable>>();
    /// <summary>Raised when a booster has been paid for, with its target cells.</summary>
    public static Signal<Consumable, List<Vector2Int>> BoosterStarted =>
        Events<TileManager>.Get<Signal<Consumable, List<Vector2Int>>>();
    /// <summary>Raised when a booster that the player used has solved its last cell.</summary>
    public static Signal<Consumable> BoosterUsed => Events<TileManager>.Get<Signal<Consumable>>();
    /// <summary>Raised when the use of a booster is free, because an effect makes it free for a while.</summary>
    public static Signal<Consumable> TimeLimitedBoosterUsed => Events<TileManager>.Get<Signal<Consumable>>();
    /// <summary>Raised when any booster is done, also one of the rival in a duel.</summary>
    public static Signal AnyBoosterUsed => Events<TileManager>.Get<Signal>();
    /// <summary>Raised when the player asks for a booster, even if none is left.</summary>
    public static Signal boosterClicked => Events<TileManager>.Get<Signal>();

    // ---- the line lock
    /// <summary>Raised when the player taps a clue strip to lock or unlock its line.</summary>
    public static Signal<PairHolder> pairHolderClick => Events<TileManager>.Get<Signal<PairHolder>>();
    /// <summary>Raised with the input mode when open cells have to show or hide their faint crosses again.</summary>
    public static Signal<InputMode> resetCrossMode => Events<TileManager>.Get<Signal<InputMode>>();
    /// <summary>Raised after a press or a booster, because the locked lines may be solved now.</summary>
    public static Signal resetLock => Events<TileManager>.Get<Signal>();

    // ---- obstacles, bosses and live events
    /// <summary>Raised when a boss attacks.</summary>
    public static Signal<BossType> bossAbilityUsed => Events<TileManager>.Get<Signal<BossType>>();
    /// <summary>Raised by test buttons to move the slime or the next bee without a move of the player.</summary>
    public static Signal SlimeMoveDebugSignal => Events<TileManager>.Get<Signal>();
    public static Signal BeeMoveDebugSignal => Events<TileManager>.Get<Signal>();
    /// <summary>Raised when the honey harvest lights up a line, in which the player can collect honey.</summary>
    public static Signal HoneySpawned => Events<TileManager>.Get<Signal>();
    /// <summary>Raised when the player has given up a level. The value is always false.</summary>
    public static Signal<bool> OnLevelQuitEvent => Events<TileManager>.Get<Signal<bool>>();
    /// <summary>Raised when a tutorial has ended and play continues on the same board.</summary>
    public static Signal OnIngameTutorialFinished => Events<TileManager>.Get<Signal>();
    /// <summary>Raised when the board has to be saved, because the player may not come back.</summary>
    public static Signal onSnapshotTaken => Events<TileManager>.Get<Signal>();

    // ---- visual effects, each with the middle of the cell
    /// <summary>Raised when a cell lights up, with the strength from 0 to 1.</summary>
    public static Signal<Vector2, float> FlashTile => Events<TileManager>.Get<Signal<Vector2, float>>();
    /// <summary>Raised for each cell of a worm that the player has found.</summary>
    public static Signal<Vector2> PopWormTile => Events<TileManager>.Get<Signal<Vector2>>();
    /// <summary>
    /// Raised when a cell is solved by a right move; <see cref="PopWrongTile"/> after a mistake. True if the cell has
    /// to be filled.
    /// </summary>
    public static Signal<Vector2, bool> PopDefaultTile => Events<TileManager>.Get<Signal<Vector2, bool>>();
    public static Signal<Vector2, bool> PopWrongTile => Events<TileManager>.Get<Signal<Vector2, bool>>();
}
