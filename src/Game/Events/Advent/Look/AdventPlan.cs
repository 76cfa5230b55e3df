namespace Zimoweave;

public enum WindowKind { Planks, Shutters, Blind, Curtains, Cat, Ice }

/// <summary>A window of the house, for one day of the calendar.</summary>
internal sealed record WindowPlace(int Day, WindowKind Kind, Vector2 Position, float Tilt);

/// <summary>One storey of the house.</summary>
/// <param name="Number">Counts from the top, beginning with 0.</param>
/// <param name="Middle">Its middle, around which it leans.</param>
/// <param name="Lean">By how many radians it leans.</param>
internal sealed record Storey(int Number, Vector2 Middle, float HalfWidth, float Lean, int WindowCount,
    float WindowDistance)
{
    /// <summary>Returns how far a window is to the right of the middle.</summary>
    public float OffsetOf(float window) => (window - (WindowCount - 1) / 2f) * WindowDistance;
}

/// <summary>
/// The plan of a house with a window for each day of the calendar: a gable over some storeys, each a little out of line
/// with the one below. The more days, the higher and wider the house. Lengths are in units of a phone's screen, and y
/// grows downwards.
/// </summary>
internal sealed class AdventPlan
{
    public const float Middle = 540, Ground = 1620, StoreyHeight = 204, GableHeight = 470, GableColumnWidth = 206;
    private const int MinColumns = 4;
    private const float ColumnWidth = 203;
    /// <summary>The size of the camera's picture with the least number of columns, and without any storeys.</summary>
    private const float MinFrameWidth = 1080, MinFrameHeight = 790;
    /// <summary>The height that a phone has for the house, between the title and the progress.</summary>
    private const float PhoneHeight = 1700;

    /// <summary>
    /// For each storey, from the lowest: half its width, how far it stands to the side, and how much it leans. Higher
    /// storeys begin again with the first.
    /// </summary>
    private static readonly (float HalfWidth, float Offset, float Lean)[] storeyShapes =
        [(430, 5, .012f), (416, -14, -.019f), (444, 13, .015f), (428, -15, -.021f), (452, 10, .017f)];

    /// <summary>
    /// The days of December below the ridge, from the top. They are in no order, so that the player has to look for
    /// them.
    /// </summary>
    private static readonly (int Day, WindowKind Kind)[] usualWindows =
    [
        (7, WindowKind.Blind), (19, WindowKind.Ice), (2, WindowKind.Curtains),
        (15, WindowKind.Planks), (4, WindowKind.Shutters), (22, WindowKind.Cat), (11, WindowKind.Blind),
        (9, WindowKind.Curtains), (18, WindowKind.Blind), (1, WindowKind.Shutters), (13, WindowKind.Ice),
        (23, WindowKind.Ice), (6, WindowKind.Cat), (16, WindowKind.Curtains), (20, WindowKind.Planks),
        (3, WindowKind.Shutters), (12, WindowKind.Planks), (21, WindowKind.Blind), (8, WindowKind.Curtains),
        (17, WindowKind.Cat), (10, WindowKind.Ice), (5, WindowKind.Shutters), (14, WindowKind.Blind),
    ];

    /// <summary>How many windows fit side by side.</summary>
    public int Columns { get; }
    /// <summary>How many windows are side by side in the gable, below the one under the ridge.</summary>
    public int GableWindowCount { get; }
    public IReadOnlyList<Storey> Storeys { get; }
    public IReadOnlyList<WindowPlace> Windows { get; }

    /// <summary>How much further each side of the house is from the middle than in the narrowest house.</summary>
    private float ExtraWidth => (Columns - MinColumns) * ColumnWidth / 2;
    public float HalfGableWidth => 462 + ExtraWidth;
    public float HalfPlinthWidth => 430 + ExtraWidth;
    public float Eaves => Ground - Storeys.Count * StoreyHeight;
    public float Ridge => Eaves - GableHeight;
    /// <summary>
    /// What the camera shows: the house, and a little of what is around it. Above a low house it shows more of the sky.
    /// </summary>
    public Rect Frame => new(Middle - MinFrameWidth / 2 - ExtraWidth, Math.Min(40, Ridge - 90),
        Middle + MinFrameWidth / 2 + ExtraWidth, Ground + 230);

