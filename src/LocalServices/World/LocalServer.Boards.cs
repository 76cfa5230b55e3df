using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Leaderboards: all players on this computer share them, and invented rivals take the other places.
public sealed partial class LocalServer
{
    /// <summary>
    /// How fast the points on an event's leaderboard grow: the points for a won level, the days that a run lasts, and
    /// the levels that a usual player wins in a day, by category.
    /// </summary>
    /// <param name="ByWeeks">True if the event is too rare to find a player's category from its own runs.</param>
    /// <param name="Before">The levels a day for boards that an older version of the game has started. Newer boards
    /// store this number.</param>
    private sealed record BoardPace(
        int Points, double Days, double[] WinsPerDay, bool ByWeeks = false, double[]? Before = null)
    {
        public double WinsPerDayFor(string category) => ValueFor(WinsPerDay, category);
        public double EarlierWinsPerDayFor(string category) => ValueFor(Before ?? WinsPerDay, category);
        private static double ValueFor(double[] all, string category) =>
            all[Math.Clamp(int.Parse(category) - 1, 0, all.Length - 1)];
    }

    private readonly Lazy<Dictionary<string, BoardPace>> paces =
        new(() => Read("boards")!.ToObject<Dictionary<string, BoardPace>>()!);
    private readonly Lazy<string[]> names = new(() => Read("names")!.ToObject<string[]>()!);

    private void AddBoards()
    {
        Add("getLeaderboards",
            asked => UpdateBoard(asked["leaderboardId"] is { Length: > 0 } id ? id : FindBoard(asked), asked));
        Add("updateLeaderboards", asked => UpdateBoard(asked["leaderboardId"]!, asked));
    }

    /// <summary>
    /// Returns the first board of the event with a free place, in the order of the player's categories, or else a new
    /// one. Boards that have ended are skipped, because two runs can have the same version, e.g. one on a Sunday and
    /// one in the following week.
    /// </summary>
    private string FindBoard(Sheet asked)
    {
        string open = $"boards/{asked["eventType"]}/{asked["eventVersion"]}";
        var boards = Load(open);
        int size = Math.Clamp(int.Parse(asked["maxPlayers"]!), 1, LeaderboardBase.PlayerLimit);
        int own = int.Parse(asked["category"]!);
        foreach (string category in asked["categoryOrder"]!.Split(','))
            foreach (var (id, of) in boards)
                if (of == category && CanJoin(Load("board/" + id))) return id;
        string made = NextTimestamp();
        string strength = CategoryOf(asked);
        Save("board/" + made, new()
        {
            ["type"] = asked["eventType"], ["category"] = strength, ["size"] = $"{size}",
            ["end"] = asked["endTime"], ["start"] = BeginOf(asked).ToString("o"),
            ["pace"] = PaceOf(asked["eventType"]!).WinsPerDayFor(strength).ToString(CultureInfo.InvariantCulture),
        });
        boards[made] = $"{own}";
        Save(open, boards);
        return made;

        bool CanJoin(Sheet board)
        {
            if (board.Count == 0 || board.Keys.Count(IsRow) >= size) return false;
            return board["end"] == asked["endTime"] || Time(board["end"]!) > Now;
        }
    }

    /// <summary>
    /// Returns the category that the game names, or for rare events the one that follows from the player's points in
    /// the last weeks.
    /// </summary>
    private string CategoryOf(Sheet asked)
    {
        if (!PaceOf(asked["eventType"]!).ByWeeks) return asked["category"]!;
        string scores = Load($"{asked["uniqueId"]}/events").GetValueOrDefault("MatchmakingLastScores") ?? "{}";
        var weeks = JObject.Parse(scores)["WeeklyLeaderboard"]?.Values<int>() ?? [];
        var groups = Read("documents")!["MatchmakingConfig"]!.ToObject<MatchmakingConfig>()!;
        return $"{groups.ResolveBucket(EventName.WeeklyLeaderboard, (int)weeks.DefaultIfEmpty().Average()) ?? 1}";
    }

    /// <summary>
    /// Returns when a new board started. Some hours ago, so that some rivals have already begun; if the event is over,
    /// a whole run before its end, so that everybody has played. An event that was stopped has no end: then it counts
    /// from now.
    /// </summary>
    private DateTime BeginOf(Sheet asked)
    {
        var end = Time(asked["endTime"]!);
        if (end > Now) return Now.AddHours(-4);
        if (end == default) end = Now;
        return end.AddDays(-PaceOf(asked["eventType"]!).Days);
    }

    private BoardPace PaceOf(string type) => paces.Value.GetValueOrDefault(type) ?? paces.Value["other"];

