namespace Zimoweave;

/// <summary>The popup with all languages of the game. A tap changes the language at once.</summary>
public sealed class LanguagePopup : PopupBase
{
    /// <summary>
    /// The name of each language in that language, because a player may read no other. English isn't listed, because
    /// the enum has its name.
    /// </summary>
    private static readonly Dictionary<Language, string> ownNames = new()
    {
        [Language.German] = "Deutsch", [Language.Spanish] = "Español", [Language.French] = "Français",
        [Language.Japanese] = "日本語", [Language.Italian] = "Italiano", [Language.Korean] = "한국어",
        [Language.Portuguese] = "Português", [Language.Dutch] = "Nederlands", [Language.Polish] = "Polski",
        [Language.Czech] = "Čeština", [Language.ChineseTraditional] = "繁體中文",
        [Language.ChineseSimplified] = "简体中文",
    };

    private static WebServiceController Web => WebServiceController.Instance;

    private readonly Dictionary<Language, ZimoButton> buttons = [];
    private PopupCard card = null!;

    protected override Node Build()
    {
        foreach (var language in LanguageController.AvailableLanguages)
        {
            var button = new ZimoButton { Width = 386, Height = 124, Radius = 44 };
            buttons[language] = button;
            button.Add(CreateNames(language));
            button.SetOnClickEvent(() => SetLanguage(language));
        }
        MarkCurrent();
        card = new PopupCard(Text.Misc("language"))
        {
            Children =
            [
                new SceneryWindow(320, new StandingIcon("globe-showing-europe-africa", 220)),
                new Node { Layout = Layout.Grid(Math.Min(2, buttons.Count), 18), Children = [.. buttons.Values] },
            ],
        };
        return card;
    }

    private static Node CreateNames(Language language)
    {
        var names = new Node { Layout = Layout.Column(-4) };
        names.Add(new Label(ownNames.GetValueOrDefault(language, $"{language}")) { FontSize = 50, Weight = 700 });
        if (ownNames.ContainsKey(language))
            names.Add(new Label($"{language}") { FontSize = 28, Weight = 600, Opacity = .8f });
        return names;
    }

    /// <summary>Highlights the language in use, which can't be chosen again.</summary>
    private void MarkCurrent()
    {
        foreach (var (language, button) in buttons)
        {
            bool isCurrent = language == LanguageController.Instance.Language;
            button.Touchable = !isCurrent;
            button.Fill = isCurrent ? Palette.Leaf.Mix(Palette.Paper, .55f) : Palette.Mist;
        }
    }

    private void SetLanguage(Language language)
    {
        Player.SelectedLanguage = language.ToString();
        LanguageController.Instance.SetLanguageFromLocalSave();
        Web.Request(Web.GetInGameMessages());  // the server sends messages in the language of the request
        card.Ribbon.Title.Text = Text.Misc("language");
        MarkCurrent();
    }
}
