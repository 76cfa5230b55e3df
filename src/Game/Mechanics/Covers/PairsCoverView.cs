/*
 * Paints a strip with one icon per obstacle and, for ice, lets four circles of fog drift over it.
 * The cover's Changed signal brings a new count, which is kept in shownCount and repaints the
 * strip. The fog depends on fogTime instead, which Update advances in steps, so it is drawn in
 * Draw and needs only Redraw. Unravel ends the view: it fades, slides away and removes itself.
 */
namespace Zimoweave;

/// <summary>
/// Leaves or ice over a clue strip, with an icon for each obstacle on its line. When the last obstacle goes, the
/// numbers reappear.
/// </summary>
public sealed class PairsCoverView : Node
{
    private const float UnravelTime = .55f, FogStepsPerSecond = 6;
    private static readonly Fill leaves = new(new(0xFF8BD48F), new(0xFF4FAE6B));
    private static readonly Fill ice = new(new(0xFFDDF5FF), new(0xFFA3DAF6));
    private static readonly Color fog = new(0x48FFFFFF);
    private readonly PairsCover cover;
    private readonly bool isHedge, isRow;
    private int shownCount;
    private float time, fogTime;

    public PairsCoverView(PairsCover cover, bool isRow)
    {
        this.cover = cover;
        this.isRow = isRow;
        isHedge = cover is HedgePairsCover;
        shownCount = cover.ObstaclesLeft;
        Size = Length.Fill;
        Touchable = false;
        Origin = isRow ? Place.Left : Place.Top;
    }

    protected override void OnEnter() => Listen(cover.Changed, () =>
    {
        // A count of 0 is not taken over: the last icons stay visible while the cover unravels,
        // and Paint doesn't have to divide by 0.
        if (shownCount == cover.ObstaclesLeft || cover.ObstaclesLeft == 0) return;
        shownCount = cover.ObstaclesLeft;
        Repaint();
        Pulse(.3f, growth: .08f);
    });

    protected override void OnShow() => Tween(.3f, t => Scale = .8f + .2f * t, Ease.OutBack);

    /// <summary>The size of the strip along its line.</summary>
    private float StripLength => isRow ? ActualSize.X : ActualSize.Y;
    private float StripBreadth => isRow ? ActualSize.Y : ActualSize.X;

    protected override object? PaintKey => (isHedge, isRow, shownCount);

    protected override void Paint(Pen pen)
    {
        var area = isRow ? new Rect(0, 4, ActualSize.X, ActualSize.Y - 4)
            : new Rect(4, 0, ActualSize.X - 4, ActualSize.Y);
        pen.Box(area, 20, isHedge ? leaves : ice);
        string icon = isHedge ? "hedge" : "snowflake";
        float length = StripLength;
        // Icons shrink when the line is crowded. With a length of 200, a breadth of 60 and 5
        // obstacles, the size is min(40.8, 36.8) = 36.8 and the distance min(46, 40) = 40.
        float iconSize = Math.Min(StripBreadth * .68f, length * .92f / shownCount);
        float iconDistance = Math.Min(iconSize * 1.25f, length / shownCount);
        for (int i = 0; i < shownCount; i++)
        {
            // Centres the row of icons: three of them lie at -1, 0 and 1 distances from the
            // middle.
            float along = length / 2 + (i - (shownCount - 1) / 2f) * iconDistance;
            var middle = isRow ? new Vector2(along, ActualSize.Y / 2) : new(ActualSize.X / 2, along);
            pen.Icon(icon, Rect.Create(middle.X - iconSize / 2, middle.Y - iconSize / 2, iconSize, iconSize));
        }
    }

    protected override bool IsAmbient => true;

    /// <summary>
    /// Lets fog drift over the ice. It moves in few, slow steps, so that the game can rest while the player thinks.
    /// </summary>
    protected override void Update(float delta)
    {
        time += delta;
        // Rounds down to sixths of a second: .4 becomes 2/6. Frames within the same step give
        // exactly the same value, so the comparison below skips them.
        float steppedTime = MathF.Floor(time * FogStepsPerSecond) / FogStepsPerSecond;
        if (isHedge || steppedTime == fogTime) return;
        fogTime = steppedTime;
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        if (isHedge) return;
        float length = StripLength, breadth = StripBreadth;
        float radius = breadth * .34f;
        for (int i = 0; i < 4; i++)
        {
            // The sine keeps the centre at least one radius from both ends, so the circle stays on
            // the strip; the differing factors of i spread the four circles out.
            float along = length / 2 + (length / 2 - radius) * MathF.Sin(fogTime * .25f + i * 1.9f);
            float across = breadth / 2 + (breadth / 2 - radius - 4) * MathF.Cos(fogTime * .19f + i * 2.6f);
            pen.Circle(isRow ? new(along, across) : new(across, along), radius, fog);
        }
    }

    public void Unravel() => Start(PlayUnravel());

    private Steps PlayUnravel()
    {
        yield return Tween(UnravelTime, t =>
        {
            // The strip slides 40% of its length to the left, or upwards for a column, while it
            // fades.
            var path = isRow ? new Vector2(-ActualSize.X, 0) : new Vector2(0, -ActualSize.Y);
            Opacity = 1 - t;
            Translation = path * .4f * t;
        }, Ease.In);
        Remove();
    }
}
