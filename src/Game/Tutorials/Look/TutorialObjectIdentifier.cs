namespace Zimoweave;

/// <summary>Things beside a level's board, with the names that tutorial files use.</summary>
public enum UiType
{
    LevelNumber, TopBanner, Lives, Boosters, SwitchButton, SettingsButton, SkipTutorialButton, ZodedeDariduriUI,
}

/// <summary>Gives its parent node a name, by which the actions of tutorials find that node.</summary>
public sealed class TutorialObjectIdentifier : Node
{
    public string identifier { get; }

    public TutorialObjectIdentifier(string identifier)
    {
        this.identifier = identifier;
        IgnoresLayout = true;
        Touchable = false;
    }

    public TutorialObjectIdentifier(UiType type) : this(type.ToString()) { }

    /// <summary>Returns the thing with this name; if there are several, the last one.</summary>
    public static Node? Find(string identifier) => App.Current.Root.All<TutorialObjectIdentifier>()
        .LastOrDefault(mark => mark.identifier == identifier)?.Parent;
    public static Node? Find(UiType type) => Find(type.ToString());

    /// <summary>Fades a thing in or out.</summary>
    public static void Show(UiType type, bool isShown)
    {
        if (Find(type) is not { } node) return;
        node.Active = node.Active || isShown;
        node.Touchable = isShown;
        node.FadeTo(isShown ? 1 : 0);
    }
}
