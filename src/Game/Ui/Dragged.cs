using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A thing that one drags. It rises above the finger, or hangs where the mouse took it, comes behind and leans as it is
/// pulled, is drawn in where it fits, and goes home with a shake of the head when it is let go elsewhere.
/// </summary>
public class Dragged : Node
{
    /// <summary>How far it is drawn to where it fits.</summary>
    private const float Pull = .7f;
    private const float Stiff = 900, Damping = 52, Lean = .00016f;
    /// <summary>So far it is pulled before it leaves its row: a row that slides has taken the finger by then.</summary>
    private const float Slack = 16;

    private readonly Node? thing, shadow;
    private Vector2 home, target, speed, pressed;
    /// <summary>By mouse: where on it, from its middle.</summary>
    private Vector2? taken;
    private Vector2? place;
    private Tween? lifting, going;
    private float height, away, sway, swing, shake;

    /// <summary>Where it would lie if its middle is dropped here, on the screen. Null: nowhere.</summary>
    public Func<Vector2, Vector2?> Fits = _ => null;
    /// <summary>It lies there now.</summary>
    public Action<Vector2>? Dropped;
    /// <summary>It flies home: let go where it doesn't fit, or taken out of the hand.</summary>
    public Action? Returned;
    public bool IsHeld { get; private set; }
    /// <summary>So high it hangs above a finger, which would cover it.</summary>
    public virtual float High { get; init; } = 90;
    private static bool IsByMouse => App.Current.Input is { HasMouse: true, PlaysByKeys: false };
    /// <summary>So high it will hang above whatever takes it by its middle.</summary>
    public float Above => IsByMouse ? 0 : High;
    /// <summary>From its middle to what holds it.</summary>
    public Vector2 Grip => taken ?? V(0, High);
    /// <summary>It lies in a <see cref="Scroll"/>: whatever pull doesn't slide that takes it.</summary>
    public bool InRow { get; init; }
    /// <summary>How it sounds when it is taken, and where it fits.</summary>
    public AudioType Taken { get; init; } = AudioType.UI_ButtonClick;
    public AudioType Laid { get; init; } = AudioType.GAMEPLAY_ZimodokuShapePlaced;

    /// <param name="shadow">The same outline, dark and soft; without one it is a round one.</param>
    public Dragged(Node thing, Node? shadow = null)
    {
        this.thing = thing;
        Children = [this.shadow = shadow ?? new Shade { Width = Length.Fill, Height = Length.Fill }, thing];
        this.shadow.Opacity = 0;
    }

    /// <summary>For who tells in <see cref="Show"/> how it looks in the hand.</summary>
    protected Dragged() { }

    /// <param name="height">0 on the ground, 1 in the hand.</param>
    /// <param name="away">0 at home, 1 in the hand and wherever it fits.</param>
    protected virtual void Show(float height, float away)
    {
        thing!.Scale = 1 + .1f * height;
        (shadow!.Opacity, shadow.Shift) = (.8f * height, V(0, .7f * High * height));
    }

