/*
 * Fills the testers' page for the season with numbered rows, each tied to an action from the
 * statically imported class. The dropdown sets the selected source, and its options are read when
 * the page is filled.
 */
using static Zimoweave.SeasonalCollectionEventDebugActions;

namespace Zimoweave;

/// <summary>The buttons for <see cref="SeasonalCollectionEventDebugActions"/>.</summary>
public sealed class SeasonalCollectionDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        var page = pages.SeasonalCollection;
        var sources = SourceOptions();
        page.Button(2, "Start Test Season", StartTestSeason);
        // IndexOf gives -1 if the selected source isn't among the options, so Max falls back to
        // the first one.
        page.Dropdown(3, "Source event", sources, SelectSource, Math.Max(0, sources.IndexOf($"{SelectedSource}")));
        page.Text(4, "Add Tokens (amount)", GrantTokens);
        page.Button(5, "Toggle double rewards", ToggleDoubleRewards);
        page.Button(6, "Test Duplicate Grant", TestDuplicateGrant);
        page.Button(7, "Grant Reward Avatar", GrantRewardAvatar);
        page.Button(8, "Equip Reward Avatar", EquipRewardAvatar);
        page.Button(9, "Close Season", CloseSeason);
        page.Button(10, "Reset", Reset);
        page.Button(11, "Load Config From File", () => LoadConfigFromFile(DefaultConfigPath));
        page.Button(12, "Log Rows", LogRows);
        page.Button(13, "Log State", LogState);
    }
}
