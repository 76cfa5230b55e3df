namespace Zimoweave;

/// <summary>Lets the player drag the die off the wood and throw it with the finger's speed.</summary>
public sealed class DieThrowGesture : Node
{
    private const float MinThrowSpeed = 900, MaxThrowSpeed = 4200;
    /// <summary>
    /// Used when the player throws with the button: the place below the board from which the die is thrown, and its
    /// speed.
    /// </summary>
    private static readonly Vector2 tapThrowStart = V(DiceBoard.FullWidth / 2 + 190, DiceBoard.FullHeight + 40),
        tapThrowSpeed = V(-500, -2600);

    private readonly Die die;
    private Vector2 finger, speed;
    private bool isHeld;
    private Routine? pickUp;

    /// <summary>True while the die is picked up for a player who only taps.</summary>
    public bool IsPickingUp => pickUp.IsRunning;

    /// <summary>
    /// Called when the player reaches for the die. Returns true if they may take it now; if not, it tells them why.
    /// </summary>
    public Func<bool> CheckCanTakeDie = () => true;
    /// <summary>Called when the die is let go, with its place and its speed.</summary>
    public Action<Vector2, Vector2>? Thrown;

    public DieThrowGesture(Die die)
    {
        this.die = die;
        const float left = DiceBoard.FrameWidth + DiceBoard.StepX, top = DiceBoard.FrameWidth + DiceBoard.StepY;
        Anchor = Place.TopLeft;
        Offset = V(left, top);
        Order = 300;
        Width = DiceBoard.FullWidth - 2 * left;
        Height = DiceBoard.FullHeight - 2 * top;
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.IsRightButton) return false;
        var position = touch.Position + Offset;
        if (touch.Phase == TouchPhase.Press && CheckCanTakeDie())
        {
            isHeld = true;
            finger = position;
            speed = default;
        }
        else if (isHeld && touch.Phase == TouchPhase.Drag) finger = position;
        else if (isHeld && touch.Phase == TouchPhase.Release) LetGo();
        else if (isHeld && touch.Phase == TouchPhase.Cancel) PutBack();
        return true;
    }

    protected override bool IsClickable => true;

    protected override void Update(float delta)
    {
        if (!isHeld) return;
        var before = die.Translation;
        die.Carry(Vector2.Lerp(before, finger, MathF.Min(1, delta * 26)));
        if (delta > 0) speed = Vector2.Lerp(speed, (die.Translation - before) / delta, MathF.Min(1, delta * 22));
    }

    private void LetGo()
    {
        isHeld = false;
        float throwSpeed = speed.Length();
        if (throwSpeed < MinThrowSpeed) Throw();
        else Thrown?.Invoke(die.Translation, speed * (MathF.Min(throwSpeed, MaxThrowSpeed) / throwSpeed));
    }

    /// <summary>
    /// Puts the die back, because the player has left the window, or throws with the button while they hold the die.
    /// </summary>
    private void PutBack()
    {
        isHeld = false;
        die.Translation = DiceBoard.DieRestPoint;
        die.LayDown(die.Number);
    }

    /// <summary>Throws the die for a player who only taps: it is picked up and thrown from below the board.</summary>
    public void Throw() => pickUp = Start(PickUp());

    private Steps PickUp()
    {
        using var inputBlock = BlockInput("the die is picked up");
        var from = die.Translation;
        yield return Tween(.2f, t => die.Carry(Vector2.Lerp(from, tapThrowStart, t)), Ease.InOut);
        Thrown?.Invoke(tapThrowStart, tapThrowSpeed);
    }
}