    /// <summary>Puts the player's row on a board, and returns the rows of all who are on it.</summary>
    private Sheet UpdateBoard(string id, Sheet asked)
    {
        var board = Load("board/" + id);
        if (board.Count == 0) return new() { ["status"] = "no such board" };
        string me = asked["uniqueId"]!, mine = "row/" + me;
        var row = JObject.Parse(asked["player"]!);  // an invalid entry stops here, so that nobody else gets it
        bool hasMoved = board.GetValueOrDefault(mine) is { } before && before != asked["player"];
        board["now"] = TimeOfRivals(board, hasMoved).ToString("o");
        board[mine] = asked["player"];
        if (!IsDeleted(me))                                             // the name of a deleted player isn't stored
        {
            Save("board/" + id, board);
            Save($"{me}/boards", new(Load($"{me}/boards")) { ["board/" + id] = "" });
        }
        var rows = board.Where(b => IsRow(b.Key)).ToDictionary(b => b.Key[4..], b => b.Value!);
        int seats = int.Parse(board["size"]!) - 1;
        for (int seat = 0; rows.Count <= seats; seat++)
        {
            var rival = new Rival(unchecked((int)(long.Parse(id) / 10_000)), seat, seats, names.Value);
            rows[rival.Id] = RowOf(rival, board, new JObject(row)).ToString(Formatting.None);
        }
        return new()
        {
            ["leaderboardId"] = id, ["creationDate"] = $"{Time(board["start"]!).Ticks}",
            ["players"] = JsonConvert.SerializeObject(rows.ToDictionary(entry => PublicId(entry.Key, me),
                entry => entry.Value.Replace($"\"{entry.Key}\"", $"\"{PublicId(entry.Key, me)}\""))),
        };
    }

    /// <summary>
    /// Hides an account's id from other players, because whoever knows it can use the account. Where ids decide between
    /// players with equal points, all of them still see the same order.
    /// </summary>
    private static string PublicId(string id, string to)
    {
        if (id == to) return id;
        string hidden = RealtimeDatabaseController.GetPublicId(id);
        bool isBefore = string.CompareOrdinal(hidden, RealtimeDatabaseController.GetPublicId(to)) < 0;
        return (isBefore ? "!" : "~") + hidden;
    }

    /// <summary>
    /// Returns the time up to which the rivals have played. It runs ahead while the player wins levels, so that they
    /// see the others catch up, or help, within an hour. Then it stands still until the clock has caught up: in the end
    /// the rivals haven't won more than without this.
    /// </summary>
    private DateTime TimeOfRivals(Sheet board, bool hasMoved)
    {
        var now = Now;
        if (board.GetValueOrDefault("now") is { } text)
        {
            var last = Time(text);
            bool isPossible = last < Now + maxAhead + timePerMove;  // otherwise the clock was changed
            if (last > Now && isPossible) now = last;
        }
        return hasMoved && now < Now + maxAhead ? now + timePerMove : now;
    }

    private static readonly TimeSpan timePerMove = TimeSpan.FromMinutes(35), maxAhead = TimeSpan.FromHours(8);

    /// <summary>
    /// Returns the row of a rival. Each event has rows of its own form, so this takes the player's row and changes the
    /// values.
    /// </summary>
    private JObject RowOf(Rival rival, Sheet board, JObject row)
    {
        var pace = PaceOf(board["type"]!);
        double perDay = board.GetValueOrDefault("pace") is { } kept ? double.Parse(kept, CultureInfo.InvariantCulture)
            : pace.EarlierWinsPerDayFor(board["category"]!);                            // a board of an older version
        DateTime start = Time(board["start"]!), end = Time(board["end"]!), now = Time(board["now"]!);
        if (now > end) now = end;
        int Score(DateTime from, DateTime to) => rival.Wins(from, to, perDay) * pace.Points;
        int ScoreOfDay(int day)
        {
            var dayEnd = start.AddDays(day + 1);
            return Score(start.AddDays(day), dayEnd < now ? dayEnd : now);
        }
        const int steps = 9, tiles = 20;  // for board games: steps per won level, and tiles of the board
        foreach (var field in row.Properties())
            field.Value = field.Name switch
            {
                "ID" => rival.Id,
                "name" => rival.Name,
                "avatar" or "avatarType" => rival.Avatar,
                "me" or "fake" => false,
                "boardPosition" => rival.Wins(start, now, perDay) * steps % tiles,
                "milestoneScores" => new JArray(field.Value.Select((_, day) => ScoreOfDay(day))),
                _ => Score(start, now),
            };
        return row;
    }

    private static bool IsRow(string key) => key.StartsWith("row/", StringComparison.Ordinal);

    private static DateTime Time(string text) =>
        DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind).ToUniversalTime();
}
