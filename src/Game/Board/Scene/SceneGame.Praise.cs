namespace Zimoweave;

// Finds a place for words of praise near Zimo that doesn't cover him, a boss or the counters.
public sealed partial class SceneGame
{
    /// <summary>The part of Zimo's height that is only feelers. A word may cover them.</summary>
    private const float FeelersShare = .23f;

    /// <summary>
    /// Returns the place for a word of this size: where it can be largest, and as near to Zimo as possible.
    /// </summary>
    private Rect PlaceForPraise(Vector2 word)
    {
        var board = card.Bounds;
        var face = zimo.Bounds;
        face.Top += FeelersShare * face.Height;
        IEnumerable<Rect> rooms = ActualSize.IsWide()
            ? [new(Edge, LevelBar.Below, board.Left - Edge, ActualSize.Y)]
            : [new(Edge, LevelBar.Below, ActualSize.X - Edge, board.Top)];
        foreach (var thing in bar.CounterAreas.Append(boss.ScreenArea).Append(face))
            rooms = rooms.SelectMany(room => FreeAreasAround(thing, room));
        var free = rooms.MaxBy(SizeIn);
        var half = word * SizeIn(free) / 2;
        var middle = Vector2.Clamp(zimo.Center, new Vector2(free.Left, free.Top) + half,
            new Vector2(free.Right, free.Bottom) - half);
        return new(middle.X - half.X, middle.Y - half.Y, middle.X + half.X, middle.Y + half.Y);

        float SizeIn(Rect room) => MathF.Min(1, MathF.Min(room.Width / word.X, room.Height / word.Y));
    }

    /// <summary>Returns the parts of a room that a thing leaves free: above it, at both sides, and below.</summary>
    private static Rect[] FreeAreasAround(Rect thing, Rect room) => !thing.IntersectsWith(room) ? [room] :
    [
        room with { Bottom = thing.Top }, room with { Left = thing.Right },
        room with { Right = thing.Left }, room with { Top = thing.Bottom },
    ];
}
