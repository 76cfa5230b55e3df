namespace Zimoweave;

/// <summary>All pages of the debug menu, with the rows of every feature.</summary>
public sealed class DebugPages
{
    private const string Back = "BACK";
    /// <summary>
    /// The numbers of the pages that show current values: Matchmaking, SeasonalCollection and AdTests. They are built
    /// again each time.
    /// </summary>
    private static readonly int[] rebuiltSections = [9, 11, 12];

    /// <summary>The pages in the order of their numbers.</summary>
    private readonly DebugPage[] sections;

    /// <summary>The rows that come first on every page while a level is played.</summary>
    public DebugPage Level { get; } = new("LEVEL");
    public DebugPage Sections { get; } = new("SECTIONS");
    public DebugPage Currencies { get; } = new("CURRENCIES");
    public DebugPage Utility { get; } = new("UTILITY");
    public DebugPage LiveOps { get; } = new("LIVEOPS");
    public DebugPage Leaderboard { get; } = new("LEADERBOARD");
    public DebugPage Achievements { get; } = new("ACHIEVEMENTS");
    public DebugPage Quests { get; } = new("QUESTS");
    public DebugPage DailyGift { get; } = new("DAILY GIFT");
    public DebugPage Dev { get; } = new("DEV");
    public DebugPage Matchmaking { get; } = new("MATCHMAKING");
    public DebugPage Elo { get; } = new("ELO");
    public DebugPage SeasonalCollection { get; } = new("SEASONAL COLLECTION EVENT");
    public DebugPage AdTests { get; } = new("ECPM & AD TESTS");

    public DebugPages()
    {
        sections =
        [
            Sections, Currencies, Utility, LiveOps, Leaderboard, Achievements, Quests, DailyGift, Dev, Matchmaking, Elo,
            SeasonalCollection, AdTests,
        ];
        foreach (var type in Subclasses.Of<DebugRows>())
            Log.Guard(() => ((DebugRows)Activator.CreateInstance(type)!).Fill(this), type);
        foreach (var page in sections[1..])  // on the page Dev, the first place is taken
            page.Button(page == Dev ? 31 : 1, Back, () => DebugTool.Instance.LoadTestMethods(0), stays: true);
    }

    internal IEnumerable<NamedAction> FindRows(string word) => sections.Prepend(Level).SelectMany(page => page.Rows)
        .Where(row => row.Name != Back && row.Name.Contains(word.Trim(), StringComparison.OrdinalIgnoreCase));

    public DebugPage GetSection(int section) =>
        rebuiltSections.Contains(section) ? new DebugPages().sections[section] : sections[section];
    internal DebugPage GetByTitle(string title) => sections.Append(Level).Single(page => page.Title == title);
    internal int GetSectionNumber(DebugPage page) => Array.IndexOf(sections, page);
}
