namespace Engine;

/// <summary>
/// One thing that a node draws: the area it covers, in pixels, and a number that changes when it looks different (0 if
/// that isn't known).
/// </summary>
internal readonly record struct Piece(Rect Place, int Look);

/// <summary>Collects the areas of the screen that must be painted again, as rectangles of pixels.</summary>
internal sealed class DirtyAreas
{
    private readonly List<SKRectI> areas = [], sceneAreas = [];
    private bool isAllDirty = true;

    /// <summary>
    /// True at rest, when only small things move: each is then painted by itself. Otherwise areas that lie close
    /// together are joined, because several threads share the work.
    /// </summary>
    public bool KeepsSmallAreas;
    /// <summary>
    /// Two areas are joined if that adds no more pixels than this, because each separate area costs time, too.
    /// </summary>
    private int MaxExtraPixels => KeepsSmallAreas ? 1000 : 2500;
    private int MaxAreas => KeepsSmallAreas ? 128 : 32;

    public void AddAll() => isAllDirty = true;

    /// <summary>
    /// True while the areas that are added lie above the scene: its cached image then stays as it is.
    /// </summary>
    public bool IsOverScene;

    /// <summary>Compares the pieces of a node that hasn't moved, and adds those that differ.</summary>
    /// <param name="isStirred">True if the node asked for a redraw: pieces whose look isn't known are then added,
    /// too.</param>
    public void Add(List<Piece> before, List<Piece> now, bool isStirred)
    {
        for (int i = 0; i < Math.Max(before.Count, now.Count); i++)
        {
            bool isSame = i < before.Count && i < now.Count && before[i] == now[i];
            if (isSame && (now[i].Look != 0 || !isStirred)) continue;
            if (i < before.Count) Add(before[i].Place);
            if (i < now.Count) Add(now[i].Place);
        }
    }

    public void Add(in Rect pixels)
    {
        if (isAllDirty || pixels.IsEmpty) return;
        var place = new SKRectI(
            (int)MathF.Floor(Limit(pixels.Left)) - 1, (int)MathF.Floor(Limit(pixels.Top)) - 1,
            (int)MathF.Ceiling(Limit(pixels.Right)) + 1, (int)MathF.Ceiling(Limit(pixels.Bottom)) + 1);
        Add(place, areas);
        if (!IsOverScene) Add(place, sceneAreas);
    }

    private void Add(SKRectI place, List<SKRectI> to)
    {
        while (FindAreaToJoin(place, to) is var i and >= 0)
        {
            place = SKRectI.Union(place, to[i]);
            to.RemoveAt(i);
        }
        to.Add(place);
    }

    private static float Limit(float v) => Math.Clamp(v, -100_000, 100_000);

    /// <summary>Returns the index of an area that is better painted together with this one, or -1.</summary>
    private int FindAreaToJoin(SKRectI place, List<SKRectI> places)
    {
        int nearest = -1;
        float least = float.MaxValue;
        for (int i = 0; i < places.Count; i++)
        {
            float more = Area(SKRectI.Union(places[i], place)) - Area(places[i]) - Area(place);
            if (more <= MaxExtraPixels) return i;
            if (more < least)
            {
                nearest = i;
                least = more;
            }
        }
        return places.Count >= MaxAreas ? nearest : -1;
    }

    private static float Area(SKRectI r) => (float)r.Width * r.Height;

    /// <summary>
    /// Moves the areas inside the window to <paramref name="into"/>, and those where the scene itself has changed to
    /// <paramref name="scene"/>, and starts again with none. They don't overlap, because they are painted at the same
    /// time.
    /// </summary>
    public void Take(int width, int height, List<SKRectI> into, List<SKRectI> scene)
    {
        var screen = new SKRectI(0, 0, width, height);
        AddUncovered(isAllDirty ? [screen] : areas, screen, into);
        AddUncovered(isAllDirty ? [screen] : sceneAreas, screen, scene);
        areas.Clear();
        sceneAreas.Clear();
        isAllDirty = false;
    }

    private static void AddUncovered(List<SKRectI> places, SKRectI screen, List<SKRectI> into)
    {
        into.Clear();
        foreach (var place in places) AddUncovered(SKRectI.Intersect(place, screen), into, into.Count);
    }

    /// <summary>Adds those parts of an area that the first <paramref name="count"/> areas don't cover.</summary>
    private static void AddUncovered(SKRectI place, List<SKRectI> into, int count)
    {
        if (place.Width <= 0 || place.Height <= 0) return;
        for (int i = 0; i < count; i++)
        {
            if (!into[i].IntersectsWith(place)) continue;
            var other = into[i];
            int top = Math.Max(place.Top, other.Top), bottom = Math.Min(place.Bottom, other.Bottom);
            AddUncovered(new(place.Left, place.Top, place.Right, top), into, count);
            AddUncovered(new(place.Left, top, other.Left, bottom), into, count);
            AddUncovered(new(other.Right, top, place.Right, bottom), into, count);
            AddUncovered(new(place.Left, bottom, place.Right, place.Bottom), into, count);
            return;
        }
        into.Add(place);
    }
}
