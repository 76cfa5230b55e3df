using System.Text.RegularExpressions;
using TextAlignment = Topten.RichTextKit.TextAlignment;

namespace Zimoweave;

/// <summary>A row of the debug menu. Its node is built again each time the page is shown.</summary>
/// <param name="Stays">True if the menu stays open after the row has done its work.</param>
public abstract partial record NamedAction(string Name, bool Stays)
{
    protected const float RowHeight = 76, TextSize = 32, CornerRadius = 16;

    public abstract Node CreateAndSetup();

    protected string Label => SplitWords(Name);

    /// <summary>Separates the words in a name: "TriggerCurrentFlow" becomes "Trigger Current Flow".</summary>
    internal static string SplitWords(string name) => WordBoundary().Replace(name, "$1 $2");

    [GeneratedRegex("([a-z])([A-Z])")] private static partial Regex WordBoundary();

    /// <summary>Runs the action of the row. If it fails, the error is logged and the menu stays open.</summary>
    protected void RunAction(Action action) => Log.Guard(() =>
    {
        try { action(); }
        catch (DebugRowException exception)
        {
            exception.Report(exception.Message);
            return;
        }
        DebugTool.Instance.OnRowDone(this);
    }, Name);

    protected static ZimoButton MakeButton(string text, Color colour, Action onTap) => new()
    {
        Name = text, Width = Length.Fill, Height = RowHeight, Radius = CornerRadius, Fill = colour, Padding = (14, 0),
        Children = [new Label(text) { FontSize = TextSize, IsPlainText = true }], OnTap = onTap,
    };
}

/// <summary>
/// Thrown by a row that cannot do its work at the moment. Only the message is shown, without a stack trace, and the
/// menu stays open.
/// </summary>
public sealed class DebugRowException(string message, Action<string>? report = null) : Exception(message)
{
    public Action<string> Report => report ?? Log.Error;
}

public sealed record ButtonAction(string Name, Action Action, bool Stays) : NamedAction(Name, Stays)
{
    public override Node CreateAndSetup() => MakeButton(Label, Palette.Paper, () => RunAction(Action));
}

public sealed record ToggleAction(string Name, Action<bool> ActionOnToggleChanged, bool Stays)
    : NamedAction(Name, Stays)
{
    /// <summary>The state that was chosen last.</summary>
    public bool startValue;

    public override Node CreateAndSetup() => new Box
    {
        Name = Name, Width = Length.Fill, Height = RowHeight, Radius = CornerRadius, Fill = Palette.Mist,
        Padding = (14, 0), Layout = Layout.Row(6), Children =
        [
            new Label(Label) { FontSize = TextSize, IsPlainText = true, Width = Length.Fill,
                Align = TextAlignment.Left },
            new Node { Width = 112, Height = RowHeight, Children = [MakeSwitch()] },
        ],
    };

    private Node MakeSwitch() => new()
    {
        Anchor = Place.Right, Scale = .66f, Origin = new(1, .5f), Children =
        [
            new ZimoToggle(startValue, isOn =>
            {
                startValue = isOn;
                RunAction(() => ActionOnToggleChanged(isOn));
            }),
        ],
    };
}

/// <summary>
/// A row with a text field. It acts when the tester leaves the field after typing something, or presses Enter, even in
/// an empty field.
/// </summary>
public sealed record InputFieldAction(string Name, Action<string> ActionOnValueChange, bool Stays)
    : NamedAction(Name, Stays)
{
    /// <summary>Returns true for input that does nothing, without an error in the log.</summary>
    public Func<string, bool>? Ignores { get; init; }

    public override Node CreateAndSetup()
    {
        var box = new TextBox(placeholder: Name)
        {
            Name = Name, Width = Length.Fill, Height = RowHeight, Radius = CornerRadius, Padding = (14, 0),
            FontSize = TextSize, MaxLength = 400, HintColour = Palette.Soft, Fill = Palette.Mist,
        };
        string lastInput = "";
        box.OnDone = input =>
        {
            lastInput = input;
            box.Text = "";
            if (input != "") Act();
        };
        box.OnSubmit = _ => { if (lastInput == "") Act(); };  // OnDone was called first, and has handled any text
        return box;

        void Act()
        {
            if (box.IsVisible && Ignores?.Invoke(lastInput) != true) RunAction(() => ActionOnValueChange(lastInput));
        }
    }
}

/// <summary>A row that shows the chosen option. A tap opens the list of all options.</summary>
public sealed record DropdownAction(string Name, string[] options, Action<int> ActionOnValueChange)
    : NamedAction(Name, true)
{
    /// <summary>The index of the option that was chosen last.</summary>
    public int startValue;

    public override Node CreateAndSetup()
    {
        var list = new Node { Name = Name, Width = Length.Fill, Layout = Layout.Column(6) };
        Close();
        return list;

        void Close()
        {
            string label = $"{options.ElementAtOrDefault(startValue)} …";
            list.ReplaceChildren(MakeButton(label, Palette.Mist, Open));
        }
        void Open() => list.ReplaceChildren(options.Select((option, i) => MakeButton(option, Palette.Mist, () =>
        {
            startValue = i;
            Close();
            RunAction(() => ActionOnValueChange(i));
        })));
    }
}

/// <summary>An empty place between rows.</summary>
public sealed record SpacerAction() : NamedAction("", true)
{
    public override Node CreateAndSetup() => new() { Width = Length.Fill, Height = RowHeight };
}
