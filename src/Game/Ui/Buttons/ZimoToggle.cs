namespace Zimoweave;

/// <summary>An on/off switch with a sliding knob. The track is green while it is on.</summary>
public class ZimoToggle : Button
{
    private const float Whole = 168, Gap = 8, Knob = 76;
    private readonly Box knob, lit;
    private Action<bool>? toggled;
    private Tween? sliding;
    private float at;

    public AudioType toggleSound = AudioType.UI_ButtonClick;
    public bool isOn { get; private set; }

    public ZimoToggle(bool on = false, Action<bool>? toggled = null)
    {
        Width = Whole;
        Height = Knob + Gap * 2;
        Radius = 46;
        Fill = Palette.Faint;
        Children =
        [
            lit = new Box { Width = Length.Fill, Height = Length.Fill, Radius = 46, Fill = Palette.Leaf },
            knob = new Box
            {
                Size = Knob, Radius = Knob / 2, Fill = Palette.Glass, Shadow = 10,
                Anchor = Place.Left, Offset = new(Gap, 0),
            },
        ];
        isOn = on;
        this.toggled = toggled;
        OnTap = () => SetBool(!isOn);
        PlaceKnob(on ? 1 : 0);
    }

    /// <summary>Sets what a change does, in place of the earlier action.</summary>
    public void SetOnToggleEvent(Action<bool>? action) => toggled = action;

    /// <summary>Changes the switch as a tap would, with its action and sound.</summary>
    public void SetBool(bool on)
    {
        if (isOn == on) return;
        isOn = on;
        toggled?.Invoke(on);
        AudioManager.Instance.PlaySound(toggleSound);
        Slide();
    }

    private void Slide()
    {
        float from = at, to = isOn ? 1 : 0;
        sliding?.End();
        if (IsVisible) sliding = Tween(.2f, t => PlaceKnob(from + (to - from) * t), Ease.OutBack);
        else PlaceKnob(to);
    }

    private void PlaceKnob(float where)
    {
        at = where;
        lit.Opacity = Math.Clamp(where, 0, 1);
        knob.Translation = new(where * (Whole - Knob - Gap * 2), 0);
    }
}
