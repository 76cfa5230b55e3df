using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The scene of a climb: poles that stand on each other, and the vessel that climbs beside them.</summary>
public abstract class ClimbScene<TPole, TVessel> : Node where TPole : ClimbPole where TVessel : Node, new()
{
    private const float UnderGround = 330;
    /// <summary>
    /// In a small picture: where the vessel is, as a part of the height from below. Beside a card it is lower, so that
    /// the next milestone is seen, too.
    /// </summary>
    private float Middle => PictureWindow.IsEnlarged(ActualSize.X) ? .33f : .44f;
    /// <summary>
    /// The height that title and time cover, and with <see cref="Below"/> the height that the buttons cover. Both are
    /// divided by the scale, because those don't grow with the scene.
    /// </summary>
    private float Above => 480 / Scale;
    private float Below => 270 / Scale;
    /// <summary>How far the vessel reaches up and down from its position.</summary>
    private const float VesselUp = 290, VesselDown = 130;
    /// <summary>The height of the whole scene above the ground.</summary>
    private readonly float sky;
    /// <summary>Moves the vessel up and down. The vessel itself only sways.</summary>
    private readonly Node carrier = new() { Anchor = Place.TopLeft, Order = 1 };
    private readonly Node way = new() { Width = Length.Fill };
    private readonly ClimbScroller reel = new() { Width = Length.Fill, Height = Length.Fill };
    /// <summary>
    /// The scroll position that the scene has chosen, and how far from there the player has left the view.
    /// </summary>
    private float stood, aside;
    /// <summary>True if the scene has already been shown at the window's current size.</summary>
    private bool isPlaced;

    public ClimbColumn Column { get; }
    /// <summary>Everything that stands at a certain height and moves through the view.</summary>
    protected Node World { get; } = new() { Width = Length.Fill, Anchor = Place.TopLeft };

    public IReadOnlyList<TPole> Poles { get; }
    public TVessel Vessel { get; } = new();

    /// <summary>The height of the vessel above the ground.</summary>
    public float Altitude { get; private set; }
    /// <summary>The height of the milestone at which the view looks. The pole below it is visible, too.</summary>
    public float Goal { get; private set; }
    /// <summary>How far the view has moved up to the last milestone, from 0 to 1.</summary>
    public float Preview { get; set; }
    /// <summary>
    /// True for a small picture in a popup: the view stays with the vessel, and less of the ground is seen.
    /// </summary>
    public bool IsSmall { protected get; init; }

    /// <param name="goal">The index of the milestone at which the view looks.</param>
    /// <param name="overTop">The height of the scene above the last milestone.</param>
    protected ClimbScene(
        ClimbColumn column, float altitude, int goal, Node ground, float overTop, Func<int, TPole> pole)
    {
        (Column, Altitude, Goal, sky) = (column, altitude, column.MilestoneOf(goal), column.Top + overTop);
        Width = Length.Fill;
        Height = Length.Fill;
        Clips = true;
        World.Height = sky + ClimbColumn.GroundDepth;
        World.Add(ground).Offset = V(0, sky);
        Poles = [.. Enumerable.Range(0, column.Poles).Select(i => World.Add(pole(i)))];
        for (int i = 0; i < Poles.Count; i++) Poles[i].Order = -i;
        World.Add(carrier).Add(Vessel);
        Add(reel).Add(way).Add(World);
    }

    protected override void OnArranged()
    {
        isPlaced = false;
        PlaceWorld();
    }

    protected override void Update(float delta)
    {
        PlaceWorld();
        if (!isPlaced) foreach (var pole in Poles) pole.EndFade();
        isPlaced = true;
    }

    private void PlaceWorld()
    {
        float foot = IsSmall ? 110 : UnderGround, half = IsSmall ? ActualSize.Y * Middle : Below + FreeHeight / 2;
        float rise = Column.Top - half + foot, view = IsSmall ? Altitude : View;
        float highest = MathF.Max(Column.Top + FreeHeight / 5 - half, -foot);
        way.Height = ActualSize.Y + highest + foot;
        World.Translation = V(0, ActualSize.Y + highest - sky);
        Follow(highest - MathF.Max(view + (Column.Top - view) * Preview - half, -foot) + aside);
        float camera = highest - reel.ScrollOffset;
        carrier.Translation = V(XAt(VesselAt(Altitude)), sky - Altitude);
        for (int i = 0; i < Poles.Count; i++)
        {
            Poles[i].Offset = V(XAt(PoleAt(i)), sky - Column.FootOf(i + 1));
            Poles[i].Progress = Column.PartOf(i, Lit);
            Poles[i].IsClear = IsSmall || IsClearAt(i, ActualSize.Y + camera - Column.FootOf(i + 1));
        }
        MoveBackground(camera, rise > 0 ? Math.Clamp((camera + foot) / rise, 0, 1) : 0);
    }

