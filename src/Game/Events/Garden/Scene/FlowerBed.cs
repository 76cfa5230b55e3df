namespace Zimoweave;

/// <summary>A row of cells with earth, and a flower on each cell.</summary>
public sealed class FlowerBed : ClayPicture
{
    private const float CellSize = 118, Gap = 8;
    private static readonly Color earth = new(0xFF9A6B4C), edge = new(0xFFC98F5E);

    private readonly (FlowerGrower Flower, float StartPhase)[] flowers;
    private readonly int cellCount;
    private readonly float size;

    /// <param name="row">The number of the row; 0 is in front.</param>
    /// <param name="screenWidth">The width of the screen. The last cell may reach beyond it.</param>
    public FlowerBed(int row, float screenWidth)
    {
        size = 1 - .13f * row;
        // A row further back may get one cell more, so that its cells aren't all behind those of the row in front.
        cellCount = (int)MathF.Ceiling(screenWidth / (CellSize * size) + .2f * row);
        Width = cellCount * CellSize * size;
        Height = CellSize * size * .62f;
        Touchable = false;
        flowers = [.. Enumerable.Range(0, cellCount).Select(i => Plant(i, row))];
    }

    private (FlowerGrower, float) Plant(int i, int row)
    {
        float variation = (i * .61803f + row * .37f) % 1;  // the golden ratio spreads the numbers evenly
        var flower = Add(new FlowerGrower(FlowerKind.All[(i * 3 + row * 2) % FlowerKind.All.Length], size, variation)
        {
            Offset = V((i + .5f) * CellSize * size, 16 * size),
        });
        return (flower, variation * (RadiviRozoGarden.LastPhase - 1));
    }

    /// <summary>
    /// Lets the flowers grow to a phase of the garden. They don't open all at once: some need a longer row of wins.
    /// </summary>
    public void Grow(float phase)
    {
        foreach (var (flower, startPhase) in flowers)
            flower.Growth = .3f + .7f * Math.Clamp(phase - startPhase, 0, 1);
    }

    public void Sway(float time)
    {
        foreach (var (flower, _) in flowers) flower.Sway(time);
    }

    protected override bool CanAppearLate => true;
    protected override object? PaintKey => (cellCount, size);
    protected override void Paint(ClayPen c)
    {
        float cellWidth = CellSize * size;
        c.Blur(RoundRect(0, 20 * size, cellCount * cellWidth, ActualSize.Y, 20), 14, new Color(0x50306030));
        for (int i = 0; i < cellCount; i++)
        {
            float left = i * cellWidth + Gap * size / 2, width = cellWidth - Gap * size;
            c.Block(left, 0, width, ActualSize.Y, 24 * size, edge, 9);
            c.Shape(Oval(left + width / 2, 20 * size, width * .43f, 15 * size), earth, 6);
        }
    }
}
