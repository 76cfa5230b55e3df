using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A row of cells with earth, and a flower on each cell.</summary>
public sealed class FlowerBed : ClayPicture
{
    private const float Cell = 118, Gap = 8;
    private static readonly Color earth = new(0xFF9A6B4C), edge = new(0xFFC98F5E);

    private readonly (FlowerGrower Flower, float Begins)[] flowers;
    private readonly int cells;
    private readonly float size;

    /// <param name="number">The number of the row; 0 is in front.</param>
    /// <param name="wide">The width of the screen. The last cell may reach beyond it.</param>
    public FlowerBed(int number, float wide)
    {
        size = 1 - .13f * number;
        cells = (int)MathF.Ceiling(wide / (Cell * size) + .2f * number);
        Width = cells * Cell * size;
        Height = Cell * size * .62f;
        Touchable = false;
        flowers = [.. Enumerable.Range(0, cells).Select(i => Plant(i, number))];
    }

    private (FlowerGrower, float) Plant(int i, int number)
    {
        float some = (i * .61803f + number * .37f) % 1;
        var flower = Add(new FlowerGrower(Bloom.All[(i * 3 + number * 2) % Bloom.All.Length], size, some)
        {
            Offset = V((i + .5f) * Cell * size, 16 * size),
        });
        return (flower, some * (RadiviRozoGarden.LastPhase - 1));
    }

    /// <summary>
    /// Lets the flowers grow to a stage of the garden. They don't open all at once: some need a longer row of wins.
    /// </summary>
    public void Grow(float phase)
    {
        foreach (var (flower, begins) in flowers) flower.Growth = .3f + .7f * Math.Clamp(phase - begins, 0, 1);
    }

    public void Sway(float time)
    {
        foreach (var (flower, _) in flowers) flower.Sway(time);
    }

    protected override bool CanAppearLate => true;
    protected override object? PaintKey => (cells, size);
    protected override void Paint(ClayPen clay)
    {
        float side = Cell * size;
        clay.Blur(RoundRect(0, 20 * size, cells * side, ActualSize.Y, 20), 14, new Color(0x50306030));
        for (int i = 0; i < cells; i++)
        {
            float left = i * side + Gap * size / 2, wide = side - Gap * size;
            clay.Block(left, 0, wide, ActualSize.Y, 24 * size, edge, 9);
            clay.Shape(Oval(left + wide / 2, 20 * size, wide * .43f, 15 * size), earth, 6);
        }
    }
}
