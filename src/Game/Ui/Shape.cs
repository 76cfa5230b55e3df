namespace Zimoweave;

/// <summary>Outlines for a pen. Parts that overlap melt into one.</summary>
public static class Shape
{
    public static SKPath Draw(Action<SKPathBuilder> steps)
    {
        using var builder = new SKPathBuilder();
        steps(builder);
        return builder.Detach();
    }

    public static SKPath Polygon(params ReadOnlySpan<SKPoint> corners)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(corners, true);
        return builder.Detach();
    }
}
