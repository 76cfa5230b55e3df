namespace Zimoweave;

/// <summary>All languages that the game speaks. A tap changes it at once.</summary>
public sealed class LanguagePopup : PopupBase
{
    private readonly Dictionary<Language, ZimoButton> buttons = [];
    private PopupCard card = null!;

    protected override Node Build()
    {
        foreach (var language in LanguageController.AvailableLanguages)
        {
            var button = buttons[language] = new ZimoButton { Width = 386, Height = 124, Radius = 44 };
            button.Add(new Label($"{language}") { FontSize = 38, Weight = 700 });
            button.SetOnClickEvent(() => SetLanguage(language));
        }
        Mark();
        return card = new PopupCard(Text.Misc("language"))
        {
            Children =
            [
                new PlaceWindow(320, new Icon("globe-showing-europe-africa", 220)),
                new Node { Layout = Layout.Grid(Math.Min(2, buttons.Count), 18), Children = [.. buttons.Values] },
            ],
        };
    }

    /// <summary>The language in use can't be chosen again.</summary>
    private void Mark()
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
        card.Ribbon.Title.Text = Text.Misc("language");
        Mark();
    }
}
