namespace Zimoweave;

/// <summary>
/// One layer of a cell. Only the top layer can be played. <see cref="Solve"/> sets the cell's state and, when the layer
/// is finished, calls <see cref="TileStack.CurrentTileSolved"/>, which brings up the next layer.
/// </summary>
public interface ITile
{
    /// <summary>True if a finished row or column may cross out this layer.</summary>
    bool CanBeAutoSolved { get; }
    /// <summary>True if the shovel can be used on this layer.</summary>
    bool InteractWithShovel { get; }
    /// <summary>True if rockets may aim at this layer.</summary>
    bool InteractWithRocket { get; }
    /// <summary>True if this layer is saved with the board, see <see cref="AddToSnapshot"/>.</summary>
    bool CanBeSnapshot { get; }

    void Init(TileStack tileStack);
    /// <summary>Handles the player's press. Returns false if the layer refuses it, which also ends the drag.</summary>
    bool Interact(InputMode inputMode, bool isCorrect);
    void Solve(bool isCorrect);
    bool IsCorrect(InputMode inputMode);

    /// <summary>Called before a non-stop board removes this cell with its finished line.</summary>
    void MarkForDeath();
    /// <summary>
    /// Called when a non-stop board closes the gap of a removed line. Notes that this cell moves one step further.
    /// </summary>
    void CalculateMovement(ShiftDirection direction);
    /// <summary>Adds this layer to the saved board, so that a level that was left can go on.</summary>
    void AddToSnapshot(BaseSnapshot snapshot);
}
