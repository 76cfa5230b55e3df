namespace Zimoweave;

/// <summary>An on/off switch with a sliding knob. The track is green while it is on.</summary>
public class ZimoToggle : Button
{
    private const float TotalWidth = 168, KnobMargin = 8, KnobSize = 76;
    private readonly Box knob, onTrack;
    private Action<bool>? onToggled;
    private Tween? slideTween;
    private float knobPosition;

    public AudioType toggleSound = AudioType.UI_ButtonClick;
    public bool isOn { get; private set; }

    public ZimoToggle(bool startsOn = false, Action<bool>? onToggled = null)
    {
        Width = TotalWidth;
        Height = KnobSize + KnobMargin * 2;
        Radius = 46;
        Fill = Palette.Grey;
        Children =
        [
            onTrack = new Box { Size = Length.Fill, Radius = 46, Fill = Palette.Leaf },
            knob = new Box
            {
                Size = KnobSize, Radius = KnobSize / 2, Fill = Palette.Glass, Shadow = 10,
                Anchor = Place.Left, Offset = new(KnobMargin, 0),
            },
        ];
        isOn = startsOn;
        this.onToggled = onToggled;
        OnTap = () => SetBool(!isOn);
        PlaceKnob(startsOn ? 1 : 0);
    }

    /// <summary>Sets what a change does, in place of the earlier action.</summary>
    public void SetOnToggleEvent(Action<bool>? action) => onToggled = action;

    /// <summary>Changes the switch as a tap would, with its action and sound.</summary>
    public void SetBool(bool value)
    {
        if (isOn == value) return;
        isOn = value;
        onToggled?.Invoke(value);
        AudioManager.Instance.PlaySound(toggleSound);
        MoveKnob();
    }

    private void MoveKnob()
    {
        float from = knobPosition, to = isOn ? 1 : 0;
        slideTween?.End();
        if (IsVisible) slideTween = Tween(.2f, t => PlaceKnob(from + (to - from) * t), Ease.OutBack);
        else PlaceKnob(to);
    }

    private void PlaceKnob(float position)
    {
        knobPosition = position;
        onTrack.Opacity = Math.Clamp(position, 0, 1);
        knob.Translation = new(position * (TotalWidth - KnobSize - KnobMargin * 2), 0);
    }
}