    /// <summary>A point of it, seen from its middle, as it is in the hand: there it may be larger.</summary>
    protected virtual Vector2 InHand(Vector2 point) => point;

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Secondary) return false;
        if (touch.Phase == Phase.Press) pressed = touch.Screen;
        switch (touch.Phase)
        {
            case Phase.Press when InRow:
                Rise(.4f, 0, .1f);
                break;
            case Phase.Press or Phase.Drag when !IsHeld:
                if (InRow && Vector2.Distance(touch.Screen, pressed) < Slack) break;
                if (Take()) Follow(touch.Screen);
                break;
            case Phase.Drag: Follow(touch.Screen); break;
            case Phase.Release when IsHeld:
                Follow(touch.Screen);
                Drop(place);
                break;
            case Phase.Cancel when IsHeld: Drop(null); break;
            default: Rise(0, 0, .1f); break;
        }
        return true;
    }

    protected override bool KeepsTouch => IsHeld;
    protected override bool AnswersClicks => true;

    /// <summary>What is about to land has landed before the window changes; what is in the hand stays there.</summary>
    protected override void OnEnter() => Listen(App.Current.Resizing, () =>
    {
        Arrive();
        if (IsHeld) Start(FollowLater());
    });

    /// <summary>The finger holds its like, in a tree that was built anew: now it holds this.</summary>
    public void TakeOver()
    {
        pressed = Center;
        if (App.Current.Input.Give(this) && Take()) Start(FollowLater());
    }

    private Steps FollowLater()
    {
        yield return Wait.Layout;
        Follow(App.Current.Input.Pointer);
        Shift = target;
    }

    private bool Take()
    {
        taken = IsByMouse ? InHand(pressed - Center) : null;
        Arrive();
        if (Ended) return false;                                        // it has just landed for good
        (IsHeld, home, Order) = (true, Shift, 1);
        AudioManager.Instance.PlaySound(Taken);
        Rise(1, 1, .18f);
        return true;
    }

    /// <summary>It comes to its place from there; who is quick may take it on the way.</summary>
    public void Arrive(Vector2 from, float seconds, float delay = 0) =>
        going = Tween(seconds, t => Shift = from * (1 - t), Ease.Settle, delay);

    /// <summary>At once, wherever it is going.</summary>
    public void Arrive()
    {
        if (going is { Ended: false }) going.Finish();
    }

    /// <summary>By itself, as if a hand had taken it there.</summary>
    public void Lay(Vector2 place)
    {
        if (!Take()) return;
        Touchable = false;
        Drop(place, .3f);
    }

    private void Follow(Vector2 pointer)
    {
        var at = pointer - Grip;
        place = Fits(at);
        target = Over(Vector2.Lerp(at, place ?? at, Pull));
    }

    /// <summary>How far it has to be moved for its middle to lie at a point of the screen.</summary>
    private Vector2 Over(Vector2 screen)
    {
        var now = Shift;
        Center = screen;
        var there = Shift;
        Shift = now;
        return there;
    }

    protected override void Update(float delta)
    {
        if (!IsHeld) return;
        for (float left = MathF.Min(delta, .05f); left > 0; left -= 1 / 240f)           // the springs are stiff
        {
            float step = MathF.Min(left, 1 / 240f);
            speed += ((target - Shift) * Stiff - speed * Damping) * step;
            Shift += speed * step;
            swing += ((speed.X * Lean - sway) * 260 - swing * 13) * step;
            sway += swing * step;
        }
        Turn = Math.Clamp(sway, -.3f, .3f) + shake;
    }

    /// <summary>It can't be laid there: it shakes its head, and stays in the hand.</summary>
    public void Refuse()
    {
        AudioManager.Instance.PlaySound(AudioType.UI_ButtonClick);
        Tween(.4f, t => shake = .1f * t, Ease.Punch(4));
    }

    private void Drop(Vector2? place, float seconds = .14f)
    {
        (IsHeld, speed, sway, swing) = (false, default, 0, 0);
        if (place is not { } at)
        {
            GoHome();
            return;
        }
        var (from, lean) = (Center, Turn);
        Rise(0, 1, seconds);
        going = Tween(seconds, t =>
        {
            (Center, Turn) = (Vector2.Lerp(from, at, t), lean * (1 - t));
            if (t >= 1) Land(at);
        }, Ease.In);
    }

    /// <summary>Back to where it was taken from.</summary>
    public void GoHome()
    {
        var (from, lean) = (Shift, Turn);
        Rise(0, 0, .14f);
        Touchable = true;
        Returned?.Invoke();
        going = Tween(.3f, t => (Shift, Turn) = (Vector2.Lerp(from, home, t), lean * (1 - t)), Ease.OutCubic);
        if (Vector2.Distance(from, home) > 20) Tween(.4f, t => Turn = .07f * t, Ease.Punch(4), .3f);
        Order = 0;
    }

    private void Land(Vector2 at)
    {
        Order = 0;
        Tween(.3f, t => Scale = 1 - .08f * t, Ease.Punch(1));
        AudioManager.Instance.PlaySound(Laid);
        Dropped?.Invoke(at);
    }

    private void Rise(float to, float far, float seconds)
    {
        lifting?.End();
        var (low, near) = (height, away);
        lifting = Tween(seconds, t => Show(height = low + (to - low) * t, away = near + (far - near) * t), Ease.Out);
    }

    private sealed class Shade : ClayPicture
    {
        protected override void Paint(Clay clay) =>
            clay.Blur(Oval(Extent.X / 2, Extent.Y * .9f, Extent.X * .42f, Extent.Y * .12f), 12, Palette.Shade);
    }
}
