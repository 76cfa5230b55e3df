using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Poles one upon the other, and what climbs beside them.</summary>
public abstract class ClimbScene<TPole, TVessel> : Node where TPole : ClimbPole where TVessel : Node, new()
{
    private const float UnderGround = 330;
    /// <summary>So much of a small window lies below what climbs; beside a card one sees what is next, too.</summary>
    private float Middle => PictureWindow.LiesAside(Extent.X) ? .33f : .44f;
    /// <summary>So much lies under the title and the time, and under the buttons: those don't grow with it.</summary>
    private float Above => 480 / Scale;
    private float Below => 270 / Scale;
    /// <summary>So far what climbs reaches up and down.</summary>
    private const float VesselUp = 290, VesselDown = 130;
    /// <summary>From the ground to the upper end of everything.</summary>
    private readonly float sky;
    /// <summary>Takes what climbs along: that sways by itself.</summary>
    private readonly Node carrier = new() { Anchor = Place.TopLeft, Order = 1 };
    private readonly Node way = new() { Width = Length.Fill };
    private readonly ClimbReel reel = new() { Width = Length.Fill, Height = Length.Fill };
    /// <summary>Where the view stands by itself, and how far from there the player has left it.</summary>
    private float stood, aside;
    /// <summary>In this window it stood already when it was seen last.</summary>
    private bool isPlaced;

    public ClimbColumn Column { get; }
    /// <summary>What stands at a height, and goes by.</summary>
    protected Node World { get; } = new() { Width = Length.Fill, Anchor = Place.TopLeft };

    public IReadOnlyList<TPole> Poles { get; }
    public TVessel Vessel { get; } = new();

    /// <summary>Of what climbs, over the ground.</summary>
    public float Altitude { get; private set; }
    /// <summary>The view shows the pole up to the milestone at this height.</summary>
    public float Goal { get; private set; }
    /// <summary>How far the view has gone up to the last milestone.</summary>
    public float Preview { get; set; }
    /// <summary>In a small window the view stays with what climbs, and less of the ground is seen.</summary>
    public bool IsSmall { protected get; init; }

    /// <param name="goal">The number of the milestone on which one looks.</param>
    /// <param name="overTop">There is so much above the last milestone.</param>
    protected ClimbScene(
        ClimbColumn column, float altitude, int goal, Node ground, float overTop, Func<int, TPole> pole)
    {
        (Column, Altitude, Goal, sky) = (column, altitude, column.MilestoneOf(goal), column.Top + overTop);
        (Width, Height, Clips) = (Length.Fill, Length.Fill, true);
        World.Height = sky + ClimbColumn.Deep;
        World.Add(ground).Offset = V(0, sky);
        Poles = [.. Enumerable.Range(0, column.Poles).Select(i => World.Add(pole(i)))];
        for (int i = 0; i < Poles.Count; i++) Poles[i].Order = -i;
        World.Add(carrier).Add(Vessel);
        Add(reel).Add(way).Add(World);
    }

    protected override void OnArranged()
    {
        isPlaced = false;
        Stand();
    }

    protected override void Update(float delta)
    {
        Stand();
        if (!isPlaced) foreach (var pole in Poles) pole.EndFade();
        isPlaced = true;
    }

    private void Stand()
    {
        float foot = IsSmall ? 110 : UnderGround, half = IsSmall ? Extent.Y * Middle : Below + Free / 2;
        float rise = Column.Top - half + foot, view = IsSmall ? Altitude : View;
        float highest = MathF.Max(Column.Top + Free / 5 - half, -foot);
        way.Height = Extent.Y + highest + foot;
        World.Shift = V(0, Extent.Y + highest - sky);
        Follow(highest - MathF.Max(view + (Column.Top - view) * Preview - half, -foot) + aside);
        float camera = highest - reel.At;
        carrier.Shift = V(Across(VesselAt(Altitude)), sky - Altitude);
        for (int i = 0; i < Poles.Count; i++)
        {
            Poles[i].Offset = V(Across(PoleAt(i)), sky - Column.FootOf(i + 1));
            Poles[i].Progress = Column.PartOf(i, Lit);
            Poles[i].IsClear = IsSmall || IsClearAt(i, Extent.Y + camera - Column.FootOf(i + 1));
        }
        PassBy(camera, rise > 0 ? Math.Clamp((camera + foot) / rise, 0, 1) : 0);
    }

    /// <summary>What moves by itself takes the view along; else that stays where the player has pulled it.</summary>
    private void Follow(float to)
    {
        if (reel.IsFree && to == stood) return;
        stood = to;
        if (reel.At != to) reel.At = to;
    }

    /// <summary>A window may be wider than what it has to show.</summary>
    private float Across(float part) =>
        IsSmall ? Extent.X / 2 + PictureWindow.Wide * (part - .5f) : Extent.X * part;

    /// <summary>Between the time and the button.</summary>
    private float Free => Extent.Y - Above - Below;
    private float PoleTall => Column.FootOf(1) - Column.FootOf(0);

    /// <summary>
    /// What is seen in the middle: the whole pole on which one is, with the milestones at both its ends. On the last
    /// one the view goes up with what climbs, until what lies above it all is in sight.
    /// </summary>
    private float View
    {
        get
        {
            float pole = Goal - PoleTall / 2, climbed = Column.PartOf(Column.Poles - 1, Altitude);
            float last = Math.Clamp(1 - (Column.Top - Goal) / PoleTall, 0, 1);
            float high = (Altitude + Goal) / 2 + Free / 5 * climbed;
            float view = MathF.Min(pole + (high - pole) * last, Altitude - VesselDown + Free / 2);
            return MathF.Max(view, Altitude + VesselUp - Free / 2);                     // what climbs is always seen
        }
    }

    /// <summary>A milestone is gone before a card or a button covers a part of it. The next one always stays.</summary>
    /// <param name="top">Of the pole, below the upper edge of the view.</param>
    private bool IsClearAt(int index, float top)
    {
        const float Near = 40;
        var (from, to) = Poles[index].Reach;
        return MathF.Abs(Column.FootOf(index + 1) - Goal) < PoleTall / 2
            || top + from > Above - Near && top + to < Extent.Y - Below + Near;
    }

    /// <summary>How far from the left a pole stands, of the whole width.</summary>
    protected virtual float PoleAt(int index) => .28f;
    /// <summary>How far from the left the way up leads at this height.</summary>
    protected virtual float VesselAt(float altitude) => .71f;

    /// <summary>Up to here the levels' lights are on.</summary>
    protected virtual float Lit => Altitude;

    /// <summary>What lies far behind moves less.</summary>
    /// <param name="camera">The lower edge of the view, over the ground.</param>
    /// <param name="climb">0: at the ground; 1: at the last milestone.</param>
    protected abstract void PassBy(float camera, float climb);

    /// <summary>Up or down, and the view with it.</summary>
    /// <param name="goal">The number of the milestone on which one looks then.</param>
    protected Clip Move(Clip clip, float start, float seconds, float to, int goal, Curve curve)
    {
        var (from, seen, next) = (Altitude, Goal, Column.MilestoneOf(goal));
        return clip.Track(start, start + seconds,
            t => (Altitude, Goal) = (from + (to - from) * t, seen + (next - seen) * t), curve);
    }

    /// <summary>The view goes on to another milestone.</summary>
    public Clip LookAt(int goal)
    {
        var (seen, next, from) = (Goal, Column.MilestoneOf(goal), aside + reel.At - stood);
        return new Clip("the view goes on").Track(0, .8f,
            t => (Goal, aside) = (seen + (next - seen) * t, from * (1 - t)), Ease.InOut);
    }
}
