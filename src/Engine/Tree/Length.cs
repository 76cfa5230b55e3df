namespace Engine;

/// <summary>
/// A width or height: a number of units, Fit (as large as the content), Fill (all the space that is left), or a share
/// of the available space.
/// </summary>
/// <param name="Value">The number of units. With Fill, the largest number; with Share, the part from 0 to 1.</param>
public readonly record struct Length(float Value, Length.SizeMode Mode)
{
    public enum SizeMode { Fit, Units, Fill, Share }

    public static readonly Length Fit = default;
    public static readonly Length Fill = new(float.PositiveInfinity, SizeMode.Fill);
    /// <summary>Fills the width of a phone or tablet; in a wider window at most 1440 units.</summary>
    public static readonly Length FillCapped = FillUpTo(1440);

    /// <summary>A part of the available space, from 0 to 1.</summary>
    public static Length Share(float share) => new(share, SizeMode.Share);
    /// <summary>All the space that is left, but no more than so many units.</summary>
    public static Length FillUpTo(float max) => new(max, SizeMode.Fill);
    public static implicit operator Length(float units) => new(units, SizeMode.Units);

    internal bool Fills => Mode == SizeMode.Fill;

    /// <summary>Returns the length in units, or NaN if the content decides.</summary>
    internal float GetFixedLength(float available) => Mode switch
    {
        SizeMode.Units => Value,
        SizeMode.Share => Value * available,
        _ => float.NaN,
    };

    /// <summary>Returns the final length, after the node has been measured.</summary>
    internal float GetFinalLength(float available, float measured) =>
        Fills ? MathF.Min(available, Value) : measured;
}

/// <summary>The space between a node's edges and its children.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public static implicit operator Insets(float all) => new(all, all, all, all);
    public static implicit operator Insets((float X, float Y) s) => new(s.X, s.Y, s.X, s.Y);
    public Vector2 Sum => new(Left + Right, Top + Bottom);
    /// <summary>Returns the area that is left for the children of a node with this size.</summary>
    internal Rect Inside(Vector2 size) => new(Left, Top, size.X - Right, size.Y - Bottom);
}
