using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Leaderboards: all players on this computer share them, and invented rivals take the other places.
public sealed partial class LocalServer
{
    /// <summary>A board is stored as texts by name. The rows of the players have this prefix and their ids.</summary>
    private const string RowPrefix = "row/";
    /// <summary>
    /// How far the rivals' time runs ahead when the player has won a level, and how far it may be ahead at most.
    /// </summary>
    private static readonly TimeSpan timePerMove = TimeSpan.FromMinutes(35), maxAhead = TimeSpan.FromHours(8);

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
        Add("getLeaderboards", request =>
        {
            string? id = request["leaderboardId"];
            return UpdateBoard(string.IsNullOrEmpty(id) ? FindBoard(request) : id, request);
        });
        Add("updateLeaderboards", request => UpdateBoard(request["leaderboardId"]!, request));
    }

    /// <summary>
    /// Returns the first board of the event with a free place, in the order of the player's categories, or else a new
    /// one. Boards that have ended are skipped, because two runs can have the same version, e.g. one on a Sunday and
    /// one in the following week.
    /// </summary>
    private string FindBoard(Fields request)
    {
        // This record holds the ids of all boards of the run, and their categories.
        string listKey = $"boards/{request["eventType"]}/{request["eventVersion"]}";
        var boards = Load(listKey);
        int size = Math.Clamp(int.Parse(request["maxPlayers"]!), 1, LeaderboardBase.PlayerLimit);
        int ownCategory = int.Parse(request["category"]!);
        foreach (string category in request["categoryOrder"]!.Split(','))
            foreach (var (id, boardCategory) in boards)
                if (boardCategory == category && CanJoin(Load("board/" + id))) return id;
        string newId = CreateBoard(request, size);
        boards[newId] = $"{ownCategory}";
        Save(listKey, boards);
        return newId;

        bool CanJoin(Fields board)
        {
            if (board.Count == 0 || board.Keys.Count(IsRow) >= size) return false;
            return board["end"] == request["endTime"] || Time(board["end"]!) > Now;
        }
    }

    private string CreateBoard(Fields request, int size)
    {
        string id = NextTimestamp();
        string category = CategoryOf(request);
        double winsPerDay = PaceOf(request["eventType"]!).WinsPerDayFor(category);
        Save("board/" + id, new()
        {
            ["type"] = request["eventType"], ["category"] = category, ["size"] = $"{size}",
            ["end"] = request["endTime"], ["start"] = StartOf(request).ToString("o"),
            ["pace"] = winsPerDay.ToString(CultureInfo.InvariantCulture),
        });
        return id;
    }

    /// <summary>
    /// Returns the category that the game names, or for rare events the one that follows from the player's points in
    /// the last weeks.
    /// </summary>
    private string CategoryOf(Fields request)
    {
        if (!PaceOf(request["eventType"]!).ByWeeks) return request["category"]!;
        string scores = Load($"{request["uniqueId"]}/events").GetValueOrDefault("MatchmakingLastScores") ?? "{}";
        var weeks = JObject.Parse(scores)["WeeklyLeaderboard"]?.Values<int>() ?? [];
        var groups = Read("documents")!["MatchmakingConfig"]!.ToObject<MatchmakingConfig>()!;
        return $"{groups.ResolveBucket(EventName.WeeklyLeaderboard, (int)weeks.DefaultIfEmpty().Average()) ?? 1}";
    }

    /// <summary>
    /// Returns when a new board started. Some hours ago, so that some rivals have already begun; if the event is over,
    /// a whole run before its end, so that everybody has played. An event that was stopped has no end: then it counts
    /// from now.
    /// </summary>
    private DateTime StartOf(Fields request)
    {
        var end = Time(request["endTime"]!);
        if (end > Now) return Now.AddHours(-4);
        if (end == default) end = Now;
        return end.AddDays(-PaceOf(request["eventType"]!).Days);
    }

    private BoardPace PaceOf(string type) => paces.Value.GetValueOrDefault(type) ?? paces.Value["other"];

    /// <summary>Puts the player's row on a board, and returns the rows of all who are on it.</summary>
    private Fields UpdateBoard(string id, Fields request)
    {
        var board = Load("board/" + id);
        if (board.Count == 0) return new() { ["status"] = "no such board" };
        string player = request["uniqueId"]!, playerKey = RowPrefix + player;
        var playerRow = JObject.Parse(request["player"]!);  // an invalid row stops here, so that nobody else gets it
        bool hasMoved = board.GetValueOrDefault(playerKey) is { } oldRow && oldRow != request["player"];
        board["now"] = TimeOfRivals(board, hasMoved).ToString("o");
        board[playerKey] = request["player"];
        if (!IsDeleted(player))  // the name of a deleted player isn't stored
        {
            Save("board/" + id, board);
            Save($"{player}/boards", new(Load($"{player}/boards")) { ["board/" + id] = "" });
        }

        var rows = board.Where(entry => IsRow(entry.Key))
            .ToDictionary(entry => entry.Key[RowPrefix.Length..], entry => entry.Value!);
        int boardNumber = unchecked((int)(long.Parse(id) / 10_000));  // the id is the time of creation in ticks
        int rivalSeats = int.Parse(board["size"]!) - 1;
        for (int seat = 0; rows.Count <= rivalSeats; seat++)
        {
            var rival = new Rival(boardNumber, seat, rivalSeats, names.Value);
            rows[rival.Id] = MakeRow(rival, board, new JObject(playerRow)).ToString(Formatting.None);
        }
        Fields publicRows = [];
        foreach (var (rowId, row) in rows)
        {
            string publicId = PublicId(rowId, player);
            publicRows.Add(publicId, row.Replace($"\"{rowId}\"", $"\"{publicId}\""));
        }
        return new()
        {
            ["leaderboardId"] = id, ["creationDate"] = $"{Time(board["start"]!).Ticks}",
            ["players"] = JsonConvert.SerializeObject(publicRows),
        };
    }

    /// <summary>
    /// Hides an account's id from other players, because whoever knows it can use the account. Where ids decide between
    /// players with equal points, all of them still see the same order.
    /// </summary>
    /// <param name="viewer">The account of the player who gets the id. They see their own as it is.</param>
    private static string PublicId(string id, string viewer)
    {
        if (id == viewer) return id;
        string publicId = RealtimeDatabaseController.GetPublicId(id);
        bool isFirst = string.CompareOrdinal(publicId, RealtimeDatabaseController.GetPublicId(viewer)) < 0;
        return (isFirst ? "!" : "~") + publicId;
    }

    /// <summary>
    /// Returns the time up to which the rivals have played. It runs ahead while the player wins levels, so that they
    /// see the others catch up, or help, within an hour. Then it stands still until the clock has caught up: in the end
    /// the rivals haven't won more than without this.
    /// </summary>
    private DateTime TimeOfRivals(Fields board, bool hasMoved)
    {
        var now = Now;
        if (board.GetValueOrDefault("now") is { } text)
        {
            var last = Time(text);
            bool isPossible = last < Now + maxAhead + timePerMove;  // a later time means that the clock was set back
            if (last > Now && isPossible) now = last;
        }
        return hasMoved && now < Now + maxAhead ? now + timePerMove : now;
    }

    /// <summary>
    /// Returns the row of a rival. Each event has rows of its own form, so this takes the player's row and changes the
    /// values.
    /// </summary>
    private JObject MakeRow(Rival rival, Fields board, JObject row)
    {
        var pace = PaceOf(board["type"]!);
        double winsPerDay = board.GetValueOrDefault("pace") is { } saved
            ? double.Parse(saved, CultureInfo.InvariantCulture)
            : pace.EarlierWinsPerDayFor(board["category"]!);  // a board of an older version
        DateTime start = Time(board["start"]!), end = Time(board["end"]!), now = Time(board["now"]!);
        if (now > end) now = end;
        const int steps = 9, tiles = 20;  // for board games: steps per won level, and tiles of the board
        foreach (var field in row.Properties())
            field.Value = field.Name switch
            {
                "ID" => rival.Id,
                "name" => rival.Name,
                "avatar" or "avatarType" => rival.Avatar,
                "me" or "fake" => false,
                "boardPosition" => rival.Wins(start, now, winsPerDay) * steps % tiles,
                "milestoneScores" => new JArray(field.Value.Select((_, day) => ScoreOfDay(day))),
                _ => Score(start, now),
            };
        return row;

        int Score(DateTime from, DateTime to) => rival.Wins(from, to, winsPerDay) * pace.Points;

        int ScoreOfDay(int day)
        {
            var dayEnd = start.AddDays(day + 1);
            return Score(start.AddDays(day), dayEnd < now ? dayEnd : now);
        }
    }

    private static bool IsRow(string key) => key.StartsWith(RowPrefix, StringComparison.Ordinal);

    private static DateTime Time(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture,
        DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
}
