using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Boards: who plays on this machine shares them; rivals take the other places.
public sealed partial class World
{
    /// <summary>
    /// Points for a won level, the days that a run lasts, and how many levels a usual player wins a day, by category.
    /// </summary>
    /// <param name="ByWeeks">It comes too rarely for its runs to tell a player's category.</param>
    /// <param name="Before">What held on boards that don't say it themselves: they were begun before they did.</param>
    private sealed record Pace(
        int Points, double Days, double[] WinsPerDay, bool ByWeeks = false, double[]? Before = null)
    {
        public double Of(string category) => At(WinsPerDay, category);
        public double Once(string category) => At(Before ?? WinsPerDay, category);
        private static double At(double[] all, string category) =>
            all[Math.Clamp(int.Parse(category) - 1, 0, all.Length - 1)];
    }

    private readonly Lazy<Dictionary<string, Pace>> paces =
        new(() => Read("boards")!.ToObject<Dictionary<string, Pace>>()!);
    private readonly Lazy<string[]> names = new(() => Read("names")!.ToObject<string[]>()!);

    private void AddBoards()
    {
        Add("getLeaderboards",
            asked => Seat(asked["leaderboardId"] is { Length: > 0 } id ? id : FindBoard(asked), asked));
        Add("updateLeaderboards", asked => Seat(asked["leaderboardId"]!, asked));
    }

    /// <summary>
    /// The first board of the event with a free place, in the order of categories; else a new one. Two runs may share a
    /// version, as a Sunday and the week after it do: nobody is put on a board that is over.
    /// </summary>
    private string FindBoard(Sheet asked)
    {
        string open = $"boards/{asked["eventType"]}/{asked["eventVersion"]}";
        var boards = Kept(open);
        int size = Math.Clamp(int.Parse(asked["maxPlayers"]!), 1, LeaderboardBase.MostPlayers);
        int own = int.Parse(asked["category"]!);
        foreach (string category in asked["categoryOrder"]!.Split(','))
            foreach (var (id, of) in boards)
                if (of == category && Kept("board/" + id) is { Count: > 0 } board && board.Keys.Count(IsRow) < size
                    && (board["end"] == asked["endTime"] || Time(board["end"]!) > Now)) return id;
        string made = $"{Stamp()}", strength = CategoryOf(asked);
        Keep("board/" + made, new()
        {
            ["type"] = asked["eventType"], ["category"] = strength, ["size"] = $"{size}",
            ["end"] = asked["endTime"], ["start"] = BeginOf(asked).ToString("o"),
            ["pace"] = PaceOf(asked["eventType"]!).Of(strength).ToString(CultureInfo.InvariantCulture),
        });
        boards[made] = $"{own}";
        Keep(open, boards);
        return made;
    }

    /// <summary>The category that the game names, or the one to which the points of the last weeks lead.</summary>
    private string CategoryOf(Sheet asked)
    {
        if (!PaceOf(asked["eventType"]!).ByWeeks) return asked["category"]!;
        string scores = Kept($"{asked["uniqueId"]}/events").GetValueOrDefault("MatchmakingLastScores") ?? "{}";
        var weeks = JObject.Parse(scores)["WeeklyLeaderboard"]?.Values<int>() ?? [];
        var groups = Read("documents")!["MatchmakingConfig"]!.ToObject<MatchmakingConfig>()!;
        return $"{groups.ResolveBucket(EventName.WeeklyLeaderboard, (int)weeks.DefaultIfEmpty().Average()) ?? 1}";
    }

    /// <summary>
    /// Some have begun already. If it is asked for too late, everybody played while it ran; one that was stopped has no
    /// end.
    /// </summary>
    private DateTime BeginOf(Sheet asked) => Time(asked["endTime"]!) is var end && end > Now
        ? Now.AddHours(-4) : (end == default ? Now : end).AddDays(-PaceOf(asked["eventType"]!).Days);

    private Pace PaceOf(string type) => paces.Value.GetValueOrDefault(type) ?? paces.Value["other"];

    private Sheet Seat(string id, Sheet asked)
    {
        var board = Kept("board/" + id);
        if (board.Count == 0) return new() { ["status"] = "no such board" };
        string me = asked["uniqueId"]!, mine = "row/" + me;
        var row = JObject.Parse(asked["player"]!);                      // one that can't be read is told to nobody
        board["now"] = TimeOfRivals(board, hasMoved: board.GetValueOrDefault(mine) is { } before
            && before != asked["player"]).ToString("o");
        board[mine] = asked["player"];
        if (!IsDeleted(me))                                             // else nobody is to find their name
        {
            Keep("board/" + id, board);
            Keep($"{me}/boards", new(Kept($"{me}/boards")) { ["board/" + id] = "" });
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
            ["players"] = JsonConvert.SerializeObject(rows.ToDictionary(one => Shown(one.Key, me),
                one => one.Value.Replace($"\"{one.Key}\"", $"\"{Shown(one.Key, me)}\""))),
        };
    }

    /// <summary>
    /// Whoever knows an account's id has the account: to others it is hidden. Where ids decide among equals, all see
    /// the same order, though each still has their own.
    /// </summary>
    private static string Shown(string id, string to)
    {
        string hidden = RealtimeDatabaseController.ShownId(id);
        return id == to ? id
            : (string.CompareOrdinal(hidden, RealtimeDatabaseController.ShownId(to)) < 0 ? "!" : "~") + hidden;
    }

    /// <summary>
    /// While somebody plays, time goes faster for the others: within an hour one sees them press, or help. Then it
    /// stands still until the clock has caught up, so that in the end they have won no more.
    /// </summary>
    private DateTime TimeOfRivals(Sheet board, bool hasMoved)
    {
        var now = board.GetValueOrDefault("now") is { } last && Time(last) is var seen
            && seen > Now && seen < Now + mostAhead + perMove ? seen : Now;         // else the clock has been changed
        return hasMoved && now < Now + mostAhead ? now + perMove : now;
    }

    private static readonly TimeSpan perMove = TimeSpan.FromMinutes(35), mostAhead = TimeSpan.FromHours(8);

    /// <summary>Every event has rows of its own form: a rival's is the player's, with other values.</summary>
    private JObject RowOf(Rival rival, Sheet board, JObject row)
    {
        var pace = PaceOf(board["type"]!);
        double perDay = board.GetValueOrDefault("pace") is { } kept ? double.Parse(kept, CultureInfo.InvariantCulture)
            : pace.Once(board["category"]!);                            // whatever an update has changed meanwhile
        DateTime start = Time(board["start"]!), end = Time(board["end"]!), now = Time(board["now"]!);
        if (now > end) now = end;
        int Score(DateTime from, DateTime to) => rival.Wins(from, to, perDay) * pace.Points;
        const int steps = 9, tiles = 20;                                // of a board game, for each won level
        foreach (var field in row.Properties())
            field.Value = field.Name switch
            {
                "ID" => rival.Id,
                "name" => rival.Name,
                "avatar" or "avatarType" => rival.Avatar,
                "me" or "fake" => false,
                "boardPosition" => rival.Wins(start, now, perDay) * steps % tiles,
                "milestoneScores" => new JArray(field.Value.Select((_, day) =>
                    Score(start.AddDays(day), start.AddDays(day + 1) < now ? start.AddDays(day + 1) : now))),
                _ => Score(start, now),
            };
        return row;
    }

    private static bool IsRow(string key) => key.StartsWith("row/", StringComparison.Ordinal);

    private static DateTime Time(string text) =>
        DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind).ToUniversalTime();
}
