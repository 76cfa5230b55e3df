using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Takes the die from the wood, and lets it go with the finger's speed.</summary>
public sealed class DiceHand : Node
{
    private const float Slowest = 900, Fastest = 4200;
    /// <summary>Where a hand holds it that nobody sees, and how it throws from there.</summary>
    private static readonly Vector2 below = V(DiceBoard.Wide / 2 + 190, DiceBoard.Tall + 40), up = V(-500, -2600);

    private readonly Die die;
    private Vector2 finger, speed;
    private bool isHeld;

    /// <summary>May the player take it? Else it says why not.</summary>
    public Func<bool> Asks = () => true;
    /// <summary>It was let go: from where, and how fast.</summary>
    public Action<Vector2, Vector2>? Thrown;

    public DiceHand(Die die)
    {
        this.die = die;
        const float side = DiceBoard.Frame + DiceBoard.StepX, top = DiceBoard.Frame + DiceBoard.StepY;
        (Anchor, Offset, Order) = (Place.TopLeft, V(side, top), 300);
        (Width, Height) = (DiceBoard.Wide - 2 * side, DiceBoard.Tall - 2 * top);
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Secondary) return false;
        var at = touch.At + Offset;
        if (touch.Phase == Phase.Press && Asks()) (isHeld, finger, speed) = (true, at, default);
        else if (isHeld && touch.Phase == Phase.Drag) finger = at;
        else if (isHeld && touch.Phase is Phase.Release or Phase.Cancel) LetGo();
        return true;
    }

    protected override bool AnswersClicks => true;

    protected override void Update(float delta)
    {
        if (!isHeld) return;
        var before = die.Shift;
        die.Carry(Vector2.Lerp(before, finger, MathF.Min(1, delta * 26)));
        if (delta > 0) speed = Vector2.Lerp(speed, (die.Shift - before) / delta, MathF.Min(1, delta * 22));
    }

    private void LetGo()
    {
        isHeld = false;
        float fast = speed.Length();
        if (fast < Slowest) Throw();
        else Thrown?.Invoke(die.Shift, speed * (MathF.Min(fast, Fastest) / fast));
    }

    /// <summary>For who only taps: it is picked up, and comes from below.</summary>
    public void Throw() => Start(PickUp());

    private Steps PickUp()
    {
        using var block = BlockInput("the die is picked up");
        var from = die.Shift;
        yield return Tween(.2f, t => die.Carry(Vector2.Lerp(from, below, t)), Ease.InOut);
        Thrown?.Invoke(below, up);
    }
}
