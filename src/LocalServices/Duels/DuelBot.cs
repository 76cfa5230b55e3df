using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

/// <summary>
/// An opponent in a duel that the computer controls. It uses the same messages as a real player far away. Everything it
/// needs to continue after a restart is in the match's record: its seat, its strength (as part of its id) and the cells
/// that both have settled.
/// </summary>
/// <param name="match">The path of the match in the realtime database.</param>
public sealed partial class DuelBot(RealtimeDatabase database, string match, string name)
{
    private const string IdPrefix = "house_";
    private const float CheckInterval = .1f, SecondsPerCell = .08f, SecondsAfterBooster = .5f;
    private const double SecondsToWaitForMatch = 10;
    /// <summary>How often a bot has a booster, from 0 to 1. The bot uses the booster when it finds no move.</summary>
    private const double BoosterChance = .2;

    private readonly Random random = App.Current.Random;
    private int seat;
    private bool hasBooster;

    /// <summary>
    /// By how many points the bot leads; below 0 it is behind. Null if the duel wasn't played to its end.
    /// </summary>
    public int? Lead { get; private set; }
    public string OpponentId { get; private set; } = "";

    public static string IdFor(int strength) => IdPrefix + strength;
    public static bool IsBot(JToken player) =>
        $"{player["info"]?["uniqueId"]}".StartsWith(IdPrefix, StringComparison.Ordinal);

    /// <summary>A value in the record of the match, by its path within the record.</summary>
    private JToken? this[string path]
    {
        get => database[$"{match}/{path}"];
        set => database[$"{match}/{path}"] = value;
    }
    private string Me => $"players/{seat}";
    private string Opponent => $"players/{1 - seat}";
    private bool IsMyTurn => (int?)this["playerTurnIndex"] == seat;
    private bool IsOpponentInMatch => (bool?)this[$"{Opponent}/isInMatch"] == true;
    private bool IsOpponentOnline => (bool?)this[$"{Opponent}/isOnline"] != false;

    public Steps Play()
    {
        double deadline = App.Current.RealTime + SecondsToWaitForMatch;
        while (database[match] == null && App.Current.RealTime < deadline) yield return null;
        if (LoadBoard() is not { } board || TakeSeat() is not { } strength) yield break;
        var habits = DuelHabits.Of(strength);
        var mind = new DuelMind(board, habits, random);
        hasBooster = random.NextDouble() < BoosterChance;
        double watchedSince = App.Current.RealTime;
        OpponentId = $"{this[$"{Opponent}/info/uniqueId"]}";
        while (IsOpponentInMatch)
        {
            Lead = PointsOf(Me) - PointsOf(Opponent);
            if (IsMyTurn && IsOpponentOnline && !board.IsDone)  // it plays only while the opponent is connected
            {
                SettleKnownCells(board);
                mind.Watch(Math.Min(DuelTurn.Seconds, App.Current.RealTime - watchedSince));
                var turn = TakeTurn(board, mind, habits.TimeFactor);
                while (turn.MoveNext()) yield return turn.Current;
                watchedSince = App.Current.RealTime;
            }
            yield return Wait.RealSeconds(CheckInterval);
        }
        if (database[match] != null) Lead = null;  // a match that was played to its end is deleted by the player
    }

    private int PointsOf(string player) => (int?)this[$"{player}/score"] ?? 0;

    private DuelBoard? LoadBoard()
    {
        if (!int.TryParse((string?)this["levelName"], out int number)) return null;
        if (TextAsset.Load($"ZimoClash/ClashLevel{number}") is not { } asset) return null;
        var level = new LevelModel();
        level.Setup(asset, GameMode.ZimoClash);
        return new DuelBoard(level.levelPattern);
    }

    /// <summary>
    /// Confirms the match, or returns to it after a restart. Returns the bot's strength, or null if the bot has no seat
    /// in this match.
    /// </summary>
    private int? TakeSeat()
    {
        seat = (this["players"] as JArray ?? []).ToList().FindIndex(IsBot);
        string id = $"{this[$"{Me}/info/uniqueId"]}";
        if (seat < 0 || !int.TryParse(id[IdPrefix.Length..], out int strength)) return null;
        if ((bool?)this[$"{Me}/isInMatch"] == true) return strength;
        this[Me] = new JObject
        {
            ["info"] = new JObject { ["uniqueId"] = id, ["name"] = name, ["avatar"] = ChooseAvatar() },
            ["isInMatch"] = true, ["isOnline"] = true, ["score"] = 0,
        };
        return strength;
    }

