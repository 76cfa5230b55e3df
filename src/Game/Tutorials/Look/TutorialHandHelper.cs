namespace Zimoweave;

/// <summary>The hand that shows what to do: it taps at a place, or glides from one to another, over and over.</summary>
public sealed class TutorialHandHelper : Node
{
    private const float FadeTime = .3f, PressTime = .18f, GlideTime = 1, TapTime = .3f, RestTime = .3f;
    /// <summary>The time between two taps at the same place.</summary>
    private const float PauseTime = .55f;
    /// <summary>The size for buttons, and for cells that are no larger than on a phone.</summary>
    public const float Large = 190;
    /// <summary>Where the fingertip is on the icon.</summary>
    private static readonly Vector2 fingerTip = new(.42f, .07f);

    private readonly Icon icon = new("backhand-index-pointing-up", Large)
    {
        Anchor = Place.TopLeft, Pivot = fingerTip, Origin = fingerTip,
    };
    private readonly Queue<(Vector2 From, Vector2 To)> remainingMovements = [];
    private Func<IEnumerable<(Vector2 From, Vector2 To)>>? getMovements;
    private float time;
    private bool isGliding, isLoop;

    /// <summary>Shown pressed at the hand while it is over the board, for players who use the keyboard.</summary>
    public KeyHint? Key
    {
        private get;
        init
        {
            field = value;
            if (value != null) Add(value, at: 0);
        }
    }

    public Func<Vector2, bool> IsOnBoard { private get; init; } = _ => false;
    /// <summary>Returns the size of the hand, for the place where it begins to touch.</summary>
    public Func<Vector2, float> GetSize { private get; init; } = _ => Large;

    /// <summary>The place where the hand begins to touch; at endPos it lifts.</summary>
    public Vector2 startPos { get; private set; }
    public Vector2 endPos { get; private set; }

    public TutorialHandHelper()
    {
        Anchor = Place.TopLeft;
        Touchable = false;
        Order = 3;
        Active = false;
        Add(icon);
    }

    protected override bool HasAmbientAnimation => true;

    public void ClickHand(Vector2 position, float tilt) => Begin(position, position, tilt, true);
    public void MoveHand(Vector2 startPosition, Vector2 endPosition, bool isLoop, float tilt) =>
        Begin(startPosition, endPosition, tilt, isLoop);

    /// <summary>
    /// Shows one movement after the other, then asks for the movements again. The same place twice is a tap.
    /// </summary>
    public void Sweep(Func<IEnumerable<(Vector2 From, Vector2 To)>> getMovements)
    {
        this.getMovements = getMovements;
        remainingMovements.Clear();
        ShowNext();
    }

    private void ShowNext()
    {
        if (remainingMovements.Count == 0)
            foreach (var movement in getMovements!()) remainingMovements.Enqueue(movement);
        if (!remainingMovements.TryDequeue(out var nextMovement)) return;
        Begin(nextMovement.From, nextMovement.To, 0, isLoop: false);
        isGliding = true;  // also for a tap: Tap would repeat it for ever, but Glide goes on to the next movement
    }

    private void Begin(Vector2 start, Vector2 end, float tilt, bool isLoop)
    {
        startPos = start;
        endPos = end;
        isGliding = start != end;
        this.isLoop = isLoop;
        time = 0;
        Active = true;
        Opacity = 0;
        Translation = start;
        icon.Scale = 1;
        float size = GetSize(start);
        icon.Height = size;
        icon.Width = size;
        Key?.Scale = size / Large;
        icon.Rotation = tilt * MathF.PI / 180;
        Key?.Active = IsOnBoard(start);
    }

    public void HideHand() => Active = false;

    /// <summary>Returns where a place at which the hand points is on the screen.</summary>
    public Vector2 ToScreenPosition(Vector2 position) => Parent!.ToScreen(position);

    /// <summary>
    /// Moves the hand here and not with a tween, which would keep the whole window awake. When the game falls asleep,
    /// the hand finishes its movement, appears again, and rests where it begins to touch: so it still shows what to do.
    /// </summary>
    protected override void Update(float delta)
    {
        bool isAtStart = time <= FadeTime;
        time += delta;
        if (isAtStart && App.Current.IsAsleep) time = MathF.Min(time, FadeTime);
        if (isGliding) Glide();
        else Tap();
    }

    private void Tap()
    {
        Opacity = Math.Clamp(time / FadeTime, 0, 1);
        if (time > FadeTime + 2 * PressTime + PauseTime) time = FadeTime;  // the next tap
        float phaseTime = MathF.Max(0, time - FadeTime);
        float depth = MathF.Max(0, 1 - MathF.Abs(phaseTime / PressTime - 1));
        icon.Scale = 1 - .16f * depth;
        Key?.IsShownDown = depth > .5f;
    }

    private void Glide()
    {
        float moveTime = startPos == endPos ? TapTime : GlideTime;
        float fadeOutStart = FadeTime + moveTime, cycleTime = fadeOutStart + FadeTime + RestTime;
        if (isLoop && time > cycleTime) time = 0;
        Opacity = Math.Clamp(MathF.Min(time / FadeTime, 1 - (time - fadeOutStart) / FadeTime), 0, 1);
        Key?.IsShownDown = time > FadeTime && time < fadeOutStart;
        // The icon shrinks before the hand begins to glide, as if it was pressed down.
        icon.Scale = 1 - .12f * Math.Clamp((time - FadeTime) / PressTime + 1, 0, 1);
        Translation = Vector2.Lerp(startPos, endPos, Math.Clamp((time - FadeTime) / moveTime, 0, 1));
        if (getMovements != null && time >= cycleTime) ShowNext();
    }
}