    public AdventPlan(int days)
    {
        days = Math.Max(1, days);  // 0 if the calendar has just disappeared
        Columns = ChooseColumns(days);
        GableWindowCount = CountGableWindows(days, Columns);
        int storeyCount = CountStoreys(days, Columns), windowsBelow = days - 1 - GableWindowCount;
        Storeys = [.. Enumerable.Range(0, storeyCount).Select(i => MakeStorey(i, storeyCount, windowsBelow))];
        Windows = [.. PlaceWindows(OrderDays(days))];
    }

    /// <summary>Returns the number of columns with which the house looks largest on a phone.</summary>
    private static int ChooseColumns(int days) =>
        Enumerable.Range(MinColumns, Math.Max(1, days / MinColumns)).MaxBy(columns => MathF.Min(
            MinFrameWidth / (MinFrameWidth + (columns - MinColumns) * ColumnWidth),
            PhoneHeight / (MinFrameHeight + CountStoreys(days, columns) * StoreyHeight)));

    private static int CountGableWindows(int days, int columns) => Math.Min(columns / 2 + 1, (days - 1) / 2);

    private static int CountStoreys(int days, int columns)
    {
        int windows = days - 1 - CountGableWindows(days, columns);
        return (windows + columns - 1) / columns;
    }

    /// <summary>Creates a storey with its share of the windows.</summary>
    private Storey MakeStorey(int number, int storeyCount, int windows)
    {
        var (halfWidth, offset, lean) = storeyShapes[(storeyCount - 1 - number) % storeyShapes.Length];
        int count = (number + 1) * windows / storeyCount - number * windows / storeyCount;
        float y = Ground - (storeyCount - number - .5f) * StoreyHeight;
        return new(number, V(Middle + offset, y), halfWidth + ExtraWidth, lean, count,
            ColumnWidth * Columns / count);
    }

    /// <summary>Returns all days from the ridge down. The last day comes first.</summary>
    private static List<(int Day, WindowKind Kind)> OrderDays(int days)
    {
        List<(int Day, WindowKind Kind)> order = [.. usualWindows.Where(window => window.Day < days)];
        int kinds = Enum.GetValues<WindowKind>().Length;
        for (int day = usualWindows.Length + 1; day < days; day++)  // scattered among the others
            order.Insert((int)(day * .618f % 1 * order.Count), (day, (WindowKind)(day % kinds)));
        return [(days, WindowKind.Shutters), .. order];
    }

    private IEnumerable<WindowPlace> PlaceWindows(List<(int Day, WindowKind Kind)> order)
    {
        int next = 0;
        yield return Place(V(Middle, Eaves - 282), 0, 0);
        for (int i = 0; i < GableWindowCount; i++)
            yield return Place(V(Middle + (i - (GableWindowCount - 1) / 2f) * GableColumnWidth, Eaves - 102), 0, .5f);
        foreach (var storey in Storeys)
        {
            for (int i = 0; i < storey.WindowCount; i++)
            {
                float x = storey.OffsetOf(i);
                yield return Place(storey.Middle + V(x, 4 + x * storey.Lean), storey.Lean, 1);
            }
        }

        // Places the next window a little out of line.
        WindowPlace Place(Vector2 position, float lean, float jitter)
        {
            var (day, kind) = order[next];
            next++;
            var shift = V(8 * MathF.Sin(day * 2.3f), 6 * MathF.Sin(day * 1.7f)) * jitter;
            return new(day, kind, position + shift, lean + .035f * MathF.Sin(day * 4.1f));
        }
    }
}