    /// <summary>Returns an avatar that differs from the opponent's.</summary>
    private int ChooseAvatar()
    {
        int? taken = (int?)this[$"{Opponent}/info/avatar"];
        int[] free = [.. Enumerable.Range(1, 6).Where(avatar => avatar != taken)];
        return free[random.Next(free.Length)];
    }

    /// <summary>
    /// Plays one turn. Stops writing as soon as the turn has passed to the opponent, for whatever reason.
    /// </summary>
    private Steps TakeTurn(DuelBoard board, DuelMind mind, double timeFactor)
    {
        double end = App.Current.RealTime + DuelTurn.Seconds, secondsLeft = DuelTurn.Seconds;
        bool isFirstTurn = seat == 0 && board.IsUntouched;
        var turn = new DuelTurn(board, PointsOf(Me), isFirstTurn ? 1 : DuelTurn.Moves);
        this["turnConfirmed"] = true;
        while (turn.MovesLeft > 0 && !board.IsDone)
        {
            var stroke = mind.Next(secondsLeft, mustPlay: !hasBooster);
            double thinkingTime = (stroke?.Seconds ?? secondsLeft) * timeFactor;
            double drawingTime = SecondsPerCell * (stroke?.Cells.Count ?? 0);
            secondsLeft -= stroke?.Seconds ?? 0;
            yield return Wait.RealSeconds((float)Math.Max(.3, thinkingTime - drawingTime));
            if (!IsMyTurn) yield break;
            if (stroke == null)
            {
                yield return Wait.RealSeconds(FireRockets(board, turn));
                secondsLeft = (end - App.Current.RealTime) / timeFactor;  // in seconds of thought
            }
            else
            {
                foreach (var cell in stroke.Cells)
                {
                    if (board.IsSettled(cell)) continue;
                    bool isRight = turn.Play(cell, stroke.Fills);
                    this[$"{Me}/solvedTiles/{KeyOf(cell)}"] = isRight;
                    if (!isRight) break;
                    yield return Wait.RealSeconds(SecondsPerCell);
                    if (!IsMyTurn) yield break;
                }
            }
            turn.EndMove();
            // The score is sent once for each move, because the other game counts the moves by the changes of the
            // score.
            this[$"{Me}/score"] = turn.Score;
        }
        yield return Wait.RealSeconds(CheckInterval);  // the points for the time left are added separately
        if (!IsMyTurn) yield break;
        this["turnConfirmed"] = false;
        this["playerTurnIndex"] = 1 - seat;
        int scoreBeforeEnd = turn.Score;
        turn.End(end - App.Current.RealTime);
        if (turn.Score != scoreBeforeEnd) this[$"{Me}/score"] = turn.Score;
    }

    /// <summary>Fires a booster. Returns the seconds that its animation takes.</summary>
    private float FireRockets(DuelBoard board, DuelTurn turn)
    {
        hasBooster = false;
        var cells = board.OpenCells.OrderBy(_ => random.Next()).Take(3).ToList();
        int usedBoosters = (this[$"{Me}/specialMoves"] as JArray)?.Count ?? 0;
        this[$"{Me}/specialMoves/{usedBoosters}"] = new JObject
        {
            [$"{Consumable.BoosterRocket}"] = JsonConvert.SerializeObject(cells.Select(KeyOf)),
        };
        turn.Boost(cells);
        var (firstRocket, eachRocket) = TileManager.BoosterTiming(Consumable.BoosterRocket);
        return firstRocket + eachRocket * cells.Count + SecondsAfterBooster;
    }

    /// <summary>Settles all cells that either player has settled, by hand or with a booster.</summary>
    private void SettleKnownCells(DuelBoard board)
    {
        var players = this["players"] ?? new JArray();
        foreach (var cells in players.SelectTokens("[*].solvedTiles").OfType<JObject>())
            foreach (var cell in cells.Properties()) Settle(cell.Name);
        foreach (var boosted in players.SelectTokens("[*].specialMoves[*].*"))
            foreach (Match key in CellKey().Matches($"{boosted}")) Settle(key.Value);

        void Settle(string key)
        {
            if (key.Split('_') is not [var x, var y]) return;
            if (int.TryParse(x, out int row) && int.TryParse(y, out int column)) board.Settle(new(row, column));
        }
    }

    private static string KeyOf(Vector2Int cell) => $"{cell.x}_{cell.y}";
    [GeneratedRegex(@"\d+_\d+")] private static partial Regex CellKey();
}
