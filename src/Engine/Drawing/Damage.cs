namespace Engine;

/// <summary>The places of the picture that have to be painted again, as a few rectangles of pixels.</summary>
internal sealed class Damage
{
    private const int Most = 8;
    private readonly List<SKRectI> places = [];
    private bool all = true;

    public void All() => all = true;

    public void Add(in Rect pixels)
    {
        if (all || pixels.IsEmpty) return;
        var place = new SKRectI(
            (int)MathF.Floor(Limit(pixels.Left)) - 1, (int)MathF.Floor(Limit(pixels.Top)) - 1,
            (int)MathF.Ceiling(Limit(pixels.Right)) + 1, (int)MathF.Ceiling(Limit(pixels.Bottom)) + 1);
        while (Partner(place) is var i and >= 0)
        {
            place = SKRectI.Union(place, places[i]);
            places.RemoveAt(i);
        }
        places.Add(place);
    }

    private static float Limit(float v) => Math.Clamp(v, -100_000, 100_000);

    /// <summary>
    /// A place that is better painted together with this one; one that it touches must be: both are painted at once.
    /// </summary>
    private int Partner(SKRectI place)
    {
        for (int i = 0; i < places.Count; i++)
        {
            var both = SKRectI.Union(places[i], place);
            if (Area(both) <= 1.2f * (Area(places[i]) + Area(place)) || places[i].IntersectsWith(place)) return i;
        }
        return places.Count >= Most ? 0 : -1;
    }

    private static float Area(SKRectI r) => (float)r.Width * r.Height;

    /// <summary>Hands over the places inside this size, and begins anew.</summary>
    public void Take(int width, int height, List<SKRectI> into)
    {
        into.Clear();
        var screen = new SKRectI(0, 0, width, height);
        if (all) into.Add(screen);
        else
            foreach (var place in places)
                if (SKRectI.Intersect(place, screen) is { Width: > 0, Height: > 0 } seen) into.Add(seen);
        places.Clear();
        all = false;
    }
}
