namespace Zimoweave;

/// <summary>
/// Light rays that turn slowly. They fade outwards in steps that are too small to be seen, because a gradient would
/// cost four times as much.
/// </summary>
public sealed class Rays : Node
{
    private const int RayCount = 12, StepCount = 32;
    private const float StandardSeconds = 6;
    /// <summary>How far each step overlaps the next one, so that no seam is seen.</summary>
    private const float Overlap = .15f;
    private readonly (SKPath Part, Color Colour)[] steps;
    private float time;

    /// <summary>
    /// After this time the rays stand still, in seconds. Where they fill the screen, turning them paints all of it
    /// again in every frame.
    /// </summary>
    public float StopsAfter { get; init; } = StandardSeconds;

    /// <summary>
    /// Returns how fast a large thing still moves at this age, from 1 to 0. It slows down during the last second.
    /// </summary>
    public static float SpeedAt(float age, float stopsAfter = StandardSeconds) => Math.Clamp(stopsAfter - age, 0, 1);

    public Rays(float radius = 1700, Color? colour = null)
    {
        var outerColour = colour ?? new(0x24FFF0B0);
        Size = 10;  // the rays begin in the middle, at (5, 5), and reach far beyond the node
        Touchable = false;
        steps = new (SKPath, Color)[StepCount];
        for (int step = 0; step < StepCount; step++)
        {
            int alpha = Math.Min(255, 3 * outerColour.Alpha * (StepCount - step) / StepCount);
            steps[step] = (CreateStep(radius * step / StepCount - Overlap, radius * (step + 1) / StepCount),
                outerColour.WithAlpha((byte)alpha));
        }
    }

    /// <summary>Returns the parts of all rays that lie between these distances from the centre.</summary>
    private static SKPath CreateStep(float from, float to)
    {
        return Build(path =>
        {
            for (int i = 0; i < RayCount; i++)
            {
                float angle = i * MathF.Tau / RayCount, halfAngle = i % 2 == 0 ? .13f : .07f;
                float left = angle - halfAngle, right = angle + halfAngle;
                path.AddPoly([PointAt(left, from), PointAt(left, to), PointAt(right, to), PointAt(right, from)], true);
            }
        });

        static SKPoint PointAt(float angle, float distance) =>
            new(5 + distance * MathF.Cos(angle), 5 + distance * MathF.Sin(angle));
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time += delta;
        Rotation += delta * .2f * SpeedAt(time, StopsAfter);
    }

    protected override void Draw(Pen pen)
    {
        foreach (var (part, colour) in steps) pen.Path(part, colour);
    }
}
