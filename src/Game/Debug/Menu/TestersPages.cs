namespace Zimoweave;

/// <summary>All pages of the debug menu, with the rows of every feature.</summary>
public sealed class TestersPages
{
    /// <summary>The rows that come first on every page while a level is played.</summary>
    public TestersPage Level { get; } = new("LEVEL");
    public TestersPage Sections { get; } = new("SECTIONS");
    public TestersPage Currencies { get; } = new("CURRENCIES");
    public TestersPage Utility { get; } = new("UTILITY");
    public TestersPage LiveOps { get; } = new("LIVEOPS");
    public TestersPage Leaderboard { get; } = new("LEADERBOARD");
    public TestersPage Achievements { get; } = new("ACHIEVEMENTS");
    public TestersPage Quests { get; } = new("QUESTS");
    public TestersPage DailyGift { get; } = new("DAILY GIFT");
    public TestersPage Dev { get; } = new("DEV");
    public TestersPage Matchmaking { get; } = new("MATCHMAKING");
    public TestersPage Elo { get; } = new("ELO");
    public TestersPage SeasonalCollection { get; } = new("SEASONAL COLLECTION EVENT");
    public TestersPage AdTests { get; } = new("ECPM & AD TESTS");

    /// <summary>The pages in the order of their numbers.</summary>
    private readonly TestersPage[] all;
    /// <summary>The numbers of the pages that show current values. They are built again each time.</summary>
    private static readonly int[] fresh = [9, 11, 12];
    private const string Back = "BACK";

    public TestersPages()
    {
        all = [Sections, Currencies, Utility, LiveOps, Leaderboard, Achievements, Quests, DailyGift, Dev, Matchmaking,
            Elo, SeasonalCollection, AdTests];
        foreach (var type in Kinds.Of<TestersRows>())
            Log.Guard(() => ((TestersRows)Activator.CreateInstance(type)!).Fill(this), type);
        foreach (var page in all[1..])
            page.Button(page == Dev ? 31 : 1, Back, () => DebugTool.Instance.LoadTestMethods(0), stays: true);
    }

    internal IEnumerable<NamedAction> Find(string word) => all.Prepend(Level).SelectMany(page => page.Rows)
        .Where(row => row.Name != Back && row.Name.Contains(word.Trim(), StringComparison.OrdinalIgnoreCase));

    public TestersPage Of(int section) => fresh.Contains(section) ? new TestersPages().all[section] : all[section];
    internal TestersPage Named(string title) => all.Append(Level).Single(page => page.Title == title);
    internal int NumberOf(TestersPage page) => Array.IndexOf(all, page);
}
