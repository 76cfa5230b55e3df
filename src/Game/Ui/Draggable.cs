namespace Zimoweave;

/// <summary>
/// Something that the player can drag. It hangs above the finger, or where the mouse took it, follows with a small
/// delay and leans while it moves. Near a place where it fits, it is pulled there; dropped elsewhere, it returns and
/// shakes.
/// </summary>
public class Draggable : Node
{
    /// <summary>How far the thing is pulled to a place where it fits, from 0 (not at all) to 1 (all the way).</summary>
    private const float SnapStrength = .7f;
    private const float Stiffness = 900, Damping = 52, LeanPerSpeed = .00016f;
    /// <summary>
    /// How far the pointer must move before the thing leaves its row. A row that scrolls takes over the finger before
    /// that.
    /// </summary>
    private const float DragThreshold = 16;

    private readonly Node? content, shadow;
    private Vector2 homeTranslation, target, speed, pressPosition;
    /// <summary>
    /// Where the mouse has taken the thing, measured from the thing's middle. Null: a finger holds it.
    /// </summary>
    private Vector2? grabPoint;
    private Vector2? dropPlace;
    private Tween? liftTween, moveTween;
    private float lift, away, leanAngle, leanSpeed, shakeAngle;

    /// <summary>
    /// Returns the place on the screen where the thing would lie if its middle were dropped at this point, or null if
    /// it doesn't fit there.
    /// </summary>
    public Func<Vector2, Vector2?> FindDropPlace = _ => null;
    /// <summary>Called when the thing has landed, with the place on the screen.</summary>
    public Action<Vector2>? Dropped;
    /// <summary>
    /// Called when the thing flies back, because it was dropped where it doesn't fit, or the touch was cancelled.
    /// </summary>
    public Action? Returned;
    public bool IsHeld { get; private set; }
    /// <summary>How far above a finger the thing hangs, so that the finger doesn't cover it.</summary>
    public virtual float HeightAboveFinger { get; init; } = 90;
    private static bool IsByMouse => App.Current.Input is { HasMouse: true, UsesKeyboard: false };
    /// <summary>How far above the pointer the thing will hang: 0 for a mouse.</summary>
    public float HeightAbovePointer => IsByMouse ? 0 : HeightAboveFinger;
    /// <summary>The distance from the thing's middle to the pointer.</summary>
    public Vector2 Grip => grabPoint ?? V(0, HeightAboveFinger);
    /// <summary>
    /// True if the thing lies in a <see cref="Scroll" />. It is then taken by every drag that doesn't scroll the row.
    /// </summary>
    public bool IsInScroll { get; init; }
    public AudioType PickUpSound { get; init; } = AudioType.UI_ButtonClick;
    public AudioType DropSound { get; init; } = AudioType.GAMEPLAY_ZimodokuShapePlaced;

    public Draggable(Node content)
    {
        this.content = content;
        shadow = new SoftShadow { Size = Length.Fill, Opacity = 0 };
        Children = [shadow, content];
    }

    /// <summary>For derived classes that override <see cref="Show" /> and draw themselves.</summary>
    protected Draggable() { }

    /// <param name="height">From 0 (on the ground) to 1 (in the hand).</param>
    /// <param name="away">From 0 (at the place where it was taken) to 1 (in the hand, or dropped where it
    /// fits).</param>
    protected virtual void Show(float height, float away)
    {
        content!.Scale = 1 + .1f * height;
        shadow!.Opacity = .8f * height;
        shadow.Translation = V(0, .7f * HeightAboveFinger * height);
    }

    /// <summary>
    /// Converts a point on the thing, measured from its middle, to where the point is during a drag. Override this if
    /// the thing is larger in the hand.
    /// </summary>
    protected virtual Vector2 ToDragged(Vector2 point) => point;

    protected override bool OnTouch(Touch touch)
    {
        if (touch.IsRightButton) return false;
        if (touch.Phase == TouchPhase.Press) pressPosition = touch.ScreenPosition;
        switch (touch.Phase)
        {
            case TouchPhase.Press when IsInScroll:
                AnimateLift(.4f, 0, .1f);
                break;
            case TouchPhase.Press or TouchPhase.Drag when !IsHeld:
                if (IsInScroll && Vector2.Distance(touch.ScreenPosition, pressPosition) < DragThreshold) break;
                if (PickUp()) Follow(touch.ScreenPosition);
                break;
            case TouchPhase.Drag: Follow(touch.ScreenPosition); break;
            case TouchPhase.Release when IsHeld:
                Follow(touch.ScreenPosition);
                Drop(dropPlace);
                break;
            case TouchPhase.Cancel when IsHeld: Drop(null); break;
            default: AnimateLift(0, 0, .1f); break;
        }
        return true;
    }

    protected override bool CapturesDrag => IsHeld;
    protected override bool IsClickable => true;

    /// <summary>
    /// When the window changes its size, a landing is finished at once, and a dragged thing stays at the pointer.
    /// </summary>
    protected override void OnEnter() => Listen(App.Current.Resizing, () =>
    {
        Arrive();
        if (IsHeld) Start(FollowLater());
    });

