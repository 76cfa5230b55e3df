namespace Zimoweave;

/// <summary>The switch between filling and crossing. The position of its knob shows what a touch does now.</summary>
public sealed class CrossButtonHelper : ZimoButton
{
    public const float Thickness = 164;
    private const float HalfLength = 156, RimWidth = 14, FullLength = 2 * (HalfLength + RimWidth);
    private InGameUiBlocker? overlay;
    private readonly KeyCap spaceKey = new(Key.Space) { Works = static () => !Game.isInputModeLocked };
    private readonly KeyCap xKey = new(Key.X);
    private readonly FillSign fillSign;

    /// <summary>The position of the knob. 0: fill, 1: cross.</summary>
    private float KnobPosition
    {
        get;
        set
        {
            field = value;
            fillSign.Colour = value < .5f ? Palette.Paper : Palette.Faint;
            Redraw();
        }
    }

    public CrossButtonHelper()
    {
        Width = FullLength;
        Height = Thickness;
        Radius = Thickness / 2;
        Fill = Palette.Glass;
        Shadow = 22;
        SetOnClickEvent(ToggleInputMode);
        Children = [fillSign = new FillSign(spaceKey), spaceKey, xKey];
        KnobPosition = Game.inputMode == InputMode.Cross ? 1 : 0;
        PlaceKeys();
        Add(new TutorialObject(TutorialSceneObjectId.SwitchBtn));
        Add(new TutorialObjectIdentifier(UiType.SwitchButton));
    }

    /// <summary>True if the switch stands upright, because there is only a narrow column for it.</summary>
    public bool IsUpright
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Width = value ? Thickness : FullLength;
            Height = value ? FullLength : Thickness;
            PlaceKeys();
            Repaint();
        }
    }

    /// <summary>
    /// Places the sign of each key above its half of the switch, because the hand of a tutorial comes from below.
    /// </summary>
    private void PlaceKeys()
    {
        spaceKey.Pivot = xKey.Pivot = Place.Center;
        spaceKey.Anchor = IsUpright ? Place.Top : new(.27f, 0);
        xKey.Anchor = IsUpright ? new(.5f, .53f) : new(.73f, 0);
        fillSign.Offset = FillMiddle;
    }

    protected override void OnEnter() => Listen(GameManager.OnInputModeChanged, SlideTo);

    public void ToggleInputMode() => Game.ToggleInputMode();

    public void ToggleButtonEnabled(bool enabled)
    {
        Touchable = enabled;
        Opacity = enabled ? 1 : .6f;
    }

    /// <summary>
    /// Prepares the tutorial about crossing: everything except the switch is dark until the player taps it.
    /// </summary>
    /// <param name="next">Called by that tap. Without an action, the tap turns the switch as usual.</param>
    public void ActivateForTutorial(Action? next = null)
    {
        ToggleButtonEnabled(true);
        overlay ??= Up<SceneBase>()?.Add(new InGameUiBlocker(() => { }));
        overlay?.FadeIn(this);
        SetOnClickEvent(() =>
        {
            TutorialReset();
            if (next != null) next();
            else ToggleInputMode();
        });
    }

    public void DeactivateForTutorial()
    {
        TutorialReset();
        ToggleButtonEnabled(false);
    }

    public void TutorialReset()
    {
        overlay?.FadeOut();
        ToggleButtonEnabled(true);
        SetOnClickEvent(ToggleInputMode);
    }

    internal void SlideTo(InputMode mode)
    {
        float from = KnobPosition, to = mode == InputMode.Cross ? 1 : 0;
        Tween(.24f, t => KnobPosition = from + (to - from) * t, Ease.OutBack);
    }

    private Vector2 KnobSize =>
        IsUpright ? new(Thickness - 2 * RimWidth, HalfLength - 7) : new(HalfLength, Thickness - 34);
    /// <summary>The distance that the knob slides.</summary>
    private Vector2 KnobTravel => IsUpright ? new(0, HalfLength) : new(HalfLength, 0);
    private Vector2 FillMiddle => new Vector2(RimWidth) + KnobSize / 2;
    private Vector2 CrossMiddle => FillMiddle + KnobTravel;

    /// <summary>The position on the screen of the half to which a tap would switch.</summary>
    public Vector2 OtherHalfOnScreen => ToScreen(Game.inputMode == InputMode.Cross ? FillMiddle : CrossMiddle);

    protected override void Draw(Pen pen)
    {
        bool isFilling = KnobPosition < .5f;
        var tone = isFilling ? Tone.Blue : Tone.Red;
        Vector2 knob = new Vector2(RimWidth) + KnobPosition * KnobTravel, size = KnobSize;
        pen.Box(Rect.Create(knob.X, knob.Y + 7, size.X, size.Y), 66, tone.Edge);
        pen.Box(Rect.Create(knob.X, knob.Y, size.X, size.Y), 66, tone.Face);
        var cross = CrossMiddle;
        var crossColour = isFilling ? Palette.Faint : Palette.Paper;
        pen.Line(cross + new Vector2(-24), cross + new Vector2(24), 17, crossColour);
        pen.Line(cross + new Vector2(24, -24), cross + new Vector2(-24, 24), 17, crossColour);
    }
}
