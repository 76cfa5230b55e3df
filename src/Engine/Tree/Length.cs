namespace Engine;

/// <summary>
/// A width or height: a number of units, Fit (as the content wants), Fill (what is left), or a share of the room.
/// </summary>
public readonly record struct Length(float Value, Length.Kind As)
{
    public enum Kind { Fit, Units, Fill, Share }

    public static readonly Length Fit = default;
    public static readonly Length Fill = new(float.PositiveInfinity, Kind.Fill);
    /// <summary>The whole screen on a phone or tablet; in a wider window the middle of it.</summary>
    public static readonly Length Stage = FillUpTo(1440);

    public static Length Share(float part) => new(part, Kind.Share);
    public static Length FillUpTo(float most) => new(most, Kind.Fill);
    public static implicit operator Length(float units) => new(units, Kind.Units);

    internal bool Fills => As == Kind.Fill;
    internal float Of(float room) => As switch { Kind.Units => Value, Kind.Share => Value * room, _ => float.NaN };
    /// <summary>The size in an area, where the content wants so much.</summary>
    internal float In(float area, float wanted) => Fills ? MathF.Min(area, Value) : wanted;
}

/// <summary>The room between a node's edges and its children.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public static implicit operator Insets(float all) => new(all, all, all, all);
    public static implicit operator Insets((float X, float Y) s) => new(s.X, s.Y, s.X, s.Y);
    public Vector2 Sum => new(Left + Right, Top + Bottom);
    internal Rect Inside(Vector2 size) => new(Left, Top, size.X - Right, size.Y - Bottom);
}

/// <summary>Points of an area, from (0, 0) at the top left to (1, 1).</summary>
public static class Place
{
    public static readonly Vector2 TopLeft = new(0, 0), Top = new(.5f, 0), TopRight = new(1, 0);
    public static readonly Vector2 Left = new(0, .5f), Center = new(.5f, .5f), Right = new(1, .5f);
    public static readonly Vector2 BottomLeft = new(0, 1), Bottom = new(.5f, 1), BottomRight = new(1, 1);
}
