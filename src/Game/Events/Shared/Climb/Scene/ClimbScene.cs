namespace Zimoweave;

/// <summary>The scene of a climb: poles that stand on each other, and the vessel that climbs beside them.</summary>
public abstract class ClimbScene<TPole, TVessel> : Node where TPole : ClimbPole where TVessel : Node, new()
{
    /// <summary>How much of the ground can be seen when the view is as low as possible.</summary>
    private const float VisibleGround = 330, VisibleGroundIfSmall = 110;
    /// <summary>How far the vessel reaches up and down from its position.</summary>
    private const float VesselUp = 290, VesselDown = 130;

    /// <summary>The height of the whole scene above the ground.</summary>
    private readonly float skyHeight;
    /// <summary>Moves the vessel up and down. The vessel itself only sways.</summary>
    private readonly Node vesselCarrier = new() { Anchor = Place.TopLeft, Order = 1 };
    private readonly Node scrollContent = new() { Width = Length.Fill };
    private readonly ClimbScroller scroller = new() { Size = Length.Fill };
    /// <summary>
    /// The scroll position that the scene has chosen, and how far from there the player has left the view.
    /// </summary>
    private float followedOffset, playerOffset;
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
    public float GoalHeight { get; private set; }
    /// <summary>How far the view has moved up to the last milestone, from 0 to 1.</summary>
    public float Preview { get; set; }
    /// <summary>
    /// True for a small picture in a popup: the view stays with the vessel, and less of the ground is seen.
    /// </summary>
    public bool IsSmall { protected get; init; }

    /// <param name="goal">The index of the milestone at which the view looks.</param>
    /// <param name="spaceAboveTop">The height of the scene above the last milestone.</param>
    protected ClimbScene(
        ClimbColumn column, float altitude, int goal, Node ground, float spaceAboveTop, Func<int, TPole> makePole)
    {
        Column = column;
        Altitude = altitude;
        GoalHeight = column.MilestoneHeightOf(goal);
        skyHeight = column.Top + spaceAboveTop;
        Size = Length.Fill;
        Clips = true;
        World.Height = skyHeight + ClimbColumn.GroundDepth;
        World.Add(ground).Offset = V(0, skyHeight);
        Poles = [.. Enumerable.Range(0, column.Poles).Select(i => World.Add(makePole(i)))];
        for (int i = 0; i < Poles.Count; i++) Poles[i].Order = -i;
        World.Add(vesselCarrier).Add(Vessel);
        Add(scroller).Add(scrollContent).Add(World);
    }

    // ---- what each climb may define
    /// <summary>The horizontal position of a pole, as a fraction of the width.</summary>
    protected virtual float PoleX(int index) => .28f;
    /// <summary>The horizontal position of the vessel at this height, as a fraction of the width.</summary>
    protected virtual float VesselX(float altitude) => .71f;

    /// <summary>The height up to which the lights of the levels are on.</summary>
    protected virtual float LitHeight => Altitude;

    /// <summary>
    /// In a small picture: where the vessel is, as a fraction of the height from below. Beside a card it is lower, so
    /// that the next milestone is seen, too.
    /// </summary>
    protected virtual float SmallViewMiddle => PictureWindow.IsEnlarged(ActualSize.X) ? .33f : .44f;

    /// <summary>Moves the background. What is far away moves less.</summary>
    /// <param name="camera">The height of the lower edge of the view above the ground.</param>
    /// <param name="climb">The position of the view: 0 at the ground, 1 at the last milestone.</param>
    protected abstract void MoveBackground(float camera, float climb);

    // ---- animations
    /// <summary>Adds to an animation that the vessel moves up or down, and the view with it.</summary>
    /// <param name="goal">The index of the milestone at which the view looks afterwards.</param>
    protected Clip Move(Clip clip, float start, float seconds, float to, int goal, Curve curve)
    {
        float from = Altitude, oldGoal = GoalHeight, newGoal = Column.MilestoneHeightOf(goal);
        return clip.Track(start, start + seconds, t =>
        {
            Altitude = from + (to - from) * t;
            GoalHeight = oldGoal + (newGoal - oldGoal) * t;
        }, curve);
    }

    /// <summary>Creates an animation that moves the view to another milestone.</summary>
    public Clip LookAt(int goal)
    {
        float oldGoal = GoalHeight, newGoal = Column.MilestoneHeightOf(goal);
        float scrolled = playerOffset + scroller.ScrollOffset - followedOffset;
        return new Clip("the view goes on").Track(0, .8f, t =>
        {
            GoalHeight = oldGoal + (newGoal - oldGoal) * t;
            playerOffset = scrolled * (1 - t);
        }, Ease.InOut);
    }

