using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Draws a cell for each level of a mission: blue when it is done, with a coral rim if it is hard. When all levels are
/// done, the cells turn gold.
/// </summary>
public sealed class LevelCells : Node
{
    private const float Room = 180;
    private int done, of, hard;
    private float Step => MathF.Min(36, Room / Math.Max(1, of));

    public LevelCells() => Height = 34;

    /// <param name="hard">The number of the hard level, counted from 1.</param>
    public void Show(int done, int of, int hard)
    {
        this.done = done;
        this.of = of;
        this.hard = hard;
        Width = of * Step;
        Repaint();
    }

    /// <summary>Turns more cells blue, one after another.</summary>
    public void Fill(int score) => Start(Filling(score));

    private Steps Filling(int score)
    {
        while (done < Math.Min(score, of))
        {
            done++;
            Repaint();
            yield return Wait.Seconds(.12f);
        }
    }

    protected override void Paint(Pen pen)
    {
        var clay = new ClayPen(pen, Light.Noon);
        float side = Step - 6;
        var colour = done < of ? Materials.Cell : Materials.Next;
        for (int i = 0; i < of; i++)
        {
            if (i + 1 == hard) clay.Shape(RoundRect(i * Step, 3 - 3, side + 6, side + 6, 11), Palette.Coral, 3);
            clay.Shape(RoundRect(i * Step + 3, 3, side, side, 9), i < done ? colour : new(0xFFDCE7F8), 6);
        }
    }
}
