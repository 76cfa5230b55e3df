namespace Engine;

/// <summary>
/// One thing that a node draws: the area it covers, in pixels, and a number that changes when it looks different (0 if
/// that isn't known).
/// </summary>
internal readonly record struct DrawnPiece(Rect Area, int Hash);

/// <summary>
/// Collects the areas of the window that must be painted again, as rectangles of pixels. Those in which the scene
/// itself has changed are also collected separately, for SceneCache.
/// </summary>
internal sealed class DirtyAreas
{
    private readonly List<SKRectI> areas = [], sceneAreas = [];
    private bool isAllDirty = true;

    /// <summary>
    /// True while the areas that are added lie above the scene: its cached image then stays as it is.
    /// </summary>
    public bool IsOverScene;
    /// <summary>
    /// True at rest, when only small things move: each is then painted by itself. If false, areas that lie close
    /// together are joined, because several threads share the work.
    /// </summary>
    public bool KeepsSmallAreas;
    /// <summary>
    /// Two areas are joined if that adds no more pixels than this, because each separate area costs time, too.
    /// </summary>
    private int MaxExtraPixels => KeepsSmallAreas ? 1000 : 2500;
    private int MaxAreas => KeepsSmallAreas ? 128 : 32;

    public void AddAll() => isAllDirty = true;

    /// <summary>Compares the pieces of a node that hasn't moved, and adds those that differ.</summary>
    /// <param name="hasChanged">True if the node asked for a redraw: pieces whose look isn't known are then added,
    /// too.</param>
    public void AddDifferences(List<DrawnPiece> oldPieces, List<DrawnPiece> newPieces, bool hasChanged)
    {
        for (int i = 0; i < Math.Max(oldPieces.Count, newPieces.Count); i++)
        {
            bool isSame = i < oldPieces.Count && i < newPieces.Count && oldPieces[i] == newPieces[i];
            if (isSame && (newPieces[i].Hash != 0 || !hasChanged)) continue;
            if (i < oldPieces.Count) Add(oldPieces[i].Area);
            if (i < newPieces.Count) Add(newPieces[i].Area);
        }
    }

    public void Add(in Rect area)
    {
        if (isAllDirty || area.IsEmpty) return;
        var pixels = new SKRectI(
            (int)MathF.Floor(Limit(area.Left)) - 1, (int)MathF.Floor(Limit(area.Top)) - 1,
            (int)MathF.Ceiling(Limit(area.Right)) + 1, (int)MathF.Ceiling(Limit(area.Bottom)) + 1);
        AddJoined(pixels, areas);
        if (!IsOverScene) AddJoined(pixels, sceneAreas);
    }

    /// <summary>Keeps a coordinate within the range of whole numbers.</summary>
    private static float Limit(float coordinate) => Math.Clamp(coordinate, -100_000, 100_000);

    /// <summary>Adds an area to a list, joined with those that are better painted together with it.</summary>
    private void AddJoined(SKRectI area, List<SKRectI> list)
    {
        int i = FindAreaToJoin(area, list);
        while (i >= 0)
        {
            area = SKRectI.Union(area, list[i]);
            list.RemoveAt(i);
            i = FindAreaToJoin(area, list);
        }
        list.Add(area);
    }

    /// <summary>
    /// Returns the index of an area that is better painted together with this one, or -1. If the list is full, there is
    /// always one: that with the fewest extra pixels.
    /// </summary>
    private int FindAreaToJoin(SKRectI area, List<SKRectI> list)
    {
        int cheapest = -1;
        float fewestExtraPixels = float.MaxValue;
        for (int i = 0; i < list.Count; i++)
        {
            float extraPixels = PixelsIn(SKRectI.Union(list[i], area)) - PixelsIn(list[i]) - PixelsIn(area);
            if (extraPixels <= MaxExtraPixels) return i;
            if (extraPixels < fewestExtraPixels)
            {
                cheapest = i;
                fewestExtraPixels = extraPixels;
            }
        }
        return list.Count >= MaxAreas ? cheapest : -1;
    }

    private static float PixelsIn(SKRectI area) => (float)area.Width * area.Height;

    /// <summary>
    /// Moves the areas inside the window to <paramref name="changed"/>, and those where the scene itself has changed to
    /// <paramref name="changedInScene"/>, and starts again with none. They don't overlap, because they are painted at
    /// the same time.
    /// </summary>
    public void MoveTo(List<SKRectI> changed, List<SKRectI> changedInScene, SKRectI window)
    {
        CopyWithoutOverlaps(isAllDirty ? [window] : areas, window, changed);
        CopyWithoutOverlaps(isAllDirty ? [window] : sceneAreas, window, changedInScene);
        areas.Clear();
        sceneAreas.Clear();
        isAllDirty = false;
    }

    private static void CopyWithoutOverlaps(List<SKRectI> list, SKRectI window, List<SKRectI> result)
    {
        result.Clear();
        foreach (var area in list) AddUncovered(SKRectI.Intersect(area, window), result, result.Count);
    }

    /// <summary>
    /// Adds those parts of an area that the first <paramref name="count"/> areas of the result don't cover.
    /// </summary>
    private static void AddUncovered(SKRectI area, List<SKRectI> result, int count)
    {
        if (area.Width <= 0 || area.Height <= 0) return;
        for (int i = 0; i < count; i++)
        {
            var other = result[i];
            if (!other.IntersectsWith(area)) continue;
            int top = Math.Max(area.Top, other.Top), bottom = Math.Min(area.Bottom, other.Bottom);
            AddUncovered(new(area.Left, area.Top, area.Right, top), result, count);        // above the other
            AddUncovered(new(area.Left, top, other.Left, bottom), result, count);          // left of it
            AddUncovered(new(other.Right, top, area.Right, bottom), result, count);        // right of it
            AddUncovered(new(area.Left, bottom, area.Right, area.Bottom), result, count);  // below it
            return;
        }
        result.Add(area);
    }
}
