namespace Zimoweave;

/// <summary>
/// A cell of the non-stop board. It disappears with its solved line, or slides into the gap that another line leaves.
/// </summary>
public sealed class TileNonstop : PlayedTile
{
    /// <summary>True if the cell disappears with its line.</summary>
    public bool markedForDeath { get; private set; }
    /// <summary>The place that the cell has when the running move is over.</summary>
    public Vector2Int myCurrentPosition { get; private set; }
    /// <summary>True if the cell slides to another place.</summary>
    public bool move { get; private set; }

    public override void Init(TileStack tileStack)
    {
        base.Init(tileStack);
        myCurrentPosition = tileStack.TileIndex;
        markedForDeath = false;
        move = false;
    }

    protected override void PlaySolvedSound()
    {
        if (!tileStack.IsAutoSolved)
            AudioManager.Instance.PlaySoundWithIndex(AudioType.NonStopZimo_TileFilledCorrect, DragNoteIndex);
    }

    public override void MarkForDeath() => markedForDeath = true;

    /// <summary>Moves the cell's new place one step further. Several steps in one move add up.</summary>
    public override void CalculateMovement(ShiftDirection direction)
    {
        if (markedForDeath) return;
        move = true;
        var next = myCurrentPosition + direction switch
        {
            ShiftDirection.Left => new Vector2Int(0, -1),
            ShiftDirection.Right => new(0, 1),
            ShiftDirection.Up => new(1, 0),
            ShiftDirection.Down => new(-1, 0),
            _ => default,
        };
        if (Board.IsTileValid(next)) myCurrentPosition = next;
    }
}
