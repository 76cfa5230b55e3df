using System.Globalization;

namespace Engine;

/// <summary>A line in which one writes.</summary>
public class TextBox : Box
{
    private readonly Label label, hint;
    private readonly Box caret;
    private int at;
    private float blink;

    public int MaxLength = 32;
    public float FontSize
    {
        get => label.FontSize;
        set => (label.FontSize, hint.FontSize, caret.Height) = (value, value, value * 1.2f);
    }
    /// <summary>Told after every change.</summary>
    public Action<string>? OnChange;
    /// <summary>Enter was pressed.</summary>
    public Action<string>? OnSubmit;
    /// <summary>Nobody writes in it any more, for whatever reason.</summary>
    public Action<string>? OnDone;

    public TextBox(string text = "", string placeholder = "")
    {
        Radius = 36;
        Fill = new Color(0xFFEAF2FE);
        Height = 120;
        Padding = (40, 0);
        Solid = true;
        Children =
        [
            hint = new Label(placeholder) { FontSize = 52, Weight = 600, Color = new(0xFFB9C6DF), Anchor = Place.Left },
            label = new Label { FontSize = 52, Plain = true, Anchor = Place.Left },
            caret = new Box
            {
                Width = 5, Height = 62, Fill = new Color(0xFF3D7BF0), Anchor = Place.Left, Active = false,
            },
        ];
        Text = text;
    }

    public string Text
    {
        get => label.Text;
        set
        {
            label.Text = value;
            hint.Active = value.Length == 0;
            at = value.Length;
        }
    }

    public bool IsWriting => App.Current.Input.Writing == this;

    public void Focus()
    {
        App.Current.Input.Focus(this);
        (caret.Active, blink) = (true, 0);
    }

    internal void Left()
    {
        caret.Active = false;
        OnDone?.Invoke(Text);
    }

    internal void Write(string text)
    {
        string clean = string.Concat(text.Where(c => !char.IsControl(c)));
        int room = MaxLength - Text.Length;
        if (room <= 0 || clean.Length == 0) return;
        if (clean.Length > room) clean = clean[..(char.IsHighSurrogate(clean[room - 1]) ? room - 1 : room)];
        Change(Text.Insert(at, clean), at + clean.Length);
    }

    internal void Hear(Key key)
    {
        blink = 0;
        switch (key)
        {
            case Key.Backspace when at > 0: Change(Text.Remove(Before, at - Before), Before); break;
            case Key.Delete when at < Text.Length: Change(Text.Remove(at, After - at), at); break;
            case Key.Left: at = Before; break;
            case Key.Right: at = After; break;
            case Key.Home: at = 0; break;
            case Key.End: at = Text.Length; break;
            case Key.Enter:
                App.Current.Input.Focus(null);
                OnSubmit?.Invoke(Text);
                break;
            case Key.Escape: App.Current.Input.Focus(null); break;
        }
    }

    // A letter may be several characters long: an emoji is never cut in two.
    private int Before => StringInfo.ParseCombiningCharacters(Text).LastOrDefault(start => start < at);
    private int After => at + StringInfo.GetNextTextElementLength(Text, at);

    private void Change(string text, int caretAt)
    {
        Text = text;
        at = caretAt;
        OnChange?.Invoke(text);
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == Phase.Release && Covers(touch.At)) Focus();
        return true;
    }

    protected override void OnHide()
    {
        if (IsWriting) App.Current.Input.Focus(null);
    }

    protected override void Update(float delta)
    {
        if (!caret.Active) return;
        blink += delta;
        caret.Opacity = blink % 1 < .55f ? 1 : 0;
        caret.Shift = new Vector2(at == 0 ? 0 : label.WidthOf(at), 0);
    }
}
