namespace Zimoweave;

/// <summary>
/// What stands in front of a landscape: nothing, a board with Zimo on it, or a board with several figures.
/// </summary>
internal enum Foreground { None, Board, Crowd }

/// <summary>
/// The base class of the landscapes behind boards and screens. Each has three layers: far things in the haze above the
/// board, a middle that wide screens show beside the board, and near things in the lower corners. The ground stays
/// plain behind Zimo and the buttons. Wherever a method takes a side, 0 is the left and 1 the right.
/// </summary>
internal abstract partial class Landscape
{
    private static readonly Dictionary<string, Func<Landscape>> landscapes = new()
    {
        ["meadow"] = () => new Meadow(), ["snow"] = () => new Snowfield(), ["desert"] = () => new Desert(),
        ["beach"] = () => new Beach(), ["reef"] = () => new SeaFloor(), ["stage"] = () => new ShowStage(),
        ["kitchen"] = () => new CookingPlace(), ["parlour"] = () => new Parlour(),
    };

    protected ClayPen c = null!;
    protected Scenery scenery = null!;
    protected float FullWidth, Horizon, Bottom;
    /// <summary>The width that is visible, from the left. A card covers the rest.</summary>
    protected float VisibleWidth;
    private bool isBare;
    private Foreground foreground;
    /// <summary>How much darker near things are at night.</summary>
    private float darkness;
    private readonly Random random = new(7);

    public static void Paint(SKCanvas canvas, Scenery scenery, Vector2 size, float horizon, bool isBare,
        Foreground foreground, float visibleWidth = 0)
    {
        var landscape = landscapes.GetValueOrDefault(scenery.Ground, landscapes["meadow"])();
        scenery.Sky[0].ToHsl(out _, out _, out float lightness);
        bool isNight = lightness < 45;
        landscape.c = new ClayPen(canvas, isNight ? TimesOfDay.Night.Light : Light.Noon);
        landscape.scenery = scenery;
        landscape.FullWidth = size.X;
        landscape.Horizon = horizon;
        landscape.Bottom = size.Y;
        landscape.isBare = isBare;
        landscape.foreground = foreground;
        landscape.darkness = isNight ? .16f : 0;
        landscape.VisibleWidth = visibleWidth > 0 ? visibleWidth : size.X;
        landscape.Paint();
    }

    protected bool IsTablet => FullWidth > WindowShape.Tablet;
    /// <summary>Returns the y of a point on the ground: fraction 0 is the horizon, 1 the bottom.</summary>
    protected float GroundY(float fraction) => Horizon + (Bottom - Horizon) * fraction;
    /// <summary>The colour in which far things fade.</summary>
    protected virtual Color Haze =>
        scenery.Sky[(scenery.Sky.Length - 1) / 2].Mix(scenery.Sky[scenery.Sky.Length / 2], .45f);

    protected abstract void DrawFarLayer();
    /// <summary>Draws the ground behind the board and beside it.</summary>
    protected virtual void DrawMiddleLayer() { }
    protected abstract void DrawNearLayer();
    /// <summary>Returns the y of the ground where the landmarks stand.</summary>
    protected abstract float FarGroundY(float x);
    /// <summary>The width on each side where something, such as a curtain, covers the sky.</summary>
    protected virtual float CurtainWidth => 0;
    /// <summary>True if trees from the foreground also stand beside the landmark on this side.</summary>
    protected virtual bool HasTrees(int side) => true;

    private void Paint()
    {
        DrawSky();
        DrawFloatingThings();
        DrawFarLayer();
        DrawLandmarks();
        DrawMiddleLayer();
        DrawNearLayer();
        if (HasLargeLandmarks) DrawLargeLandmarks();
        else if (IsTablet) DrawThingsBeside();
        if (!isBare) DrawCorners();
    }

    protected virtual void DrawSky()
    {
        // The palest part is narrow, because Zimo's white head is hard to see in front of it.
        using var shader = Fill.VerticalGradient(scenery.Sky, 0, Horizon + 40,
            positions: [.. scenery.Sky.Select((_, i) => MathF.Pow(i / (scenery.Sky.Length - 1f), .45f))]);
        using var paint = new SKPaint { Shader = shader };
        c.Canvas.DrawRect(new Rect(0, 0, FullWidth, Horizon + 140), paint);  // the ground covers the rest
        c.Glow(V(FullWidth * .12f, 40), 700, scenery.Cloud.Fade(darkness > 0 ? .2f : .42f));
    }

    /// <summary>
    /// Draws a hill: light along its crest, a richer colour further down, and a shadow on what is behind.
    /// </summary>
    /// <param name="height">The height over which the colour changes.</param>
    /// <param name="coveredFrom">The y from which other things cover the hill. 0: the bottom of the picture.</param>
    protected void DrawHill(HillLine hill, Color crest, Color below, float height, float shine = .6f,
        float coveredFrom = 0)
    {
        hill.DrawFade(c.Canvas, below.Darker().Mix(c.Light.Shade, .25f).Fade(.26f), -54, 4);
        using var body = hill.AreaBelow(coveredFrom > 0 ? coveredFrom : Bottom + 4);
        using var shader = Fill.VerticalGradient([crest, below], hill.Top, hill.Y + height);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        c.Canvas.DrawPath(body, paint);
        hill.DrawFade(c.Canvas, crest.Lighter().Fade(shine * .9f), 66, 3);
        hill.DrawFade(c.Canvas, crest.Lighter().Fade(shine), 13, 2);
    }
}
