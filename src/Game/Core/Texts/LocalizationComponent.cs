namespace Zimoweave;

/// <summary>
/// A label that shows an entry of the text tables, and follows changes of the language. Bound variables are read again
/// and again while the label is seen. Screens don't need this: they are built anew in another language, with plain
/// labels and <see cref="Zimoweave.Text"/>. It is for what stays open over them.
/// </summary>
public class LocalizationComponent(LocalizationTable table, string key) : Label
{
    private readonly Dictionary<string, string> textVariables = [];
    private readonly Dictionary<string, Func<object?>> variableReaders = [];

    /// <summary>Seconds between two readings of bound variables; 0 reads them once.</summary>
    public float refreshRate = 1;

    /// <summary>The variables of the text, with their first values.</summary>
    public NamedValues Values
    {
        init
        {
            foreach (var variable in value) textVariables[variable.Name] = variable.Value?.ToString() ?? "";
        }
    }

    /// <summary>Bound variables, each with a function that returns its current value.</summary>
    public (string Name, Func<object?> Read)[] Binds
    {
        init
        {
            foreach (var (name, read) in value)
            {
                variableReaders[name] = read;
                textVariables[name] = "";
            }
        }
    }

    public string GetKeyName() => key;

    protected override void OnEnter()
    {
        base.OnEnter();
        RefreshLocalization();
        Listen(LanguageController.Instance.Changed, _ => RefreshLocalization());
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (variableReaders.Count > 0) Start(UpdateVariables());
    }

    private Steps UpdateVariables()
    {
        do
        {
            foreach (var (name, read) in variableReaders) textVariables[name] = read()?.ToString() ?? "";
            RefreshLocalization();
            yield return Wait.RealSeconds(refreshRate);
        }
        while (refreshRate > 0);
    }

    /// <summary>Changes a variable of the text. Does nothing if the label was made without that variable.</summary>
    public void SetArgument(string argumentName, string argumentValue)
    {
        if (!textVariables.ContainsKey(argumentName)) return;
        textVariables[argumentName] = argumentValue;
        RefreshLocalization();
    }

    public void ChangeKey(string newKey) => ChangeTableAndKey(table, newKey);

    public void ChangeTableAndKey(LocalizationTable newTable, string newKey)
    {
        table = newTable;
        key = newKey;
        RefreshLocalization();
    }

    public void RefreshLocalization()
    {
        var variables = textVariables.Select(v => (v.Key, (object?)v.Value));
        Text = LanguageController.GetLocalizedString(table, key, [.. variables]);
    }
}
