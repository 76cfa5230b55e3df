using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

/// <summary>
/// An opponent in a duel that the computer controls. It uses the same messages as a real player far away. Everything it
/// needs to continue after a restart is in the match's record: its seat, its strength (as part of its id) and the cells
/// that both have settled.
/// </summary>
public sealed partial class DuelBot(LiveDatabase live, string match, string name)
{
    private const string Prefix = "house_";
    private const float CheckInterval = .1f, SecondsPerCell = .08f, SecondsAfterBooster = .5f;
    /// <summary>How often it has a booster, from 0 to 1. It uses that when it finds no move.</summary>
    private const double BoosterChance = .2;

    private readonly Random random = App.Current.Random;
    private int seat;
    private bool hasBooster;

    /// <summary>By how many points it leads; below 0 it is behind. Null if the duel wasn't played to its end.</summary>
    public int? Lead { get; private set; }
    public string OpponentId { get; private set; } = "";

    public static string IdFor(int strength) => Prefix + strength;
    public static bool IsBot(JToken player) =>
        $"{player["info"]?["uniqueId"]}".StartsWith(Prefix, StringComparison.Ordinal);

    private JToken? this[string path] { get => live[$"{match}/{path}"]; set => live[$"{match}/{path}"] = value; }
    private string Me => $"players/{seat}";
    private bool IsMyTurn => (int?)this["playerTurnIndex"] == seat;
    private bool IsOpponentInMatch => (bool?)this[$"players/{1 - seat}/isInMatch"] == true;
    private bool IsOpponentOnline => (bool?)this[$"players/{1 - seat}/isOnline"] != false;

    public Steps Play()
    {
        double giveUp = App.Current.RealTime + 10;
        while (live[match] == null && App.Current.RealTime < giveUp) yield return null;
        if (Board() is not { } board || TakeSeat() is not { } strength) yield break;
        var habits = DuelHabits.Of(strength);
        var mind = new DuelMind(board, habits, random);
        hasBooster = random.NextDouble() < BoosterChance;
        double watchedSince = App.Current.RealTime;
        OpponentId = $"{this[$"players/{1 - seat}/info/uniqueId"]}";
        while (IsOpponentInMatch)
        {
            Lead = PointsOf(seat) - PointsOf(1 - seat);
            if (IsMyTurn && IsOpponentOnline && !board.IsDone)  // it plays only while the opponent is connected
            {
                SettleKnownCells(board);
                mind.Watch(Math.Min(DuelTurn.Seconds, App.Current.RealTime - watchedSince));
                var turn = TakeTurn(board, mind, habits.Haste);
                while (turn.MoveNext()) yield return turn.Current;
                watchedSince = App.Current.RealTime;
            }
            yield return Wait.RealSeconds(CheckInterval);
        }
        if (live[match] != null) Lead = null;  // a match that was played to its end is deleted by the player
    }

    private int PointsOf(int player) => (int?)this[$"players/{player}/score"] ?? 0;

    /// <summary>
    /// Confirms the match, or returns to it after a restart. Returns its own strength, or null if the bot has no seat
    /// in this match.
    /// </summary>
    private int? TakeSeat()
    {
        seat = (this["players"] as JArray ?? []).ToList().FindIndex(IsBot);
        string id = $"{this[$"{Me}/info/uniqueId"]}";
        if (seat < 0 || !int.TryParse(id[Prefix.Length..], out int strength)) return null;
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
        int[] free = [.. Enumerable.Range(1, 6).Where(face => face != (int?)this[$"players/{1 - seat}/info/avatar"])];
        return free[random.Next(free.Length)];
    }

    /// <summary>
    /// Plays one turn. Stops writing as soon as the turn has passed to the opponent, for whatever reason.
    /// </summary>
    private Steps TakeTurn(DuelBoard board, DuelMind mind, double haste)
    {
        double end = App.Current.RealTime + DuelTurn.Seconds, left = DuelTurn.Seconds;
        bool isFirstTurn = seat == 0 && board.IsUntouched;
        var turn = new DuelTurn(board, PointsOf(seat), isFirstTurn ? 1 : DuelTurn.Moves);
        this["turnConfirmed"] = true;
        while (turn.MovesLeft > 0 && !board.IsDone)
        {
            var stroke = mind.Next(left, mustPlay: !hasBooster);
            double thinks = (stroke?.Seconds ?? left) * haste - SecondsPerCell * (stroke?.Cells.Count ?? 0);
            left -= stroke?.Seconds ?? 0;
            yield return Wait.RealSeconds((float)Math.Max(.3, thinks));
            if (!IsMyTurn) yield break;
            if (stroke == null)
            {
                yield return Wait.RealSeconds(FireRockets(board, turn));
            }
            else
            {
                foreach (var cell in stroke.Cells)
                {
                    if (board.IsSettled(cell)) continue;
                    bool isRight = turn.Play(cell, stroke.Fills);
                    this[$"{Me}/solvedTiles/{Key(cell)}"] = isRight;
                    if (!isRight) break;
                    yield return Wait.RealSeconds(SecondsPerCell);
                    if (!IsMyTurn) yield break;
                }
            }
            turn.EndMove();
            // once a move, because players count the moves by the changes of the score
            this[$"{Me}/score"] = turn.Score;
        }
        yield return Wait.RealSeconds(CheckInterval);  // the points for the time left are added separately
        if (!IsMyTurn) yield break;
        this["turnConfirmed"] = false;
        this["playerTurnIndex"] = 1 - seat;
        int before = turn.Score;
        turn.End(end - App.Current.RealTime);
        if (turn.Score != before) this[$"{Me}/score"] = turn.Score;
    }

    /// <summary>Fires a booster. Returns the seconds that its animation takes.</summary>
    private float FireRockets(DuelBoard board, DuelTurn turn)
    {
        hasBooster = false;
        var cells = board.Open.OrderBy(_ => random.Next()).Take(3).ToList();
        int fired = (this[$"{Me}/specialMoves"] as JArray)?.Count ?? 0;
        this[$"{Me}/specialMoves/{fired}"] = new JObject
        {
            [$"{Consumable.BoosterRocket}"] = JsonConvert.SerializeObject(cells.Select(Key)),
        };
        turn.Boost(cells);
        var (first, each) = TileManager.BoosterTiming(Consumable.BoosterRocket);
        return first + each * cells.Count + SecondsAfterBooster;
    }

    [GeneratedRegex(@"\d+_\d+")] private static partial Regex CellKey();
    private static string Key(Vector2Int cell) => $"{cell.x}_{cell.y}";

    /// <summary>Settles all cells that either player has settled, by hand or with a booster.</summary>
    private void SettleKnownCells(DuelBoard board)
    {
        var players = this["players"] ?? new JArray();
        var byHand = players.SelectTokens("[*].solvedTiles").OfType<JObject>().SelectMany(cells => cells.Properties())
            .Select(cell => cell.Name);
        var boosted = players.SelectTokens("[*].specialMoves[*].*").SelectMany(list => CellKey().Matches($"{list}"))
            .Select(found => found.Value);
        foreach (string key in byHand.Concat(boosted))
            if (key.Split('_') is [var x, var y] && int.TryParse(x, out int row) && int.TryParse(y, out int column))
                board.Settle(new(row, column));
    }

    private DuelBoard? Board()
    {
        if (!int.TryParse((string?)this["levelName"], out int number)) return null;
        if (TextAsset.Load($"ZimoClash/ClashLevel{number}") is not { } asset) return null;
        var level = new LevelModel();
        level.Setup(asset, GameMode.ZimoClash);
        return new DuelBoard(level.levelPattern);
    }
}
