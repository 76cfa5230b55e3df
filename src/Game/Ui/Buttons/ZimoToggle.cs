namespace Zimoweave;

/// <summary>An on/off switch with a sliding knob. The track is green while it is on.</summary>
public class ZimoToggle : Button
{
    private const float TotalWidth = 168, KnobMargin = 8, KnobSize = 76;
    private readonly Box knob, onTrack;
    private Action<bool>? onToggled;
    private Tween? sliding;
    private float knobPosition;

    public AudioType toggleSound = AudioType.UI_ButtonClick;
    public bool isOn { get; private set; }

    public ZimoToggle(bool on = false, Action<bool>? toggled = null)
    {
        Width = TotalWidth;
        Height = KnobSize + KnobMargin * 2;
        Radius = 46;
        Fill = Palette.Faint;
        Children =
        [
            onTrack = new Box { Width = Length.Fill, Height = Length.Fill, Radius = 46, Fill = Palette.Leaf },
            knob = new Box
            {
                Size = KnobSize, Radius = KnobSize / 2, Fill = Palette.Glass, Shadow = 10,
                Anchor = Place.Left, Offset = new(KnobMargin, 0),
            },
        ];
        isOn = on;
        this.onToggled = toggled;
        OnTap = () => SetBool(!isOn);
        PlaceKnob(on ? 1 : 0);
    }

    /// <summary>Sets what a change does, in place of the earlier action.</summary>
    public void SetOnToggleEvent(Action<bool>? action) => onToggled = action;

    /// <summary>Changes the switch as a tap would, with its action and sound.</summary>
    public void SetBool(bool on)
    {
        if (isOn == on) return;
        isOn = on;
        onToggled?.Invoke(on);
        AudioManager.Instance.PlaySound(toggleSound);
        MoveKnob();
    }

    private void MoveKnob()
    {
        float from = knobPosition, to = isOn ? 1 : 0;
        sliding?.End();
        if (IsVisible) sliding = Tween(.2f, t => PlaceKnob(from + (to - from) * t), Ease.OutBack);
        else PlaceKnob(to);
    }

    private void PlaceKnob(float position)
    {
        knobPosition = position;
        onTrack.Opacity = Math.Clamp(position, 0, 1);
        knob.Translation = new(position * (TotalWidth - KnobSize - KnobMargin * 2), 0);
    }
}
