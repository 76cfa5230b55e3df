using System.Globalization;

namespace Engine;

/// <summary>A box in which the player writes one line of text.</summary>
public class TextBox : Box
{
    private readonly Label label, placeholderLabel;
    private readonly Box caret, underline;
    private string text = "", originalText = "";
    /// <summary>The word that the system is still putting together from several keys.</summary>
    private string unfinishedWord = "";
    private int caretIndex;
    private float blinkTime;

    public int MaxLength = 32;
    public float FontSize
    {
        get => label.FontSize;
        set
        {
            label.FontSize = value;
            placeholderLabel.FontSize = value;
            caret.Height = value * 1.2f;
        }
    }
    /// <summary>The colour of the placeholder, which is seen until something is written.</summary>
    public Color HintColor { set => placeholderLabel.Color = value; }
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
        var blue = new Color(0xFF3D7BF0);
        placeholderLabel = new Label(placeholder)
        {
            FontSize = 52, Weight = 600, Color = new(0xFFB9C6DF), Anchor = Place.Left,
        };
        label = new Label { FontSize = 52, IsPlainText = true, Anchor = Place.Left };
        caret = new Box { Width = 5, Height = 62, Fill = blue, Anchor = Place.Left, Active = false };
        underline = new Box { Height = 4, Fill = blue, Anchor = Place.Left, Active = false };
        Children = [placeholderLabel, label, caret, underline];
        Text = text;
    }

    public string Text
    {
        get => text;
        set
        {
            text = value;
            caretIndex = value.Length;
            unfinishedWord = "";
            UpdateLabels();
        }
    }

    private void UpdateLabels()
    {
        label.Text = text.Insert(caretIndex, unfinishedWord);
        placeholderLabel.Active = label.Text.Length == 0;
    }

    /// <summary>
    /// Shows a word that the system is still putting together from several keys, as for Japanese. It is underlined, and
    /// becomes part of the text later.
    /// </summary>
    internal void Compose(string newWord)
    {
        unfinishedWord = newWord;
        UpdateLabels();
    }

    /// <summary>The place of the text cursor. The system shows its suggestions below it.</summary>
    internal Rect CaretArea => caret.Bounds;

    public bool IsFocused => App.Current.Input.FocusedTextBox == this;

    public void Focus()
    {
        if (!IsFocused) originalText = Text;
        App.Current.Input.Focus(this);
        caret.Active = true;
        blinkTime = 0;
    }

    internal void OnFocusLost()
    {
        caret.Active = false;
        underline.Active = false;
        if (unfinishedWord.Length > 0) Compose("");
        OnDone?.Invoke(Text);
    }

    internal void Insert(string typed)
    {
        string added = string.Concat(typed.Where(c => !char.IsControl(c)));
        int space = MaxLength - Text.Length;
        if (space <= 0 || added.Length == 0) return;
        if (added.Length > space)
        {
            if (char.IsHighSurrogate(added[space - 1])) space--;  // an emoji is never cut in two
            added = added[..space];
        }
        Change(Text.Insert(caretIndex, added), caretIndex + added.Length);
    }

    internal void HandleKey(Key key)
    {
        blinkTime = 0;
        if (unfinishedWord.Length > 0) return;  // the key belongs to the unfinished word
        switch (key)
        {
            case Key.Backspace when caretIndex > 0:
                Change(Text.Remove(PreviousIndex, caretIndex - PreviousIndex), PreviousIndex);
                break;
            case Key.Delete when caretIndex < Text.Length:
                Change(Text.Remove(caretIndex, NextIndex - caretIndex), caretIndex);
                break;
            case Key.Left: caretIndex = PreviousIndex; break;
            case Key.Right: caretIndex = NextIndex; break;
            case Key.Home: caretIndex = 0; break;
            case Key.End: caretIndex = Text.Length; break;
            case Key.Enter:
                App.Current.Input.Focus(null);
                OnSubmit?.Invoke(Text);
                break;
            case Key.Escape:  // back to the text from before the player began to write
                if (Text != originalText) Change(originalText, originalText.Length);
                App.Current.Input.Focus(null);
                break;
        }
    }

    // The start of the letter before the cursor, and the end of the one after it. An emoji is several characters long
    // and must never be cut in two.
    private int PreviousIndex => StringInfo.ParseCombiningCharacters(Text).LastOrDefault(start => start < caretIndex);
    private int NextIndex => caretIndex + StringInfo.GetNextTextElementLength(Text, caretIndex);

    private void Change(string newText, int newCaretIndex)
    {
        Text = newText;
        caretIndex = newCaretIndex;
        OnChange?.Invoke(newText);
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
        blinkTime += delta;
        caret.Opacity = blinkTime % 1 < .55f ? 1 : 0;
        float start = GetCaretX(caretIndex), end = GetCaretX(caretIndex + unfinishedWord.Length);
        caret.Translation = new Vector2(end, 0);
        underline.Active = unfinishedWord.Length > 0;
        underline.Translation = new(start, label.FontSize * .62f);
        underline.Width = end - start;
    }

    private float GetCaretX(int characters) => characters == 0 ? 0 : label.GetCaretX(characters);
}
