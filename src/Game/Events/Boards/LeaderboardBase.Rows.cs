using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Who stands first among equals.</summary>
public enum Tie { MeFirst, MeLast, ById }

/// <summary>
/// A board: everybody who is on it, as the server told last, and the place of the player among them. Live events derive
/// from <see cref="EventLeaderboard{T}"/>, once each: the class is the stored record, too.
/// </summary>
public abstract class LeaderboardBase<T> : LeaderboardBase where T : LeaderboardRow, new()
{
    private const string Waiting = "fake";

    /// <summary>The others, in the order in which they came.</summary>
    public List<T> EntriesList = [];

    protected virtual Tie Ties => Tie.MeFirst;

    /// <summary>The player as they stand now, whatever the server knows of it.</summary>
    public virtual T GetPlayerEntry() => new()
    {
        ID = Me.playerID, name = Me.PlayerNameForShowing, Avatar = Me.PlayerAvatar, Score = GetPlayerScore, me = true,
    };

    /// <summary>As the others get it: to them the player isn't "You", nor "me".</summary>
    protected virtual string SerializePlayerEntry()
    {
        var mine = GetPlayerEntry();
        (mine.name, mine.me) = (Me.SafePlayerName(""), false);
        return JsonConvert.SerializeObject(mine);
    }
    protected sealed override string PlayerEntry => SerializePlayerEntry();

    /// <summary>Everybody but the player. Free places are filled with some who are still awaited.</summary>
    protected virtual IEnumerable<T> Others()
    {
        var others = EntriesList.Where(row => row.ID != Me.playerID).ToList();
        string name = Text.LiveOps("waiting");
        for (int i = 0; others.Count < GetMaxPlayers - 1; i++)
            others.Add(new T { ID = $"{Waiting}{i}", name = name, fake = true });
        return others;
    }

    /// <summary>The best first.</summary>
    public List<T> GetSortedEntries()
    {
        List<T> all = [.. Others()];
        all.Insert(Ties == Tie.MeLast ? all.Count : 0, GetPlayerEntry());
        return SortByScore(all);
    }

    private List<T> SortByScore(List<T> rows)
    {
        var sorted = rows.OrderByDescending(row => row.Score).ThenBy(IsFree);
        return [.. Ties == Tie.ById ? sorted.ThenBy(row => row.ID, StringComparer.Ordinal) : sorted];
    }

    public override int GetPlayerRank() => GetSortedEntries().FindIndex(row => row.me) + 1;

    public override IReadOnlyList<Standing> Standings => [.. GetSortedEntries().Select(Seen)];

    private static Standing Seen(T row) => new(row.name, row.Avatar, row.Score, row.me, IsFree(row));

    /// <summary>With their ranks: the player first, then the others as they came, so that each keeps a place.</summary>
    public IReadOnlyList<(T Row, Standing Who, int Rank)> Seats
    {
        get
        {
            List<string> others = [.. Others().Select(row => row.ID)];
            return [.. GetSortedEntries().Select((row, i) => (row, Seen(row), i + 1))
                .OrderBy(one => one.row.me ? -1 : others.IndexOf(one.row.ID))];
        }
    }

    private static bool IsFree(T row) => row.fake && row.ID.StartsWith(Waiting, StringComparison.Ordinal);

    /// <summary>The last ones stay when the server names nobody any more.</summary>
    protected virtual bool KeepsTheLast => false;

    /// <summary>Who isn't named any more has left; who can't be read is passed over.</summary>
    protected override void Merge(Dictionary<string, string> players)
    {
        players.Remove(Me.playerID);
        if (players.Count > 0 || !KeepsTheLast)
            EntriesList.RemoveAll(row => !players.ContainsKey(row.ID) && !IsDebug(row));
        foreach (var (id, text) in players) Log.Guard(() => AddOrUpdateEntry(Read(id, text)), $"the row of {id}");
    }

    private static bool IsDebug(T row) => row.ID.StartsWith("debug_", StringComparison.Ordinal);

    private static T Read(string id, string text)
    {
        var row = JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("an empty row");
        (row.ID, row.me) = (id, false);
        if (string.IsNullOrEmpty(row.name)) row.name = Text.LiveOps("clash_somebody");
        return row;
    }

    public void AddOrUpdateEntry(T row)
    {
        int at = EntriesList.FindIndex(old => old.ID == row.ID);
        if (at < 0) EntriesList.Add(row);
        else EntriesList[at] = row;
    }
}
