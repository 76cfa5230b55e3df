namespace Zimoweave;

/// <summary>The switch between filling and crossing: its knob slides to what a touch does now.</summary>
public sealed class CrossButtonHelper : ZimoButton
{
    private const float Half = 156;
    private InGameUiBlocker? dark;
    private float knob;                 // 0: fill, 1: cross

    public CrossButtonHelper()
    {
        Width = Half * 2 + 28;
        Height = 164;
        Radius = 82;
        Fill = Palette.Glass;
        Shadow = 22;
        knob = Game.inputMode == InputMode.Cross ? 1 : 0;
        SetOnClickEvent(ToggleInputMode);
        Add(new TutorialObject(TutorialSceneObjectId.SwitchBtn));
        Add(new TutorialObjectIdentifier(UiType.SwitchButton));
    }

    protected override void OnEnter() => Listen(GameManager.OnInputModeChanged, Slide);

    public void ToggleInputMode() => Game.ToggleInputMode();

    public void ToggleButtonEnabled(bool enabled)
    {
        Touchable = enabled;
        Opacity = enabled ? 1 : .6f;
    }

    /// <summary>The lesson about crossing: nothing else is bright, and the next tap goes on with the lesson.</summary>
    public void ActivateForTutorial(Action? next = null)
    {
        ToggleButtonEnabled(true);
        dark ??= Up<SceneBase>()?.Add(new InGameUiBlocker(() => { }));
        dark?.FadeIn(this);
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
        dark?.FadeOut();
        ToggleButtonEnabled(true);
        SetOnClickEvent(ToggleInputMode);
    }

    internal void Slide(InputMode mode)
    {
        float from = knob, to = mode == InputMode.Cross ? 1 : 0;
        Tween(.24f, t => { knob = from + (to - from) * t; Redraw(); }, Ease.Settle);
    }

    protected override void Draw(Pen pen)
    {
        var tone = knob < .5f ? Tone.Blue : Tone.Red;
        var at = Rect.Create(14 + knob * Half, 14, Half, Extent.Y - 34);
        pen.Box(new Rect(at.Left, at.Top + 7, at.Right, at.Bottom + 7), 66, tone.Edge);
        pen.Box(at, 66, tone.Face);
        float y = at.MidY, left = 14 + Half / 2, right = left + Half;
        pen.Box(Rect.Create(left - 29, y - 29, 58, 58), 14, knob < .5f ? Palette.Paper : Palette.Faint);
        var ink = knob < .5f ? Palette.Faint : Palette.Paper;
        pen.Line(new(right - 24, y - 24), new(right + 24, y + 24), 17, ink);
        pen.Line(new(right + 24, y - 24), new(right - 24, y + 24), 17, ink);
    }
}
