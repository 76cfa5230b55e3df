/*
 * Shows the ice that TileFrost keeps over a cell. Paint makes the still picture, which PaintKey
 * ties to the number of layers, and Draw adds only the moving gleam. OnEnter connects the tile's
 * signals with the shaking, the flakes and the number, then starts ShineLoop, which drives Draw
 * through the gleam field.
 */
namespace Zimoweave;

/// <summary>
/// A block of ice with one large snowflake. Thicker ice is a deeper blue, and shows the number of its layers.
/// </summary>
public sealed class TileFrostView : TileView
{
    /// <summary>Where the number of layers stands, as a share of the cell's size.</summary>
    private const float CountPosition = .74f;
    /// <summary>
    /// One fill for each thickness, thinnest first. Paint takes entry layers - 1, so there must be
    /// at least TileFrost.MaxLayers entries.
    /// </summary>
    private static readonly Fill[] ice =
    [
        new(new(0xFFE2F7FF), new(0xFFACE2FB)), new(new(0xFFB4E6FF), new(0xFF74C4F4)),
        new(new(0xFF8DD0FA), new(0xFF4AA2E8)), new(new(0xFF6DB4F2), new(0xFF2F7DD2)),
    ];
    private static readonly Color rim = new(0xC0FFFFFF), snow = new(0xB0FFFFFF), countColour = new(0xFF1F5FB8);
    private readonly Label count = new()
    {
        FontSize = 30, Weight = 900, Colour = Palette.Paper, Anchor = Place.Center, Pivot = Place.Center,
        Offset = new((CountPosition - .5f) * BoardView.CellSize),
    };
    /// <summary>How far a gleam has moved over the ice, from 0 to 1; below 0 if there is none.</summary>
    private float gleam = -1;

    public TileFrostView() => Children = [count];

    private TileFrost Frost => (TileFrost)Tile;

    protected override void OnEnter()
    {
        base.OnEnter();
        Listen(Frost.Cracked, () =>
        {
            Tween(.3f, t => Translation = new Vector2(t * 6, 0), Ease.Punch(4));
            // The tile lowers its count before it raises Cracked, so 0 here means that the last
            // layer has just thawed.
            if (Frost.CurrentLayerCount > 0) SpawnBits("snowflake", 3);
        });
        // Changed also comes when a boss adds a layer, which changes the number without a shake.
        Listen(Tile.Changed, ShowLayerCount);
        ShowLayerCount();
        Start(ShineLoop());
    }

    private void ShowLayerCount()
    {
        count.Active = Frost.CurrentLayerCount > 1;
        count.Text = $"{Frost.CurrentLayerCount}";
    }

    protected override bool HasAmbientAnimation => true;
    private Steps ShineLoop()
    {
        // Each block draws its own pause of 4.5 to 6 seconds, so blocks that appear together soon
        // gleam at different times.
        float pauseSeconds = 4.5f + App.Current.Random.NextSingle() * 1.5f;
        while (true)
        {
            yield return Tween(.7f, t => { gleam = t; Redraw(); }, Ease.InOut);
            gleam = -1;
            Redraw();
            yield return Wait.LoopPause(pauseSeconds);
        }
    }

    protected override object? PaintKey => Frost.CurrentLayerCount;

    protected override void Paint(Pen pen)
    {
        // The count is 0 after the last thaw; without the lower limit, the index into the fills
        // would be -1.
        int layers = Math.Max(1, Frost.CurrentLayerCount);
        var area = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        pen.Box(area, 16, ice[layers - 1]);
        pen.BoxOutline(area, 16, 5, rim);
        var middle = ActualSize / 2;
        float size = ActualSize.X * .8f;
        pen.Circle(middle, size * .47f, snow);
        pen.Icon("snowflake", Rect.Create(middle.X - size / 2, middle.Y - size / 2, size, size));
        if (layers > 1) pen.Circle(ActualSize * CountPosition, ActualSize.X * .24f, countColour);
    }

    protected override void Draw(Pen pen)
    {
        if (gleam < 0) return;
        float x = ActualSize.X * gleam;
        // The sine fades the gleam in and out: alpha is 0 at both edges and 150 halfway.
        var shine = rim.WithAlpha((byte)(150 * MathF.Sin(gleam * MathF.PI)));
        pen.Line(new(x, 8), new(Math.Max(6, x - 22), ActualSize.Y - 8), 9, shine);
    }

    public override void Leave() => Fly("snowflake", 4);
}
