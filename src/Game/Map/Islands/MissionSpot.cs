namespace Zimoweave;

/// <summary>How a mission's place looks: a pale mosaic, partly finished, or alive.</summary>
public enum MissionSpotLook { Closed, Open, Solved }

/// <summary>
/// A mission's place on the map. All its looks are made from one drawing. Closed: a pale mosaic of cells. Open: the
/// cells turn into the real picture from the ground upwards, as the player wins levels. Solved: the real picture, with
/// everything that moves.
/// </summary>
public sealed class MissionSpot : Node
{
    /// <summary>
    /// The share of the real picture that an open place shows at most. The cells at the top stay pale until the mission
    /// is solved.
    /// </summary>
    private const float MaxOpenShare = .7f;

    private readonly PicturePart[] parts;
    private readonly float halfWidth, pictureHeight;
    private Mosaic? mosaic;
    private Node? aliveNode;

    /// <summary>What appears when the place is solved: smoke, bees, a crab.</summary>
    public Node[] PartsWhenSolved { get; init; } = [];
    /// <summary>The middle of the sign that the map shows at the place: a lock, a count, a star.</summary>
    public Vector2 SignPosition { get; init; } = V(0, 46);
    /// <summary>The top of the place, where a speech bubble or a hand points.</summary>
    public Vector2 Top => V(0, -pictureHeight);
    /// <summary>The area that the place takes up on the island.</summary>
    public Rect Frame => new(Offset.X - halfWidth * 1.15f, Offset.Y - pictureHeight * 1.08f,
        Offset.X + halfWidth * 1.15f, Offset.Y + 40);
    /// <summary>The area of the place on the screen.</summary>
    public Rect ScreenArea
    {
        get
        {
            Vector2 a = ToScreen(V(-halfWidth, -pictureHeight)), b = ToScreen(V(halfWidth, 0));
            return new(a.X, a.Y, b.X, b.Y);
        }
    }
    /// <summary>The area of the sign on the island.</summary>
    internal Rect SignArea => Rect.Create(Offset.X + SignPosition.X - 84, Offset.Y + SignPosition.Y - 34, 168, 68);
    public MissionSpotLook Look { get; private set; }
    public Action? OnTap { get; set; }
    /// <summary>
    /// Called again and again while cells fall into place. The count rises, so that the sounds can rise like a scale.
    /// </summary>
    public Action<int>? OnCellLanded { get; set; }

    public MissionSpot(float x, float y, float width, float height, params PicturePart[] parts)
    {
        this.parts = parts;
        halfWidth = width / 2;
        pictureHeight = height;
        Offset = V(x, y);
        Anchor = Place.TopLeft;
        Size = 0;
        Order = (int)y;  // lower places are drawn in front of higher ones
    }

    protected override void OnEnter()
    {
        if (mosaic == null && aliveNode == null) Show(MissionSpotLook.Closed);
    }

    /// <param name="doneShare">The finished share of an open place's mission, from 0 to 1.</param>
    public void Show(MissionSpotLook look, float doneShare = 0)
    {
        Look = look;
        if (look == MissionSpotLook.Solved)
        {
            BringToLife();
            return;
        }
        aliveNode?.Active = false;
        mosaic ??= Add(new Mosaic(parts, halfWidth, pictureHeight), 0);
        mosaic.Show(look == MissionSpotLook.Open, look == MissionSpotLook.Open ? doneShare * MaxOpenShare : 0);
    }

    internal Task PaintAhead(float scale) => mosaic?.PaintAhead(scale) ?? Task.CompletedTask;

    /// <summary>Draws the place into a larger picture, finished but without motion.</summary>
    public void DrawInto(SKCanvas canvas)
    {
        foreach (var part in parts) part.DrawAtRest(canvas);
    }

    /// <summary>Lets light run over the mosaic, then opens the place.</summary>
    public Routine Open(float doneShare = 0) => Start(ShineAndOpen(doneShare));
    /// <summary>Lets more cells fall into place, up to this share of the mission.</summary>
    public Routine Grow(float doneShare) => Start(GrowMosaic(doneShare * MaxOpenShare));
    /// <summary>Lets the last cells fall into place, then brings the place to life.</summary>
    public Routine Solve() => Start(PlaySolving());
    /// <summary>Bounces a little, as an answer to a tap.</summary>
    public void Bounce() => Pulse(.45f, growth: .05f, swings: 2);

    private Steps ShineAndOpen(float doneShare)
    {
        Show(MissionSpotLook.Closed);
        try { yield return mosaic!.Shine(.9f); }
        finally { Show(MissionSpotLook.Open, doneShare); }
    }

    private Steps GrowMosaic(float pictureShare)
    {
        if (mosaic != null && Look == MissionSpotLook.Open) yield return mosaic.Grow(pictureShare, OnCellLanded);
    }

    private Steps PlaySolving()
    {
        if (Look == MissionSpotLook.Closed) Show(MissionSpotLook.Open, 1);
        ActivateAliveNode().Opacity = 0;  // invisible, but already painted while the cells fall
        try
        {
            yield return null;
            if (mosaic != null)
            {
                yield return mosaic.Grow(1, OnCellLanded);
                yield return mosaic.Shine(.35f);
            }
        }
        finally { Show(MissionSpotLook.Solved); }
        var cells = Add(new Particles { Anchor = Place.TopLeft, Gravity = 900 });
        cells.Burst(V(0, -pictureHeight * .6f), 46, 620, 26, 1.3f, Materials.Cell, Materials.Next, Materials.White,
            Materials.Lamp);
        yield return Tween(.6f, t => aliveNode!.Scale = 1 + .09f * t, Ease.Punch(3));
        yield return Wait.Seconds(1);
        cells.Remove();
    }

    private void BringToLife()
    {
        mosaic?.Remove();
        mosaic = null;
        ActivateAliveNode().Opacity = 1;
    }

    private Node ActivateAliveNode()
    {
        if (aliveNode == null)
        {
            Node[] allParts = [.. parts, .. PartsWhenSolved];
            var node = new Node { Anchor = Place.TopLeft, AppearsWhenPainted = true, Children = allParts };
            aliveNode = Add(node, 0);
        }
        aliveNode.Active = true;
        return aliveNode;
    }

    /// <summary>
    /// True if a character at this point of the island would be hidden behind the place. Known only until the place is
    /// solved.
    /// </summary>
    internal bool Hides(Vector2 position) => position.Y < Offset.Y && mosaic?.HasCellAt(position - Offset) == true;

    protected override bool Covers(Vector2 p) =>
        MathF.Abs(p.X) < halfWidth && p.Y > -pictureHeight && p.Y < 30
        || SignArea.Contains(p.X + Offset.X, p.Y + Offset.Y);

    protected override bool OnTouch(Touch touch)
    {
        if (OnTap == null) return false;
        if (touch.IsTap)
        {
            Bounce();
            OnTap();
        }
        return true;
    }

    protected override bool IsClickable => OnTap != null;
}
