namespace Engine;

/// <summary>How a row comes to hold more or less, and nothing leaps.</summary>
public partial class Node
{
    private const float GlideTime = .25f;
    /// <summary>So little is seen by nobody, and whole pixels alone may cost it.</summary>
    private const float Slight = 3;

    /// <summary>
    /// When it comes to hold more or less, what lies in its row or column goes from where it is seen to its new place,
    /// its edges go along, and what is new grows in between.
    /// </summary>
    public bool Glides { get; init; }

    private Way? way;
    private bool isOnWay;
    /// <summary>How large it is seen while it grows in.</summary>
    private float grown = 1;

    /// <summary>Its lower right corner as it is seen.</summary>
    internal Vector2 Corner => place + size * (1 + grown) / 2;

    /// <summary>Where it is to lie, how large, and by how much it was seen elsewhere when that was settled.</summary>
    private sealed class Way
    {
        public float Since, Began, IsSmall;
        public Vector2 To, Size, Lag, LagInSize;
    }

    /// <param name="budsAt">It lies in a row that glides. If it is new there it grows from this place.</param>
    private void Glide(ref Vector2 at, ref Vector2 extent, Vector2? budsAt)
    {
        float now = app!.Time;
        at -= Offset;
        // Nobody has seen it yet.
        bool isFirst = way == null || way.Since >= now || Up().Any(static node => node.IsComing);
        if (isFirst || app.HasNewSize)
        {
            bool grows = isFirst && budsAt != null && Parent!.way?.Since < now && !app.HasNewSize;
            way = new() { Since = !isFirst ? way!.Since : shown ? now : float.PositiveInfinity, Began = now };
            if (grows) (way.IsSmall, way.Lag) = (1, budsAt!.Value - at);
        }
        else
        {
            Vector2 moved = way!.To - at, resized = way.Size - extent;
            if (budsAt == null) moved = new(resized.X == 0 ? 0 : moved.X, resized.Y == 0 ? 0 : moved.Y);
            if (!Glides) resized = new(Width.Fills ? resized.X : 0, Height.Fills ? resized.Y : 0);
            if (moved.Length() + resized.Length() > Slight)
            {
                float rest = RestOf(way);
                (way.Lag, way.LagInSize) = (way.Lag * rest + moved, way.LagInSize * rest + resized);
                (way.IsSmall, way.Began) = (way.IsSmall * rest, now);
            }
        }
        (way.To, way.Size) = (at, extent);
        float left = RestOf(way);
        isOnWay = left > 0;
        grown = 1 - way.IsSmall * left;
        at += Offset + way.Lag * left;
        extent += way.LagInSize * left;
    }

    private float RestOf(Way way) => way is { Lag: { X: 0, Y: 0 }, LagInSize: { X: 0, Y: 0 }, IsSmall: 0 } ? 0
        : 1 - Ease.Out(Math.Min(1, (app!.Time - way.Began) / GlideTime));

    /// <summary>Nobody sees it any more: it stands where it was going.</summary>
    private void EndWay()
    {
        if (!isOnWay) return;
        Stale();
        (way!.Lag, way.LagInSize, way.IsSmall, isOnWay, grown) = (default, default, 0, false, 1);
    }
}
