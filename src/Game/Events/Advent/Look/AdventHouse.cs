using static Zimoweave.AdventPlan;

namespace Zimoweave;

/// <summary>
/// The house of the calendar on a snowy evening. Its padding is the space that the popup needs for other things, while
/// the sky fills the whole window. The house knows no rules: the popup tells it which windows are open, and which can
/// be opened.
/// </summary>
public sealed class AdventHouse : Node
{
    /// <summary>What the camera shows of the house when it has moved to a window.</summary>
    private const float ZoomedWidth = 432, ZoomedHeight = 724;
    private readonly AdventPlan plan;
    private readonly Camera camera;
    private readonly Node[] garlands;
    private readonly Node star;
    private readonly WinterGarden garden;
    private readonly NightVignette vignette;
    private readonly Zimo zimo = new(230) { Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = V(760, 1842) };
    private readonly Particles sparks = new() { Size = Length.Fill, Gravity = 300, Drag = 1.6f };
    /// <summary>The window to which the camera has moved. Null if it shows the whole house.</summary>
    private DayWindow? visitedWindow;
    private Tween? flight;

    public IReadOnlyList<DayWindow> Windows { get; }
    public DayWindow this[int day] => Windows.First(window => window.Day == day);

    /// <param name="days">The number of windows.</param>
    public AdventHouse(AdventLook look, int days)
    {
        plan = new AdventPlan(days);
        Size = Length.Fill;
        Clips = true;
        Windows = [.. plan.Windows.Select(w => new DayWindow(look, w.Day, w.Kind, w.Position, w.Tilt))];
        garlands = [MakeGableGarland(look), .. plan.Storeys.Select(storey => MakeStoreyGarland(look, storey))];
        star = MakePart(Middle, plan.Ridge - 52, 420, look, DrawStar);
        zimo.Play(ZimoAct.Idle);
        garden = new WinterGarden(look);
        float wallRadius = plan.HalfGableWidth + 98;
        var world = new Node
        {
            Size = 0, Anchor = Place.TopLeft,
            Children =
            [
                garden,
                MakePart(Middle, Ground, wallRadius, look, c => HouseWalls.DrawDoorstep(c, look, plan.HalfPlinthWidth)),
                .. plan.Storeys.Reverse().Select(storey => MakePart(storey.Middle.X, storey.Middle.Y, wallRadius, look,
                    c => HouseWalls.DrawStorey(c, look, storey))),
                .. MakeSmoke(look),
                MakePart(Middle, plan.Eaves, wallRadius, look,
                    c => HouseWalls.DrawGable(c, look, plan.HalfGableWidth, plan.GableWindowCount)),
                .. garlands, star, .. Windows, zimo,
            ],
        };
        camera = new Camera { Size = Length.Fill, FitArea = plan.Frame, Children = [world] };
        vignette = new NightVignette(look);
        Children =
        [
            new EveningSky(look) { IgnoresLayout = true }, camera, vignette,
            new WeatherEffectView(new("snow", WeatherMotion.Fall, 34, 27, 130, 30)), sparks,
        ];
        LitLamps = 0;
    }

    protected override void OnArranged()
    {
        var freeSize = ActualSize - V(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);
        var frame = plan.Frame;
        float zoom = MathF.Min(freeSize.X / frame.Width, freeSize.Y / frame.Height);
        // The garden is centred on the house. If the house stands to the side, the garden has to be wider.
        float gardenWidth = (ActualSize.X + MathF.Abs(Padding.Right - Padding.Left)) / zoom;
        float gardenTop = frame.MidY - (Padding.Top + freeSize.Y / 2) / zoom;
        garden.Show(Rect.Create(Middle - gardenWidth / 2, gardenTop, gardenWidth, ActualSize.Y / zoom));
        if (!flight.IsRunning && camera.FitArea != CameraArea) camera.FitArea = CameraArea;
    }

    /// <summary>Hides the windows, and Zimo in front of the door.</summary>
    public bool IsDeserted
    {
        set
        {
            zimo.Active = !value;
            foreach (var window in Windows) window.Active = !value;
        }
    }

    /// <summary>
    /// How many of the lamps along the house are lit, from the lowest ones to the star: from 0, none, to 1, all.
    /// </summary>
    public float LitLamps
    {
        get;
        set
        {
            field = value;
            // The garlands light up one after another from below, and then the star.
            float lit = value * (garlands.Length + 1);
            for (int i = 0; i < garlands.Length; i++)
                garlands[i].Opacity = Math.Clamp(lit - (garlands.Length - 1 - i), 0, 1);
            star.Opacity = Math.Clamp(lit - garlands.Length, 0, 1);
        }
    }

    /// <summary>What the camera shows: the whole house, or one window of it in the middle.</summary>
    private Rect CameraArea
    {
        get
        {
            var frame = plan.Frame;
            if (visitedWindow == null) return frame;
            float share = MathF.Min(ZoomedWidth / frame.Width, ZoomedHeight / frame.Height);
            float width = frame.Width * share, height = frame.Height * share;
            float zoom = (ActualSize.Y - Padding.Top - Padding.Bottom) / height;
            var center = visitedWindow.Offset - V((Padding.Right - Padding.Left) / 2 / zoom, 0);
            return Rect.Create(center.X - width / 2, center.Y - height / 2, width, height);
        }
    }

