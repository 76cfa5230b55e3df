using System.Globalization;

namespace Engine;

/// <summary>A box in which the player writes one line of text.</summary>
public class TextBox : Box
{
    private readonly Label label, hint;
    private readonly Box caret, line;
    private string text = "", composing = "";
    private int at;
    private float blink;
    private string before = "";

    public int MaxLength = 32;
    public float FontSize
    {
        get => label.FontSize;
        set
        {
            label.FontSize = value;
            hint.FontSize = value;
            caret.Height = value * 1.2f;
        }
    }
    /// <summary>The colour of the placeholder, which is seen until something is written.</summary>
    public Color HintColor { set => hint.Color = value; }
    /// <summary>Called with the new text after each change that the player makes.</summary>
    public Action<string>? OnChange;
    /// <summary>Called when the player presses Enter.</summary>
    public Action<string>? OnSubmit;
    /// <summary>Called when the player stops writing in the box, for whatever reason.</summary>
    public Action<string>? OnDone;

    public TextBox(string text = "", string placeholder = "")
    {
        Radius = 36;
        Fill = new Color(0xFFEAF2FE);
        Height = 120;
        Padding = (40, 0);
        BlocksTouches = true;
        Children =
        [
            hint = new Label(placeholder) { FontSize = 52, Weight = 600, Color = new(0xFFB9C6DF), Anchor = Place.Left },
            label = new Label { FontSize = 52, IsPlainText = true, Anchor = Place.Left },
            caret = new Box
            {
                Width = 5, Height = 62, Fill = new Color(0xFF3D7BF0), Anchor = Place.Left, Active = false,
            },
            line = new Box { Height = 4, Fill = new Color(0xFF3D7BF0), Anchor = Place.Left, Active = false },
        ];
        Text = text;
    }

    public string Text
    {
        get => text;
        set
        {
            text = value;
            at = value.Length;
            composing = "";
            Show();
        }
    }

    private void Show()
    {
        label.Text = text.Insert(at, composing);
        hint.Active = label.Text.Length == 0;
    }

    /// <summary>
    /// Shows a word that the system is still putting together from several keys, as for Japanese. It is underlined, and
    /// becomes part of the text later.
    /// </summary>
    internal void Compose(string parts)
    {
        composing = parts;
        Show();
    }

    /// <summary>The place of the text cursor. The system shows its suggestions below it.</summary>
    internal Rect CaretArea => caret.Bounds;

    public bool IsFocused => App.Current.Input.FocusedTextBox == this;

    public void Focus()
    {
        if (!IsFocused) before = Text;
        App.Current.Input.Focus(this);
        caret.Active = true;
        blink = 0;
    }

    internal void Left()
    {
        caret.Active = line.Active = false;
        if (composing.Length > 0) Compose("");
        OnDone?.Invoke(Text);
    }

    internal void Insert(string text)
    {
        string clean = string.Concat(text.Where(c => !char.IsControl(c)));
        int room = MaxLength - Text.Length;
        if (room <= 0 || clean.Length == 0) return;
        if (clean.Length > room) clean = clean[..(char.IsHighSurrogate(clean[room - 1]) ? room - 1 : room)];
        Change(Text.Insert(at, clean), at + clean.Length);
    }

    internal void HandleKey(Key key)
    {
        blink = 0;
        if (composing.Length > 0) return;                   // the key belongs to the unfinished word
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
            case Key.Escape:                            // back to the text from before
                if (Text != before) Change(before, before.Length);
                App.Current.Input.Focus(null);
                break;
        }
    }

    // The start of the letter before the cursor, and the end of the one after it. An emoji is several characters long
    // and must never be cut in two.
    private int Before => StringInfo.ParseCombiningCharacters(Text).LastOrDefault(start => start < at);
    private int After => at + StringInfo.GetNextTextElementLength(Text, at);

    private void Change(string changed, int caretAt)
    {
        Text = changed;
        at = caretAt;
        OnChange?.Invoke(changed);
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.IsTap) Focus();
        return true;
    }

    protected internal override bool IsClickable => true;

    protected override void OnHide()
    {
        if (IsFocused) App.Current.Input.Focus(null);
    }

    protected override void Update(float delta)
    {
        if (!caret.Active) return;
        blink += delta;
        caret.Opacity = blink % 1 < .55f ? 1 : 0;
        float from = Reach(at), to = Reach(at + composing.Length);
        caret.Translation = new Vector2(to, 0);
        (line.Active, line.Translation, line.Width) =
            (composing.Length > 0, new(from, label.FontSize * .62f), to - from);
    }

    private float Reach(int characters) => characters == 0 ? 0 : label.WidthOf(characters);
}