    // ---- placing everything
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
        // A position of the camera is the height of the view's lower edge above the ground.
        float lowestCamera = -(IsSmall ? VisibleGroundIfSmall : VisibleGround);
        float middle = IsSmall ? ActualSize.Y * SmallViewMiddle : CoveredBelow + FreeHeight / 2;
        float highestCamera = MathF.Max(Column.Top + FreeHeight / 5 - middle, lowestCamera);
        float focus = IsSmall ? Altitude : WatchedHeight;
        focus += (Column.Top - focus) * Preview;

        float scrollRange = highestCamera - lowestCamera;
        // The layout rounds sizes to whole pixels. If that made the list too short, it would pull the view back from
        // its end in every frame.
        if (scrollRange > 0) scrollRange += 1 / App.Current.PixelScale;
        scrollContent.Height = ActualSize.Y + scrollRange;
        World.Translation = V(0, ActualSize.Y + highestCamera - skyHeight);
        Follow(highestCamera - MathF.Max(focus - middle, lowestCamera) + playerOffset);
        float camera = highestCamera - scroller.ScrollOffset;
        vesselCarrier.Translation = V(XAt(VesselX(Altitude)), skyHeight - Altitude);
        for (int i = 0; i < Poles.Count; i++)
        {
            float top = Column.FootHeightOf(i + 1);
            Poles[i].Offset = V(XAt(PoleX(i)), skyHeight - top);
            Poles[i].Progress = Column.PoleProgress(i, LitHeight);
            Poles[i].IsMilestoneVisible = IsSmall || IsMilestoneVisibleAt(i, ActualSize.Y + camera - top);
        }
        float climbHeight = Column.Top - middle - lowestCamera;
        MoveBackground(camera, climbHeight > 0 ? Math.Clamp((camera - lowestCamera) / climbHeight, 0, 1) : 0);
    }

    /// <summary>
    /// Moves the view along with what moves by itself. If nothing moves, the view stays where the player has pulled it.
    /// </summary>
    private void Follow(float offset)
    {
        if (scroller.CanScroll && offset == followedOffset) return;
        followedOffset = offset;
        if (scroller.ScrollOffset != offset) scroller.ScrollOffset = offset;
    }

    /// <summary>
    /// Returns the horizontal position for a fraction of the width. A small picture may be wider than its content,
    /// which then stays in the middle.
    /// </summary>
    private float XAt(float fraction) =>
        IsSmall ? ActualSize.X / 2 + PictureWindow.StandardWidth * (fraction - .5f) : ActualSize.X * fraction;

    private float PoleHeight => Column.FootHeightOf(1) - Column.FootHeightOf(0);

    /// <summary>
    /// The height that title and time cover, and with <see cref="CoveredBelow"/> the height that the buttons cover.
    /// Both are divided by the scale, because those don't grow with the scene.
    /// </summary>
    private float CoveredAbove => 480 / Scale;
    private float CoveredBelow => 270 / Scale;
    /// <summary>The height that is free between the time and the button.</summary>
    private float FreeHeight => ActualSize.Y - CoveredAbove - CoveredBelow;

    /// <summary>
    /// The height that is in the middle of the view. The view shows the whole pole that the vessel has reached, with
    /// the milestones at both its ends. On the last pole it moves up with the vessel, until everything above the last
    /// milestone is in sight.
    /// </summary>
    private float WatchedHeight
    {
        get
        {
            float poleMiddle = GoalHeight - PoleHeight / 2;
            float climbedOnLastPole = Column.PoleProgress(Column.Poles - 1, Altitude);
            float onLastPole = (Altitude + GoalHeight) / 2 + FreeHeight / 5 * climbedOnLastPole;
            // This is 0 as long as the view looks at a lower pole, and grows to 1 while the view moves to the last one.
            float lastPoleShare = Math.Clamp(1 - (Column.Top - GoalHeight) / PoleHeight, 0, 1);
            float height = poleMiddle + (onLastPole - poleMiddle) * lastPoleShare;
            // The whole vessel is always visible.
            height = MathF.Min(height, Altitude - VesselDown + FreeHeight / 2);
            return MathF.Max(height, Altitude + VesselUp - FreeHeight / 2);
        }
    }

    /// <summary>
    /// True if the milestone is completely visible. It has to vanish before a card or a button covers a part of it. The
    /// next milestone always stays.
    /// </summary>
    /// <param name="top">The top of the pole, measured downwards from the upper edge of the view.</param>
    private bool IsMilestoneVisibleAt(int index, float top)
    {
        const float Tolerance = 40;
        bool isNext = MathF.Abs(Column.FootHeightOf(index + 1) - GoalHeight) < PoleHeight / 2;
        if (isNext) return true;
        var (from, to) = Poles[index].MilestoneSpan;
        bool isBelowTitle = top + from > CoveredAbove - Tolerance;
        bool isAboveButtons = top + to < ActualSize.Y - CoveredBelow + Tolerance;
        return isBelowTitle && isAboveButtons;
    }
}