    /// <summary>Moves the camera to a window of the house, in a soft curve.</summary>
    public Tween ZoomIn(int day)
    {
        visitedWindow = this[day];
        vignette.FadeIn(.35f, after: .45f);
        return Fly(.9f);
    }

    public Tween ZoomOut()
    {
        visitedWindow = null;
        vignette.FadeOut(.35f);
        return Fly(.75f);
    }

    private Tween Fly(float seconds)
    {
        var from = camera.FitArea;
        float proportions = from.Height / from.Width;  // all areas that the camera shows have the same
        flight = Tween(seconds, t =>
        {
            var to = CameraArea;  // changes with the size of the app's window
            // The camera zooms at an even pace towards a fixed point, and swings a little downwards on the way.
            float width = from.Width * MathF.Pow(to.Width / from.Width, t), height = width * proportions;
            float remaining = from.Width == to.Width ? 1 - t : (width - to.Width) / (from.Width - to.Width);
            var center = V(float.Lerp(to.MidX, from.MidX, remaining), float.Lerp(to.MidY, from.MidY, remaining));
            center.Y += width * .12f * MathF.Sin(t * MathF.PI);
            camera.FitArea = Rect.Create(center.X - width / 2, center.Y - height / 2, width, height);
        }, Ease.InOut);
        return flight;
    }

    /// <summary>Lights all lamps on the last evening, from the door up to the star.</summary>
    public Tween LightUp() => Tween(2.4f, t =>
    {
        if (LitLamps < 1 && t >= 1) sparks.Burst(ToLocal(star.Center), 110, 1100, 26, 3, Palette.Confetti);
        LitLamps = t;
    }, Ease.Linear);

    private static PicturePart MakePart(float x, float y, float outerRadius, AdventLook look, Action<ClayPen> draw,
        Motion? motion = null) =>
        new(x, y, look.Light, draw, motion) { OuterRadius = outerRadius };

    /// <summary>Creates three puffs of smoke that rise from the chimney, one after another.</summary>
    private IEnumerable<Node> MakeSmoke(AdventLook look) => Enumerable.Range(0, 3).Select(i =>
        MakePart(Middle + 256, plan.Eaves - 478, 60, look,
            c => c.Ball(0, 0, 27 + i * 5, 24 + i * 4, new Color(0xFFC9C6F0).Fade(.8f), 12),
            Moves.Rise(210, 7, i / 3f)));

    /// <summary>Creates the lamps in the gable and along the roof.</summary>
    private PicturePart MakeGableGarland(AdventLook look)
    {
        float halfWidth = plan.HalfGableWidth;
        return MakePart(Middle, plan.Eaves - 192, halfWidth + 18, look, c =>
        {
            DrawLamps(c, look, halfWidth - 212, plan.Columns, 0);
            foreach (int side in new[] { -1, 1 })
                DrawCord(c, look, Polyline(V(side * halfWidth, 206), V(side * 26, -272)), 2 * plan.Columns, 0);
        });
    }

    /// <summary>Creates a string of lamps under the upper edge of a storey.</summary>
    private PicturePart MakeStoreyGarland(AdventLook look, Storey storey) =>
        MakePart(Middle, storey.Middle.Y - StoreyHeight / 2 + 14, storey.HalfWidth + 28, look,
            c => DrawLamps(c, look, storey.HalfWidth - 8, plan.Columns, storey.Number + 1));

    /// <summary>Draws lamps on a cord that hangs in several arcs.</summary>
    private static void DrawLamps(ClayPen c, AdventLook look, float halfWidth, int arcs, int firstColour)
    {
        float arcWidth = halfWidth * 2 / arcs;
        for (int arc = 0; arc < arcs; arc++)
        {
            float left = -halfWidth + arc * arcWidth;
            var cord = Arc(V(left, 0), V(left + arcWidth / 2, 34), V(left + arcWidth, 0));
            DrawCord(c, look, cord, 4, arc + firstColour);
        }
    }

    private static void DrawCord(ClayPen c, AdventLook look, SKPath cord, int lamps, int firstColour)
    {
        var colours = look.Accents.Select(colour => colour.Lighter()).ToArray();
        firstColour %= colours.Length;
        c.Bulbs(cord, LengthOf(cord) / (lamps + .01f), 11, [.. colours[firstColour..], .. colours[..firstColour]]);
    }

    private static void DrawStar(ClayPen c)
    {
        c.Blur(Disc(default, 150), 60, new Color(0xFFFFE08A).Fade(.7f));
        c.Beams(default, 400, 13, new Color(0xFFFFF0B0).Fade(.6f));
        c.Shape(Outlines.Star(62), Materials.Lamp, 12, 1);
    }
}
