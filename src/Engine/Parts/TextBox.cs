using System.Globalization;

namespace Engine;

/// <summary>
/// A box in which the player writes one line of text. The mouse and the usual keys select, copy and paste parts of it.
/// </summary>
public class TextBox : Box
{
    private readonly Label label, placeholderLabel;
    private readonly Box caret, underline, highlight;
    private string text = "", originalText = "";
    /// <summary>The word that the system is still putting together from several keys.</summary>
    private string unfinishedWord = "";
    private int caretIndex;
    /// <summary>
    /// The text between here and the cursor is selected. Equal to <see cref="caretIndex"/> if nothing is.
    /// </summary>
    private int selectionIndex;
    private float blinkTime;
    private (double Time, Vector2 Position) lastClick = (double.MinValue, default);

    public int MaxLength = 32;
    public float FontSize
    {
        get => label.FontSize;
        set
        {
            label.FontSize = value;
            placeholderLabel.FontSize = value;
            caret.Height = value * 1.2f;
            highlight.Height = value * 1.2f;
        }
    }
    /// <summary>The colour of the placeholder, which is seen until something is written.</summary>
    public Color HintColour { set => placeholderLabel.Colour = value; }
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
            FontSize = 52, Weight = 600, Colour = new(0xFF8095BE), Anchor = Place.Left,
        };
        label = new Label { FontSize = 52, IsPlainText = true, Anchor = Place.Left };
        caret = new Box { Width = 5, Height = 62, Fill = blue, Anchor = Place.Left, Active = false };
        underline = new Box { Height = 4, Fill = blue, Anchor = Place.Left, Active = false };
        highlight = new Box { Height = 62, Fill = blue.WithAlpha(64), Anchor = Place.Left, Active = false };
        Children = [highlight, placeholderLabel, label, caret, underline];
        Text = text;
    }

    public string Text
    {
        get => text;
        set
        {
            text = value;
            SetCaret(value.Length);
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
        if (newWord.Length > 0) Replace("");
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
        highlight.Active = false;
        selectionIndex = caretIndex;
        KeepUnfinishedWord();
        OnDone?.Invoke(Text);
    }

    /// <summary>
    /// Adds the word that is still being put together, such as the last syllable of a Korean name, if there is room.
    /// </summary>
    private void KeepUnfinishedWord()
    {
        string word = unfinishedWord;
        Compose("");
        Insert(word);
    }

    internal void Insert(string typed)
    {
        string added = string.Concat(typed.Where(c => !char.IsControl(c)));
        int space = MaxLength - Text.Length + Text[Selection].Length;
        if (added.Length > space)
            added = added[..StringInfo.ParseCombiningCharacters(added).LastOrDefault(start => start <= space)];
        if (added.Length > 0) Replace(added);
    }

    /// <summary>Puts a text in the place of the selected one, or at the cursor if none is selected.</summary>
    private void Replace(string newPart)
    {
        var selection = Selection;
        Text = Text[..selection.Start] + newPart + Text[selection.End..];
        SetCaret(selection.Start.Value + newPart.Length);
    }

    /// <param name="withShift">True to select the text on the way of the cursor.</param>
    /// <param name="withControl">True if Ctrl is held down, or Cmd on a Mac.</param>
    internal void HandleKey(Key key, bool withShift, bool withControl)
    {
        blinkTime = 0;
        if (unfinishedWord.Length > 0) return;  // the key belongs to the unfinished word
        bool hasSelection = selectionIndex != caretIndex;
        switch (key)
        {
            case Key.A when withControl: SelectAll(); break;
            case Key.C or Key.X when withControl && hasSelection:
                App.Current.Clipboard.Text = Text[Selection];
                if (key == Key.X) Replace("");
                break;
            case Key.V when withControl:
                Insert(App.Current.Clipboard.Text.TrimStart('\r', '\n').Split('\r', '\n')[0]);
                break;
            case Key.Backspace or Key.Delete:
                if (!hasSelection) selectionIndex = key == Key.Delete ? NextIndex : PreviousIndex;
                Replace("");
                break;
            case Key.Left when hasSelection && !withShift: SetCaret(Selection.Start.Value); break;
            case Key.Right when hasSelection && !withShift: SetCaret(Selection.End.Value); break;
            case Key.Left: SetCaret(PreviousIndex, withShift); break;
            case Key.Right: SetCaret(NextIndex, withShift); break;
            case Key.Home: SetCaret(0, withShift); break;
            case Key.End: SetCaret(Text.Length, withShift); break;
            case Key.Enter:
                App.Current.Input.Focus(null);
                OnSubmit?.Invoke(Text);
                break;
            case Key.Escape:  // back to the text from before the player began to write
                SelectAll();
                Replace(originalText);
                App.Current.Input.Focus(null);
                break;
        }
    }

    // ---- the cursor and the selection

    private Range Selection => Math.Min(caretIndex, selectionIndex)..Math.Max(caretIndex, selectionIndex);

    /// <param name="selects">True if the other end of the selection stays where it is.</param>
    private void SetCaret(int index, bool selects = false)
    {
        caretIndex = index;
        if (!selects) selectionIndex = index;
    }

    private void SelectAll()
    {
        SetCaret(0);
        SetCaret(Text.Length, selects: true);
    }

    // The start of the letter before the cursor, and the end of the one after it. An emoji is several characters long
    // and must never be cut in two.
    private int PreviousIndex => StringInfo.ParseCombiningCharacters(Text).LastOrDefault(start => start < caretIndex);
    private int NextIndex => caretIndex + StringInfo.GetNextTextElementLength(Text, caretIndex);

    /// <summary>Returns the place between two letters that is nearest to a point of the screen.</summary>
    private int GetIndexAt(Vector2 screenPosition)
    {
        float x = label.ToLocal(screenPosition).X;
        return StringInfo.ParseCombiningCharacters(Text).Append(Text.Length)
            .MinBy(index => MathF.Abs(GetCaretX(index) - x));
    }

    /// <summary>A press sets the cursor, a drag selects the text on its way, and a double click selects all.</summary>
    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Press) Focus();
        if (unfinishedWord.Length > 0) return true;
        if (touch.Phase is TouchPhase.Press or TouchPhase.Drag)
            SetCaret(GetIndexAt(touch.ScreenPosition), selects: touch.Phase == TouchPhase.Drag);
        if (!touch.IsTap || App.Current.Input.HasMovedAway) return true;
        bool isAtLastClick = Vector2.Distance(touch.ScreenPosition, lastClick.Position) < Input.DoubleClickDistance;
        if (isAtLastClick && App.Current.RealTime < lastClick.Time + Input.DoubleClickTime) SelectAll();
        lastClick = (App.Current.RealTime, touch.ScreenPosition);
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
        int wordEnd = caretIndex + unfinishedWord.Length;
        caret.Translation = new(GetCaretX(wordEnd), 0);
        Mark(underline, caretIndex..wordEnd, y: label.FontSize * .62f);
        Mark(highlight, Selection, y: 0);
    }

    /// <summary>Places a mark at a part of the text, or hides it if the part is empty.</summary>
    private void Mark(Box mark, Range part, float y)
    {
        float start = GetCaretX(part.Start.Value), end = GetCaretX(part.End.Value);
        mark.Active = !part.Start.Equals(part.End);
        mark.Translation = new(start, y);
        mark.Width = end - start;
    }

    private float GetCaretX(int characters) => characters == 0 ? 0 : label.GetCaretX(characters);
}
