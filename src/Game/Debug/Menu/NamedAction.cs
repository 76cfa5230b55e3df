using System.Text.RegularExpressions;
using TextAlignment = Topten.RichTextKit.TextAlignment;

namespace Zimoweave;

/// <summary>A row of the testers' menu. What it shows is made anew each time its page is seen.</summary>
/// <param name="Stays">The menu stays open when the row has done its work.</param>
public abstract partial record NamedAction(string Name, bool Stays)
{
    protected const float Tall = 76, Letters = 32, Round = 16;

    public abstract Node CreateAndSetup();

    protected string Label => Spaced(Name);

    /// <summary>"TriggerCurrentFlow" reads "Trigger Current Flow".</summary>
    internal static string Spaced(string name) => WordInWord().Replace(name, "$1 $2");

    [GeneratedRegex("([a-z])([A-Z])")] private static partial Regex WordInWord();

    /// <summary>What fails is a line in the log, and the menu stays.</summary>
    protected void Do(Action act) => Log.Guard(() =>
    {
        try { act(); }
        catch (NothingDone why)
        {
            why.Tell(why.Message);
            return;
        }
        DebugTool.Instance.HasActed(this);
    }, Name);

    protected static ZimoButton Row(string text, Color color, Action tap) => new()
    {
        Name = text, Width = Length.Fill, Height = Tall, Radius = Round, Fill = color, Padding = (14, 0),
        Children = [new Label(text) { FontSize = Letters, Plain = true }], OnTap = tap,
    };
}

/// <summary>A row that can't act now says so, and the menu stays. No failure: nobody needs to know where.</summary>
public sealed class NothingDone(string why, Action<string>? tell = null) : Exception(why)
{
    public Action<string> Tell => tell ?? Log.Error;
}

public sealed record ButtonAction(string Name, Action Action, bool Stays) : NamedAction(Name, Stays)
{
    public override Node CreateAndSetup() => Row(Label, Palette.Paper, () => Do(Action));
}

public sealed record ToggleAction(string Name, Action<bool> ActionOnToggleChanged, bool Stays)
    : NamedAction(Name, Stays)
{
    /// <summary>What was chosen last.</summary>
    public bool startValue;

    public override Node CreateAndSetup() => new Box
    {
        Name = Name, Width = Length.Fill, Height = Tall, Radius = Round, Fill = Palette.Mist, Padding = (14, 0),
        Layout = Layout.Row(6), Children =
        [
            new Label(Label) { FontSize = Letters, Plain = true, Width = Length.Fill, Align = TextAlignment.Left },
            new Node { Width = 112, Height = Tall, Children = [Switch()] },
        ],
    };

    private Node Switch() => new()
    {
        Anchor = Place.Right, Scale = .66f, Origin = new(1, .5f), Children =
        [
            new ZimoToggle(startValue, isOn =>
            {
                startValue = isOn;
                Do(() => ActionOnToggleChanged(isOn));
            }),
        ],
    };
}

/// <summary>Acts when the tester leaves it, if anything was typed, and at the enter key even if nothing was.</summary>
public sealed record InputFieldAction(string Name, Action<string> ActionOnValueChange, bool Stays)
    : NamedAction(Name, Stays)
{
    public Func<string, bool>? Ignores { get; init; }

    public override Node CreateAndSetup()
    {
        var box = new TextBox(placeholder: Name)
        {
            Name = Name, Width = Length.Fill, Height = Tall, Radius = Round, Padding = (14, 0), FontSize = Letters,
            MaxLength = 400, HintColor = Palette.Soft, Fill = Palette.Mist,
        };
        string last = "";
        box.OnDone = typed =>
        {
            (last, box.Text) = (typed, "");
            if (typed != "") Act();
        };
        box.OnSubmit = _ => { if (last == "") Act(); };
        return box;

        void Act()
        {
            if (box.Shown && Ignores?.Invoke(last) != true) Do(() => ActionOnValueChange(last));
        }
    }
}

/// <summary>Shows what is chosen; a touch opens the others below it.</summary>
public sealed record DropdownAction(string Name, string[] options, Action<int> ActionOnValueChange)
    : NamedAction(Name, true)
{
    public int startValue;

    public override Node CreateAndSetup()
    {
        var list = new Node { Name = Name, Width = Length.Fill, Layout = Layout.Column(6) };
        Close();
        return list;

        void Close() => list.Refill(Row($"{options.ElementAtOrDefault(startValue)} …", Palette.Mist, Open));
        void Open() => list.Refill(options.Select((option, i) => Row(option, Palette.Mist, () =>
        {
            startValue = i;
            Close();
            Do(() => ActionOnValueChange(i));
        })));
    }
}

/// <summary>Leaves a place free.</summary>
public sealed record SpacerAction() : NamedAction("", true)
{
    public override Node CreateAndSetup() => new() { Width = Length.Fill, Height = Tall };
}
