namespace Zimoweave;

/// <summary>A row of the testers' menu. What it shows is made anew each time its page is seen.</summary>
public abstract record NamedAction(string Name)
{
    protected const float Tall = 84, Letters = 34;

    public abstract Node CreateAndSetup();

    /// <summary>"UnlockLevel" reads "Unlock Level".</summary>
    protected string Label => System.Text.RegularExpressions.Regex.Replace(Name, "([a-z])([A-Z])", "$1 $2");

    protected Node Row(params Node[] children) => new Box
    {
        Name = Name, Width = Length.Fill, Height = Tall, Radius = 18, Fill = Palette.Mist, Padding = (18, 0),
        Children = children,
    };

    protected static Label Words(string text) =>
        new(text) { FontSize = Letters, Plain = true, Anchor = Place.Left, Width = Length.Fill };
}

public sealed record ButtonAction(string Name, Action Action) : NamedAction(Name)
{
    public override Node CreateAndSetup() => new ZimoButton
    {
        Name = Name, Width = Length.Fill, Height = Tall, Radius = 18, Fill = Palette.Paper, Padding = (18, 0),
        Children = [new Label(Label) { FontSize = Letters, Plain = true, Weight = 700 }],
        OnTap = () => Log.Guard(Action, Name),
    };
}

public sealed record ToggleAction(string Name, Action<bool> ActionOnToggleChanged) : NamedAction(Name)
{
    /// <summary>What was chosen last.</summary>
    public bool startValue;

    public override Node CreateAndSetup() => Row(Words(Label), new ZimoToggle(startValue, isOn =>
    {
        startValue = isOn;
        Log.Guard(() => ActionOnToggleChanged(isOn), Name);
    }) { Anchor = Place.Right, Scale = .72f, Origin = new(1, .5f) });
}

public sealed record InputFieldAction(string Name, Action<string> ActionOnValueChange) : NamedAction(Name)
{
    public override Node CreateAndSetup() => new TextBox(placeholder: Name)
    {
        Name = Name, Width = Length.Fill, Height = Tall, Radius = 18, FontSize = Letters, MaxLength = 400,
        OnSubmit = typed => Log.Guard(() => ActionOnValueChange(typed), Name),
    };
}

/// <summary>Shows what is chosen; a touch opens the others below it.</summary>
public sealed record DropdownAction(string Name, string[] options, Action<int> ActionOnValueChange) : NamedAction(Name)
{
    public int startValue;

    public override Node CreateAndSetup()
    {
        var list = new Node { Width = Length.Fill, Layout = Layout.Column(6) };
        Close();
        return list;

        void Close() => list.Refill(Option($"{Label}: {options.ElementAtOrDefault(startValue)} ...", Open));
        void Open() => list.Refill([.. options.Select((option, i) => Option(option, () =>
        {
            startValue = i;
            Close();
            Log.Guard(() => ActionOnValueChange(i), Name);
        }))]);
    }

    private static ZimoButton Option(string text, Action tap) => new()
    {
        Name = text, Width = Length.Fill, Height = Tall, Radius = 18, Fill = Palette.Mist, Padding = (18, 0),
        Children = [new Label(text) { FontSize = Letters, Plain = true }], OnTap = tap,
    };
}

public sealed record SpacerAction() : NamedAction("Spacer")
{
    public override Node CreateAndSetup() => new() { Name = Name, Width = Length.Fill, Height = Tall / 2 };
}
