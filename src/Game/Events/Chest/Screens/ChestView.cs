namespace Zimoweave;

/// <summary>
/// The chest of a later day sleeps. A chest that can still be filled or opened is hungry, an open one laughs, and a
/// missed one is sorry.
/// </summary>
public enum ChestMood { Asleep, Hungry, Open, Sorry }

/// <summary>
/// A chest that eats points. Its belly has a cell for each point, in the colour of the player who has won it.
/// </summary>
public sealed class ChestView : Node
{
    private const float DrawingSize = 200;
    private static readonly Rect belly = new(38, 108, 162, 180);

    private readonly int day, cells;
    private List<Color> eaten = [];

    public int Eaten => eaten.Count;
    public ChestMood Mood { get; set { field = value; Repaint(); } }

    public ChestView(int day, int cells, float size)
    {
        this.day = day;
        this.cells = cells;
        Size = size;
        Origin = Place.Bottom;
    }

    /// <summary>Fills the cells of the belly with points that the player has already seen there.</summary>
    /// <param name="points">The colours of all filled cells.</param>
    public void Fill(List<Color> points)
    {
        eaten = points;
        Redraw();
    }

    /// <summary>Fills the cells of the belly. If there are more than before, the chest jumps a little.</summary>
    /// <param name="points">The colours of all filled cells.</param>
    public void Eat(List<Color> points)
    {
        bool grows = points.Count > eaten.Count;
        Fill(points);
        if (!grows || !IsVisible) return;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Hamster_Chew);
        Pulse(.35f, growth: .09f, swings: 2);
    }

    /// <summary>Opens the chest: the lid springs up.</summary>
    public Steps Open()
    {
        yield return Shake(.5f, angle: .07f, swings: 6);
        Mood = ChestMood.Open;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        yield return Pulse(.5f, growth: .22f, swings: 3);
    }

    protected override object? PaintKey => (day, Mood);
    protected override void Paint(Pen pen)
    {
        pen.Canvas.Save();
        pen.Canvas.Scale(ActualSize.X / DrawingSize);
        ChestPainter.Draw(new ClayPen(pen, Light.Noon), day, Mood);
        pen.Canvas.Restore();
    }

    protected override void Draw(Pen pen)
    {
        if (Mood == ChestMood.Open) return;
        int columns = CountColumns(cells), rows = (cells + columns - 1) / columns;
        float scale = ActualSize.X / DrawingSize, cellSize = MathF.Min(belly.Width / columns, belly.Height / rows);
        var topLeft = V(belly.MidX - cellSize * columns / 2, belly.MidY - cellSize * rows / 2);
        for (int i = 0; i < cells; i++)
        {
            // Each cell has a margin of 6 %.
            var position = (topLeft + V(i % columns, i / columns) * cellSize + V(cellSize, cellSize) * .06f) * scale;
            var cell = Rect.Create(position.X, position.Y, cellSize * .88f * scale, cellSize * .88f * scale);
            pen.Box(cell, cell.Width * .26f, i < eaten.Count ? eaten[i] : new Color(0x48000030));
        }
    }

    /// <summary>
    /// Returns the number of columns in which the cells stand. If possible, the last row is full, too.
    /// </summary>
    private static int CountColumns(int cells)
    {
        int square = (int)MathF.Ceiling(MathF.Sqrt(cells));
        for (int columns = square; columns <= 8; columns++)
            if (cells % columns == 0) return columns;
        return square + 1;
    }
}
