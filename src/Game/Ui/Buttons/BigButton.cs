namespace Zimoweave;

/// <summary>
/// The large button of the game, shaped like a thick toy. Each screen has at most one in the warm tone, for the main
/// action.
/// </summary>
public class BigButton : ZimoButton
{
    private const float Thickness = 16;
    public readonly Label buttonText;
    /// <summary>True if a tap pays for something, even if only the badge at the corner shows the price.</summary>
    public bool HasPrice
    {
        get => field || Badges.Any(badge => badge.IsPrice);
        init;
    }
    public override bool IsCostly => base.IsCostly || HasPrice;
    protected override bool NeedsSeparateClick => IsCostly || Badges.Any(badge => badge.IsPayment);
    private IEnumerable<ButtonCornerWidget> Badges => All<ButtonCornerWidget>().Where(badge => badge.IsVisible);
    public override bool IsDefault => Tone == Tone.Warm || base.IsDefault;

    public Tone Tone { get; set { if (Change(ref field, value)) ApplyTone(); } } = Tone.Warm;

    public BigButton(string text, Action? tap = null, string? icon = null)
    {
        Width = 560;
        Height = 168;
        Radius = 64;
        Layout = Layout.Row(16);
        Padding = new(44, 0, 44, Thickness);
        if (icon != null) Add(new Icon(icon, 84));
        buttonText = Add(new Label(text) { FontSize = 68, Weight = 800, Colour = Palette.Paper, OutlineWidth = 5 });
        SetOnClickEvent(tap);
        ApplyTone();
    }

    /// <summary>
    /// Before a tap pays for something in a popup, the server is asked: the popup may have been left open while the
    /// player paid for the same thing on another device.
    /// </summary>
    protected override void Run(Action action)
    {
        if (HasPrice && Up<PopupBase>() is { } popup) popup.RunWhenSynced(action);
        else action();
    }

    private Tone ShownTone => IsEnabled ? Tone : Tone.Grey;
    protected override void ShowEnabled() => ApplyTone();
    private void ApplyTone()
    {
        if (buttonText == null) return;  // the text may not exist yet while the button is being built
        buttonText.OutlineColour = ShownTone.Rim;
        Repaint();
    }

    protected override object? PaintKey => (ShownTone, Radius);
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        pen.Shadow(new Rect(8, 18, w - 8, h + 8), Radius, 20, Palette.Shade);
        pen.Box(new Rect(0, 10, w, h), Radius, ShownTone.Edge);
        pen.Box(new Rect(0, 0, w, h - Thickness), Radius, ShownTone.Face);
        pen.Box(new Rect(22, 10, w - 22, h * .40f), Radius * .6f, new Color(0x38FFFFFF));
    }
}
