/*
 * Fills the page with buttons that load the other pages, a language list and a row that clears the
 * loading block.
 */
namespace Zimoweave;

/// <summary>The first page of the debug menu, which leads to all others.</summary>
public sealed class SectionDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        var page = pages.Sections;
        Show(1, pages.Elo);
        // The array keeps the order of the options, so the chosen index fits: the third option
        // gives 2, thus languages[2].
        var languages = LanguageController.AvailableLanguages.ToArray();
        page.Dropdown(2, "Language", languages.Select(language => $"{language}"),
            chosen => LanguageController.Instance.ChangeLanguage(languages[chosen]));
        Show(4, pages.Currencies);
        Show(5, pages.Utility);
        Show(6, pages.LiveOps);
        Show(7, pages.Leaderboard);
        Show(8, pages.Achievements);
        Show(9, pages.Quests);
        Show(10, pages.DailyGift);
        Show(11, pages.Dev);
        Show(12, pages.Matchmaking);
        Show(13, pages.SeasonalCollection);
        Show(14, pages.AdTests);
        // Clears the flag that pressing HiddenDebugTool sets on the title screen.
        page.Button(15, "Continue Loading", () => DebugTool.Instance.PersistentData.LoadingBlocked = false);

        // The row must stay, or OnRowDone would close the menu just after the section appears.
        void Show(int place, DebugPage section) =>
            page.Button(place, section.Title, () => DebugTool.Instance.LoadTestMethods(section), stays: true);
    }
}
