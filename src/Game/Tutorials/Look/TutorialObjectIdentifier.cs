namespace Zimoweave;

/// <summary>What stands beside a level's board, under the names that lesson files use.</summary>
public enum UiType
{
    LevelNumber, TopBanner, Lives, Boosters, SwitchButton, SettingsButton, SkipTutorialButton, ZodedeDariduriUI,
}

/// <summary>Gives the node in which it lies a name, by which the actions of lessons find it.</summary>
public sealed class TutorialObjectIdentifier : Node
{
    public string identifier { get; }

    public TutorialObjectIdentifier(string identifier) =>
        (this.identifier, Loose, Touchable) = (identifier, true, false);
    public TutorialObjectIdentifier(UiType type) : this(type.ToString()) { }

    /// <summary>Of several the last one.</summary>
    public static Node? Find(string identifier) => App.Current.Root.All<TutorialObjectIdentifier>()
        .LastOrDefault(mark => mark.identifier == identifier)?.Parent;
    public static Node? Find(UiType type) => Find(type.ToString());

    /// <summary>Lets it come or go.</summary>
    public static void Show(UiType type, bool show)
    {
        if (Find(type) is not { } thing) return;
        (thing.Active, thing.Touchable) = (thing.Active || show, show);
        thing.FadeTo(show ? 1 : 0);
    }
}
