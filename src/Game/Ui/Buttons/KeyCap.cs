namespace Zimoweave;

/// <summary>
/// Shows which key does the same as the button beside it. The key cap is seen only while the player uses the keyboard,
/// and moves down while the key is held.
/// </summary>
public sealed class KeyCap : Node
{
    private const float KeyHeight = 58, Thickness = 7, CornerRadius = 14, FadeTime = .2f, PressTime = .08f;
    private readonly Key key;
    private readonly Face face;
    private bool isDown;

    public KeyCap(Key key)
    {
        this.key = key;
        Width = key switch { Key.Space => 104, Key.Tab => 92, _ => KeyHeight };
        Height = KeyHeight;
        IgnoresLayout = true;
        Touchable = false;
        Opacity = 0;
        face = new Face(key == Key.Space)
        {
            Width = Length.Fill, Height = KeyHeight - Thickness, Anchor = Place.Top,
        };
        Add(face);
        if (key != Key.Space) face.Add(new Label(LabelFor(key)) { FontSize = 38, Weight = 800 });
    }

    /// <summary>Returns true while the key has an effect. The key cap is hidden while it has none.</summary>
    public Func<bool> Works { private get; init; } = static () => true;
    public bool IsSeen { get; private set; }
    /// <summary>True while an animation shows how the key is pressed.</summary>
    public bool IsShownDown { private get; set; }

    private static string LabelFor(Key key) =>
        key is >= Key.Digit0 and <= Key.Digit9 ? $"{key - Key.Digit0}" : $"{key}";

    protected override void Update(float delta)
    {
        var input = App.Current.Input;
        bool isUseful = input.UsesKeyboard && Works();
        if (IsSeen != isUseful)
        {
            IsSeen = isUseful;
            FadeTo(IsSeen ? 1 : 0, FadeTime);
        }
        bool isPressed = IsShownDown || input.IsHeld(key);
        if (isDown == isPressed) return;
        isDown = isPressed;
        float from = face.Translation.Y, to = isDown ? Thickness - 1 : 0;
        face.Tween(PressTime, t =>
        {
            float depth = from + (to - from) * t;
            face.Translation = new(0, depth);
            face.Scale = 1 - .01f * depth;
        });
    }

    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        pen.Shadow(new Rect(2, 6, w - 2, h + 4), CornerRadius, 10, Palette.Shade);
        pen.Box(new Rect(0, Thickness, w, h), CornerRadius, Palette.Grey);
    }

    private sealed class Face(bool isBlank) : Node
    {
        protected override void Paint(Pen pen)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            pen.Box(new Rect(0, 0, w, h), CornerRadius, Palette.Paper);
            if (!isBlank) return;
            float left = w * .26f, right = w - left, top = h * .41f, bottom = h * .64f;  // the symbol of the space bar
            pen.Line(new(left, top), new(left, bottom), 7, Palette.Ink);
            pen.Line(new(left, bottom), new(right, bottom), 7, Palette.Ink);
            pen.Line(new(right, bottom), new(right, top), 7, Palette.Ink);
        }
    }
}
