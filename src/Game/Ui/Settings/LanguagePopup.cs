namespace Zimoweave;

/// <summary>All languages in their own words. A tap changes the game at once.</summary>
public sealed class LanguagePopup : PopupBase
{
    private readonly Dictionary<Language, BigButton> buttons = [];

    protected override Node Build()
    {
        foreach (var language in LanguageController.AvailableLanguages)
            buttons[language] = new BigButton(Text.Misc("language_" + language), () => SetLanguage(language))
            {
                Width = 380, Height = 132,
            };
        Mark();
        return new PopupCard(Text.Misc("language"))
        {
            Children =
            [
                new Icon("globe-showing-europe-africa", 220),
                new Node { Layout = Layout.Grid(Math.Min(2, buttons.Count), 20), Children = [.. buttons.Values] },
            ],
        };
    }

    /// <summary>The language in use can't be chosen again.</summary>
    private void Mark()
    {
        foreach (var (language, button) in buttons)
        {
            bool isCurrent = language == LanguageController.Instance.Language;
            (button.Touchable, button.Tone) = (!isCurrent, isCurrent ? Tone.Green : Tone.Blue);
        }
    }

    private void SetLanguage(Language language)
    {
        Player.SelectedLanguage = language.ToString();
        LanguageController.Instance.SetLanguageFromLocalSave();
        Mark();
        var scenes = ZimoSceneManager.Instance;               // the map is made anew, with all its texts
        if (scenes.IsActiveScene(Scenes.LevelSelect)) scenes.ChangeSceneWhenLoaded(Scenes.LevelSelect);
    }
}