    /// <summary>
    /// Continues a drag after the screen has been built again: the pointer still holds the old copy, and now gets this
    /// one.
    /// </summary>
    public void ContinueDrag()
    {
        pressPosition = Center;
        if (App.Current.Input.TransferTouch(this) && PickUp()) Start(FollowLater());
    }

    private Steps FollowLater()
    {
        yield return Wait.Layout;
        Follow(App.Current.Input.Pointer);
        Translation = target;
    }

    private bool PickUp()
    {
        grabPoint = IsByMouse ? ToDragged(pressPosition - Center) : null;
        Arrive();
        if (Ended) return false;  // the landing has removed it
        IsHeld = true;
        homeTranslation = Translation;
        Order = 1;
        AudioManager.Instance.PlaySound(PickUpSound);
        AnimateLift(1, 1, .18f);
        return true;
    }

    /// <summary>Moves the thing to its place, starting at an offset. The player may take it on the way.</summary>
    public void Arrive(Vector2 from, float seconds, float delay = 0) =>
        moveTween = Tween(seconds, t => Translation = from * (1 - t), Ease.OutBack, delay);

    /// <summary>Finishes the thing's movement at once.</summary>
    public void Arrive()
    {
        while (moveTween.IsRunning) moveTween.Finish();  // a landing may end in a flight back
    }

    /// <summary>Moves the thing to a place on the screen by itself, as if the player had dragged it there.</summary>
    public void DragTo(Vector2 place)
    {
        if (!PickUp()) return;
        Touchable = false;
        Drop(place, .3f);
    }

    private void Follow(Vector2 pointer)
    {
        var position = pointer - Grip;
        dropPlace = FindDropPlace(position);
        target = TranslationTo(Vector2.Lerp(position, dropPlace ?? position, SnapStrength));
    }

    /// <summary>Returns the Translation that puts the thing's middle at a point of the screen.</summary>
    private Vector2 TranslationTo(Vector2 screenPosition)
    {
        var original = Translation;
        Center = screenPosition;
        var result = Translation;
        Translation = original;
        return result;
    }

    protected override void Update(float delta)
    {
        if (!IsHeld) return;
        // small steps, because the springs are stiff
        for (float secondsLeft = MathF.Min(delta, .05f); secondsLeft > 0; secondsLeft -= 1 / 240f)
        {
            float step = MathF.Min(secondsLeft, 1 / 240f);
            speed += ((target - Translation) * Stiffness - speed * Damping) * step;
            Translation += speed * step;
            leanSpeed += ((speed.X * LeanPerSpeed - leanAngle) * 260 - leanSpeed * 13) * step;
            leanAngle += leanSpeed * step;
        }
        Rotation = Math.Clamp(leanAngle, -.3f, .3f) + shakeAngle;
    }

    /// <summary>Shakes the thing, because it can't be put down here. It stays in the hand.</summary>
    public void Refuse()
    {
        AudioManager.Instance.PlaySound(AudioType.UI_ButtonClick);
        Tween(.4f, t => shakeAngle = .1f * t, Ease.Punch(4));
    }

    private void Drop(Vector2? place, float seconds = .14f)
    {
        IsHeld = false;
        speed = default;
        leanAngle = 0;
        leanSpeed = 0;
        if (place is not { } position)
        {
            GoHome();
            return;
        }
        var from = Center;
        float startAngle = Rotation;
        AnimateLift(0, 1, seconds);
        moveTween = Tween(seconds, t =>
        {
            Center = Vector2.Lerp(from, position, t);
            Rotation = startAngle * (1 - t);
            if (t >= 1) Land(position);
        }, Ease.In);
    }

    /// <summary>Moves the thing back to where it was taken from.</summary>
    public void GoHome()
    {
        var from = Translation;
        float startAngle = Rotation;
        AnimateLift(0, 0, .14f);
        Touchable = true;
        Returned?.Invoke();
        moveTween = Tween(.3f, t =>
        {
            Translation = Vector2.Lerp(from, homeTranslation, t);
            Rotation = startAngle * (1 - t);
        }, Ease.OutCubic);
        if (Vector2.Distance(from, homeTranslation) > 20) Shake(.4f, angle: .07f, after: .3f);
        Order = 0;
    }

    private void Land(Vector2 position)
    {
        Order = 0;
        Pulse(.3f, growth: -.08f);
        AudioManager.Instance.PlaySound(DropSound);
        Dropped?.Invoke(position);
    }

    private void AnimateLift(float newLift, float newAway, float seconds)
    {
        liftTween?.End();
        float startLift = lift, startAway = away;
        liftTween = Tween(seconds, t =>
        {
            lift = startLift + (newLift - startLift) * t;
            away = startAway + (newAway - startAway) * t;
            Show(lift, away);
        }, Ease.Out);
    }

    private sealed class SoftShadow : ClayPicture
    {
        protected override void Paint(ClayPen c) =>
            c.Blur(Oval(ActualSize.X / 2, ActualSize.Y * .9f, ActualSize.X * .42f, ActualSize.Y * .12f), 12,
                Palette.Shade);
    }
}
