/*
 * Draws the two layers of a tower that SubmarinePoleObject stacks: the stone walls, and over them
 * the windows, which light up as its Progress grows. Both measure down from the tower's top.
 */
namespace Zimoweave;

/// <summary>The windows of a tower, one for each level.</summary>
public sealed class TowerWindows(int levels) : LevelLights(levels)
{
    private const float Top = 268, WindowsHeight = 460, Gap = 12, HalfWidth = 76;
    private static readonly Color dark = new(0x90283468), lit = new(0xFFFFE27A), glow = new(0x48FFE27A);

    /// <summary>
    /// Up to four levels give the full 92 units; ten give 460 / 10 - 12 = 34.
    /// </summary>
    private float WindowHeight => MathF.Min(92, WindowsHeight / Levels - Gap);
    /// <summary>
    /// Window 0 is the lowest. With three levels the middles are at 682, 578 and 474.
    /// SubmarinePoleObject places its win counter by this too.
    /// </summary>
    public float MiddleOf(int window) => Top + WindowsHeight - window * (WindowHeight + Gap) - WindowHeight / 2;

    protected override void Draw(Pen pen, int level, float on)
    {
        float height = WindowHeight;
        var window = Rect.Create(SubmarinePoleObject.FullWidth / 2 - HalfWidth, MiddleOf(level) - height / 2,
            2 * HalfWidth, height);
        pen.Box(window, MathF.Min(24, height / 2), dark);
        // The lit layers are faded over the dark pane, so a value between 0 and 1 shows a window
        // that is just lighting up.
        if (on == 0) return;
        var halo = window;
        halo.Inflate(6, 4);
        pen.Box(halo, MathF.Min(30, height / 2 + 5), glow.Fade(on));
        pen.Box(window, MathF.Min(24, height / 2), lit.Fade(on));
    }
}

/// <summary>
/// The walls of a tower. Neighbouring towers have different colours, and the first tower reaches down to the sea floor.
/// </summary>
public sealed class TowerStone : ClayPicture
{
    private static readonly Color[] stones = [new(0xFF8C7BE8), new(0xFF5FA8E8), new(0xFF56C2B4), new(0xFFF48FA6)];
    private readonly Color stone;

    public TowerStone(int index)
    {
        stone = stones[index % stones.Length];
        Width = Length.Fill;
        Anchor = Place.Top;
        Height = SubmarinePoleObject.FullHeight + (index == 0 ? ClimbColumn.StartHeight + 90 : 0);
    }

    protected override bool CanAppearLate => true;
    protected override object? PaintKey => (stone, ActualSize.Y);
    protected override void Paint(ClayPen clay)
    {
        float middle = ActualSize.X / 2, footY = ActualSize.Y - 120;
        // The wall ends at y = 130, behind the ledge that is drawn next from 118, so its upper
        // edge stays hidden.
        clay.DrawAt(middle, footY, 100, () => clay.Shape(Taper(112, 138, footY - 130), stone, 22));
        clay.Block(middle - 156, footY - 34, 312, 74, 30, stone.Darker().Mix(stone, .5f), 14);
        clay.Block(middle - 148, 118, 296, 56, 26, stone.Lighter(), 12);
    }
}
