using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Who comes first among players with the same score: the player, the others, or the lowest ID.</summary>
public enum Tie { MeFirst, MeLast, ById }

/// <summary>
/// A leaderboard with its rows: all players, as the server has last sent them, and the player's place among them. Each
/// live event derives a class of its own from <see cref="EventLeaderboard{T}"/>, because the leaderboard is also the
/// record that is saved.
/// </summary>
public abstract class LeaderboardBase<T> : LeaderboardBase where T : LeaderboardRow, new()
{
    private const string FreePlacePrefix = "fake";

    /// <summary>The other players, in the order in which they have joined.</summary>
    public List<T> EntriesList = [];

    protected virtual Tie TieRule => Tie.MeFirst;

    /// <summary>
    /// Creates the player's row with the current score, even if the server doesn't know that score yet.
    /// </summary>
    public virtual T GetPlayerEntry() => new()
    {
        ID = Me.playerID, name = Me.PlayerNameForShowing, Avatar = Me.PlayerAvatar, Score = GetPlayerScore, me = true,
    };

    /// <summary>Writes the player's row as the others get it: with the player's name in place of "You".</summary>
    protected virtual string SerializePlayerEntry()
    {
        var myRow = GetPlayerEntry();
        myRow.name = Me.SafePlayerName("");
        myRow.me = false;
        return JsonConvert.SerializeObject(myRow);
    }
    protected sealed override string PlayerEntry => SerializePlayerEntry();

    /// <summary>
    /// Returns the rows of the other players. Free places get a row that says that the game is waiting for somebody.
    /// </summary>
    protected virtual IEnumerable<T> GetOthers()
    {
        var others = EntriesList.Where(row => row.ID != Me.playerID).ToList();
        string name = Text.LiveOps("waiting");
        for (int i = 0; others.Count < GetMaxPlayers - 1; i++)
            others.Add(new T { ID = $"{FreePlacePrefix}{i}", name = name, fake = true });
        return others;
    }

    /// <summary>Returns all rows, the best first.</summary>
    public List<T> GetSortedEntries()
    {
        List<T> rows = [.. GetOthers()];
        rows.Insert(TieRule == Tie.MeLast ? rows.Count : 0, GetPlayerEntry());
        return SortByScore(rows);
    }

    private List<T> SortByScore(List<T> rows)
    {
        var sorted = rows.OrderByDescending(row => row.Score).ThenBy(IsFree);
        return [.. TieRule == Tie.ById ? sorted.ThenBy(row => row.ID, StringComparer.Ordinal) : sorted];
    }

    public override int GetPlayerRank() => GetSortedEntries().FindIndex(row => row.me) + 1;

    public override IReadOnlyList<Standing> Standings => [.. GetSortedEntries().Select(ToStanding)];

    private static Standing ToStanding(T row) => new(row.name, row.Avatar, row.Score, row.me, IsFree(row));

    /// <summary>
    /// All rows with their ranks: the player first, then the others as they have joined. So everybody keeps the same
    /// seat when the ranks change.
    /// </summary>
    public IReadOnlyList<(T Row, Standing Standing, int Rank)> Seats
    {
        get
        {
            List<string> otherIds = [.. GetOthers().Select(row => row.ID)];
            var seats = GetSortedEntries().Select((row, i) => (Row: row, Standing: ToStanding(row), Rank: i + 1));
            return [.. seats.OrderBy(seat => seat.Row.me ? -1 : otherIds.IndexOf(seat.Row.ID))];
        }
    }

    private static bool IsFree(T row) => row.fake && row.ID.StartsWith(FreePlacePrefix, StringComparison.Ordinal);

    /// <summary>True if the known players stay when the server returns an empty list.</summary>
    protected virtual bool KeepsPlayersIfEmpty => false;

    /// <summary>
    /// Takes over the rows from the server. Players who aren't listed any more are removed. A row that can't be read is
    /// skipped.
    /// </summary>
    protected override void Merge(Dictionary<string, string> players)
    {
        players.Remove(Me.playerID);
        if (players.Count > 0 || !KeepsPlayersIfEmpty)
            EntriesList.RemoveAll(row => !players.ContainsKey(row.ID) && !IsAddedByTester(row));
        foreach (var (id, text) in players) Log.Guard(() => AddOrUpdateEntry(ReadRow(id, text)), $"the row of {id}");
    }

    private static bool IsAddedByTester(T row) => row.ID.StartsWith("debug_", StringComparison.Ordinal);

    private static T ReadRow(string id, string text)
    {
        var row = JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("an empty row");
        row.ID = id;
        row.me = false;
        row.name = NameLabel.Clean(row.name);
        if (row.name == "") row.name = Text.LiveOps("clash_somebody");
        return row;
    }

    public void AddOrUpdateEntry(T row)
    {
        int index = EntriesList.FindIndex(old => old.ID == row.ID);
        if (index < 0) EntriesList.Add(row);
        else EntriesList[index] = row;
    }
}
