namespace Zimoweave;

// Finds a place for words of praise near Zimo that doesn't cover him, a boss or the counters.
public sealed partial class SceneGame
{
    /// <summary>The part of Zimo's height that is only feelers. A word may cover them.</summary>
    private const float FeelersFraction = .23f;

    /// <summary>
    /// Returns the place for a word of this size: where it can be largest, and as near to Zimo as possible.
    /// </summary>
    private Rect PlaceForPraise(Vector2 wordSize)
    {
        var board = card.Bounds;
        var face = zimo.Bounds;
        face.Top += FeelersFraction * face.Height;
        IEnumerable<Rect> freeAreas = ActualSize.IsWide()
            ? [new(Edge, LevelBar.RowBottom, board.Left - Edge, ActualSize.Y)]
            : [new(Edge, LevelBar.RowBottom, ActualSize.X - Edge, board.Top)];
        foreach (var obstacle in bar.CounterAreas.Append(boss.ScreenArea).Append(face))
            freeAreas = freeAreas.SelectMany(area => FreeAreasAround(obstacle, area));
        var largestArea = freeAreas.MaxBy(ScaleIn);
        var halfSize = wordSize * ScaleIn(largestArea) / 2;
        var middle = Vector2.Clamp(zimo.Center, new Vector2(largestArea.Left, largestArea.Top) + halfSize,
            new Vector2(largestArea.Right, largestArea.Bottom) - halfSize);
        return new(middle.X - halfSize.X, middle.Y - halfSize.Y, middle.X + halfSize.X, middle.Y + halfSize.Y);

        float ScaleIn(Rect area) => MathF.Min(1, MathF.Min(area.Width / wordSize.X, area.Height / wordSize.Y));
    }

    /// <summary>Returns the parts of a room that a thing leaves free: above it, at both sides, and below.</summary>
    private static Rect[] FreeAreasAround(Rect obstacle, Rect area) => !obstacle.IntersectsWith(area) ? [area] :
    [
        area with { Bottom = obstacle.Top }, area with { Left = obstacle.Right },
        area with { Right = obstacle.Left }, area with { Top = obstacle.Bottom },
    ];
}
