namespace Zimoweave;

/// <summary>
/// The opponent's arm over the table. It stretches from the shoulder to a cell, taps, slides on to the next cell, and
/// goes back when there is nothing more to do.
/// </summary>
public sealed class DuelHand : Node
{
    private readonly DuelTable table;
    private readonly Node glove = new DuelGlove();
    private Tween? movement;
    private Vector2 relativeTip;
    /// <summary>How high the hand is above the table: 0 is on it. Below 0 it presses.</summary>
    private float lift;

    /// <summary>
    /// The position of the fingertip. It is stored relative to the table's size, so that the finger stays over its cell
    /// when the table is resized.
    /// </summary>
    private Vector2 Tip
    {
        get => relativeTip * ActualSize;
        set => relativeTip = value / ActualSize;
    }
    private Vector2 LiftedTip => Tip - V(0, 46 * lift);
    private Vector2 Shoulder => ToLocal(table.Rival.ShoulderPosition);
    /// <summary>Where the fingertip is when the arm isn't stretched.</summary>
    private Vector2 RestingTip => Shoulder + V(10, 60);

    /// <summary>True while the hand is over the table.</summary>
    public bool IsOverTable { get; private set; }

    internal DuelHand(DuelTable table)
    {
        this.table = table;
        Size = Length.Fill;
        Touchable = false;
        glove.Opacity = 0;
        Add(glove);
    }

    /// <summary>
    /// Moves the finger to a point of the screen, and calls <paramref name="onTouch"/> when it arrives.
    /// </summary>
    public Tween Touch(Vector2 screenPosition, Action? onTouch = null, float seconds = .34f)
    {
        ReachOut();
        return MoveTip(ToLocal(screenPosition), seconds, () =>
        {
            onTouch?.Invoke();
            Tween(.2f, t =>
            {
                lift = -.6f * t;
                UpdateGlove();
            }, Ease.Punch(1));
        });
    }

    /// <summary>Holds the finger above a point, as if the opponent hesitated.</summary>
    public Tween Hover(Vector2 screenPosition)
    {
        ReachOut();
        return MoveTip(ToLocal(screenPosition) - V(0, 70), .6f, () => { });
    }

    private void ReachOut()
    {
        if (IsOverTable) return;
        Tip = RestingTip;
        IsOverTable = true;
        table.Rival.IsReaching = true;
        glove.Opacity = 1;
        table.Rival.TakePose(DuelPose.Reach);
        table.Rival.ShowMood(DuelMood.Calm);
    }

    /// <summary>Pulls the hand away from a cell that was wrong.</summary>
    public void Flinch()
    {
        if (IsOverTable) MoveTip(Tip + V(Tip.X < Shoulder.X ? 70 : -70, -130), .16f, () => { });
    }

    /// <summary>Takes the hand back from the table.</summary>
    public Tween Withdraw() => MoveTip(RestingTip, .36f, () =>
    {
        IsOverTable = false;
        table.Rival.IsReaching = false;
        glove.Opacity = 0;
        table.Rival.TakePose(DuelPose.Sit);
        Redraw();
    });

    private Tween MoveTip(Vector2 target, float seconds, Action onArrival)
    {
        Vector2 from = relativeTip, to = target / ActualSize;
        float liftHeight = Math.Clamp((target - Tip).Length() / 500, .25f, 1);
        movement?.End();
        movement = Tween(seconds, t =>
        {
            relativeTip = Vector2.Lerp(from, to, Ease.InOut(t));
            lift = liftHeight * MathF.Sin(t * MathF.PI);
            UpdateGlove();
            if (t >= 1) onArrival();
        }, Ease.Linear);
        return movement;
    }

    private float WristAngle => Math.Clamp((Shoulder.X - Tip.X) * .0011f, -.55f, .55f);

    protected override void OnArranged() => UpdateGlove();

    private void UpdateGlove()
    {
        glove.Translation = LiftedTip;
        glove.Rotation = WristAngle;
        glove.Scale = 1 + .12f * lift;
        Redraw();
    }

    /// <summary>Draws the arm from the shoulder to the glove.</summary>
    protected override void Draw(Pen pen)
    {
        if (!IsOverTable) return;
        var c = new ClayPen(pen, Light.Noon);
        var wrist = LiftedTip + Vector2.Transform(V(6, -152), Matrix3x2.CreateRotation(WristAngle));
        var shoulder = Shoulder;
        var elbow = V(shoulder.X + (wrist.X - shoulder.X) * .2f + 70, shoulder.Y + (wrist.Y - shoulder.Y) * .45f);
        var arm = Arc(shoulder, elbow, wrist);
        var colour = DuelSide.Rival.Colour();
        c.Line(arm.Moved(20 + 20 * lift, 34 + 40 * lift), 54, new(0x20303878));  // the shadow
        c.Line(arm, 60, colour.Mix(DuelSide.Rival.Ink(), .42f));
        c.Line(arm.Moved(-3, -4), 48, colour);
        c.Line(arm.Moved(-11, -8), 11, colour.Lighter().Fade(.8f));
    }
}

/// <summary>A glove that points down. The tip of its finger is at (0, 0).</summary>
internal sealed class DuelGlove : ClayPicture
{
    private static readonly Color cloth = new(0xFFFFF8EC);

    public DuelGlove()
    {
        Size = 0;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    protected override void Paint(ClayPen c)
    {
        var finger = RoundRect(-15, -74, 30, 78, 15);
        var palm = Blob("-34,-104 0,-136 36,-128 52,-96 44,-64 8,-54 -24,-64");
        var thumb = RoundRect(-50, -100, 27, 54, 13).Turned(.5f);
        var fist = Union([Disc(V(27, -66), 17), Disc(V(48, -78), 15)]);
        c.Blur(Union([finger, palm, thumb, fist]).Moved(16, 26), 9, new Color(0xFF303878).Fade(.34f));
        c.Line(Union([finger, palm, thumb, fist]), 7, new(0xFFC98A62));
        c.Shape(thumb, cloth, 8);
        c.Shape(Union([palm, finger]), cloth, 11);
        c.Shape(Disc(V(27, -66), 17), cloth, 7);
        c.Shape(Disc(V(48, -78), 15), cloth, 7);
        c.Shape(RoundRect(-34, -158, 78, 34, 15), DuelSide.Rival.Colour().Lighter(), 7, .9f);  // the cuff
    }
}
