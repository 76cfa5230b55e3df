namespace Zimoweave;

/// <summary>
/// Draws a cell for each level of a mission: blue when it is done, with a coral rim if it is hard. When all levels are
/// done, the cells turn gold.
/// </summary>
public sealed class LevelCells : Node
{
    private const float MaxRowWidth = 180;
    private int doneCount, levelCount, hardLevel;
    private float Step => MathF.Min(36, MaxRowWidth / Math.Max(1, levelCount));

    public LevelCells() => Height = 34;

    /// <param name="hardLevel">The number of the hard level, counted from 1; 0 if none is marked.</param>
    public void Show(int doneCount, int levelCount, int hardLevel)
    {
        this.doneCount = doneCount;
        this.levelCount = levelCount;
        this.hardLevel = hardLevel;
        Width = levelCount * Step;
        Repaint();
    }

    /// <summary>Turns more cells blue, one after another.</summary>
    public void Fill(int score) => Start(FillCells(score));

    private Steps FillCells(int score)
    {
        while (doneCount < Math.Min(score, levelCount))
        {
            doneCount++;
            Repaint();
            yield return Wait.Seconds(.12f);
        }
    }

    protected override void Paint(Pen pen)
    {
        var clay = new ClayPen(pen, Light.Noon);
        float side = Step - 6;
        var colour = doneCount < levelCount ? Materials.Cell : Materials.Next;
        for (int i = 0; i < levelCount; i++)
        {
            if (i + 1 == hardLevel) clay.Shape(RoundRect(i * Step, 0, side + 6, side + 6, 11), Palette.Coral, 3);
            clay.Shape(RoundRect(i * Step + 3, 3, side, side, 9), i < doneCount ? colour : new(0xFFDCE7F8), 6);
        }
    }
}
