namespace Zimoweave;

/// <summary>The key that does the same, as it looks on a keyboard. Seen only while somebody plays by keys.</summary>
public sealed class KeyCap : Node
{
    private const float Tall = 58, Thick = 7, Round = 14, FadeTime = .2f;
    private readonly Key key;
    private bool isSeen;

    public KeyCap(Key key)
    {
        this.key = key;
        (Width, Height) = (key switch { Key.Space => 104, Key.Tab => 92, _ => Tall }, Tall);
        (Loose, Touchable, Opacity) = (true, false, 0);
        if (key != Key.Space) Add(new Label(Written(key)) { FontSize = 38, Weight = 800, Offset = new(0, Thick / -2) });
    }

    private static string Written(Key key) => key is >= Key.Digit0 and <= Key.Digit9 ? $"{key - Key.Digit0}" : $"{key}";

    protected override void Update(float delta)
    {
        if (isSeen == App.Current.Input.PlaysByKeys) return;
        isSeen = !isSeen;
        this.FadeTo(isSeen ? 1 : 0, FadeTime);
    }

    protected override void Paint(Pen pen)
    {
        float w = Extent.X, h = Extent.Y;
        pen.Shadow(new Rect(2, 6, w - 2, h + 4), Round, 10, Palette.Shade);
        pen.Box(new Rect(0, 0, w, h), Round, Palette.Faint);
        pen.Box(new Rect(0, 0, w, h - Thick), Round, Palette.Paper);
        if (key != Key.Space) return;
        float left = w * .26f, right = w - left, top = h * .36f, foot = h * .56f;       // the sign for a blank
        pen.Line(new(left, top), new(left, foot), 7, Palette.Ink);
        pen.Line(new(left, foot), new(right, foot), 7, Palette.Ink);
        pen.Line(new(right, foot), new(right, top), 7, Palette.Ink);
    }
}
