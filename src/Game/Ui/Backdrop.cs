namespace Zimoweave;

/// <summary>The place behind every screen that has no picture of its own, painted once.</summary>
public class Backdrop : Node
{
    public readonly Scenery Scenery;

    /// <summary>Nothing stands in front: it would peep out from behind buttons.</summary>
    public bool IsBare
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            RepaintSoon();
        }
    }

    /// <summary>So far down the sky reaches, where no board stands before it.</summary>
    public float Horizon { get; init; }

    /// <summary>A card hides what lies further right: landmarks stand where one sees them. 0: there is none.</summary>
    public float Sight { get; set { if (field != value) Repaint(); field = value; } }

    /// <summary>More than Zimo stands on the board: what is near would disturb.</summary>
    public bool IsCrowded { get; init; }

    /// <summary>What stands before it doesn't wait for it.</summary>
    public bool ComesLate { get; init; }

    public Backdrop(Scenery? scenery = null)
    {
        Width = Height = Length.Fill;
        Scenery = scenery ?? CosmeticLoader.GetThemePreview(CosmeticsSave.Default);
    }

    protected override bool PaintsAnywhere => true;
    protected override bool ComesAgain => true;
    protected override bool CanComeLate => ComesLate;
    protected override bool Stretches => true;
    protected override object? PaintKey => (Scenery, IsBare, IsCrowded, Horizon, Sight);
    protected override void Paint(Pen pen)
    {
        var room = pen.Room;
        var all = new Rect(0, 0, room.X, room.Y);
        pen.Use(all);                                       // what stands at the edges doesn't make the image larger
        pen.Canvas.ClipRect(all);
        Landscape.Paint(pen.Canvas, Scenery, room, Horizon > 0 ? Horizon : AboveBoard(room), IsBare,
            Horizon > 0 ? Foreground.None : IsCrowded ? Foreground.Crowd : Foreground.Board, Sight);
    }

    /// <summary>So much is seen above a board: less on a tablet, where it begins further up.</summary>
    private static float AboveBoard(Vector2 room) =>
        room.X > WindowShape.Tablet ? 370 : 480 + .62f * MathF.Max(0, room.Y - 1920);
}