    /// <summary>
    /// Moves the view along with what moves by itself. Otherwise the view stays where the player has pulled it.
    /// </summary>
    private void Follow(float to)
    {
        if (reel.IsFree && to == stood) return;
        stood = to;
        if (reel.ScrollOffset != to) reel.ScrollOffset = to;
    }

    /// <summary>
    /// Returns the horizontal position for a part of the width. A small picture may be wider than its content, which
    /// then stays in the middle.
    /// </summary>
    private float XAt(float part) =>
        IsSmall ? ActualSize.X / 2 + PictureWindow.StandardWidth * (part - .5f) : ActualSize.X * part;

    /// <summary>The height that is free between the time and the button.</summary>
    private float FreeHeight => ActualSize.Y - Above - Below;
    private float PoleTall => Column.FootOf(1) - Column.FootOf(0);

    /// <summary>
    /// The height that is in the middle of the view. The view shows the whole pole that the vessel has reached, with
    /// the milestones at both its ends. On the last pole it moves up with the vessel, until everything above the last
    /// milestone is in sight.
    /// </summary>
    private float View
    {
        get
        {
            float pole = Goal - PoleTall / 2, climbed = Column.PartOf(Column.Poles - 1, Altitude);
            float last = Math.Clamp(1 - (Column.Top - Goal) / PoleTall, 0, 1);
            float high = (Altitude + Goal) / 2 + FreeHeight / 5 * climbed;
            float view = MathF.Min(pole + (high - pole) * last, Altitude - VesselDown + FreeHeight / 2);
            return MathF.Max(view, Altitude + VesselUp - FreeHeight / 2);  // the vessel is always visible
        }
    }

    /// <summary>
    /// True if the milestone is completely visible. It has to vanish before a card or a button covers a part of it. The
    /// next milestone always stays.
    /// </summary>
    /// <param name="top">The top of the pole, measured downwards from the upper edge of the view.</param>
    private bool IsClearAt(int index, float top)
    {
        const float Near = 40;
        var (from, to) = Poles[index].Reach;
        return MathF.Abs(Column.FootOf(index + 1) - Goal) < PoleTall / 2
            || top + from > Above - Near && top + to < ActualSize.Y - Below + Near;
    }

    /// <summary>The horizontal position of a pole, as a part of the width.</summary>
    protected virtual float PoleAt(int index) => .28f;
    /// <summary>The horizontal position of the vessel at this height, as a part of the width.</summary>
    protected virtual float VesselAt(float altitude) => .71f;

    /// <summary>The height up to which the lights of the levels are on.</summary>
    protected virtual float Lit => Altitude;

    /// <summary>Moves the background. What is far away moves less.</summary>
    /// <param name="camera">The height of the lower edge of the view above the ground.</param>
    /// <param name="climb">The position of the view: 0 at the ground, 1 at the last milestone.</param>
    protected abstract void MoveBackground(float camera, float climb);

    /// <summary>Adds to an animation that the vessel moves up or down, and the view with it.</summary>
    /// <param name="goal">The index of the milestone at which the view looks afterwards.</param>
    protected Clip Move(Clip clip, float start, float seconds, float to, int goal, Curve curve)
    {
        var (from, seen, next) = (Altitude, Goal, Column.MilestoneOf(goal));
        return clip.Track(start, start + seconds,
            t => (Altitude, Goal) = (from + (to - from) * t, seen + (next - seen) * t), curve);
    }

    /// <summary>Creates an animation that moves the view to another milestone.</summary>
    public Clip LookAt(int goal)
    {
        var (seen, next, from) = (Goal, Column.MilestoneOf(goal), aside + reel.ScrollOffset - stood);
        return new Clip("the view goes on").Track(0, .8f,
            t => (Goal, aside) = (seen + (next - seen) * t, from * (1 - t)), Ease.InOut);
    }
}
