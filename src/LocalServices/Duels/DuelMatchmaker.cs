using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

/// <summary>
/// Brings together two players who wait for a duel. A player who waits alone for some seconds gets a bot, an opponent
/// that the computer controls. Its strength depends on the player's category and last duels. It is drawn at the start
/// and stays the same until the match ends.
/// </summary>
public sealed class DuelMatchmaker : Owner
{
    internal const string Matches = "zimo_clash_matches";
    private const string QueuePath = Matches + "_queue";
    private const float MaxSecondsAlone = 4;
    /// <summary>
    /// The average strength of the bot, by the first of the player's categories. The real one lies up to
    /// StrengthSpread above or below it.
    /// </summary>
    private static readonly int[] houseStrengths = [-25, 5, 20];
    private const int StrengthSpread = 8;
    /// <summary>
    /// How much the strength of the bot rises after a duel that the player has won, how much it falls after one that
    /// they have lost, and how far it can change at most.
    /// </summary>
    private const int RiseAfterWin = 6, DropAfterLoss = 12, MaxAdjustment = 50;

    private readonly LiveDatabase database;
    private readonly Preferences store;
    private readonly Lazy<string[]> names;
    private readonly Dictionary<string, double> waitingSince = [];
    private Routine? matching;

    public DuelMatchmaker(LiveDatabase live, Lazy<string[]> names, Preferences store)
    {
        this.database = live;
        this.names = names;
        this.store = store;
        live.Written += path =>
        {
            if (matching is not { Ended: false } && LiveValue.Overlaps(path, QueuePath))
                matching = Start(FindOpponents());
        };
    }

    /// <summary>
    /// Continues a match after a restart of the game: its record still exists, and the bot takes its seat again.
    /// </summary>
    public void Resume(string match) => Start(Play(match, ""));

    private Steps Play(string match, string name)
    {
        var seat = new DuelBot(database, $"{Matches}/{match}", name);
        yield return Start(seat.Play());
        if (seat.Lead is null or 0) yield break;
        string rival = StrengthKey(seat.OpponentId);
        store.Set(rival, AdjustStrength((int)store.GetInt(rival), hasWon: seat.Lead < 0));
    }

    private static string StrengthKey(string player) => "duels of " + player;

    /// <summary>Returns how much stronger than usual the bot plays against somebody after one more duel.</summary>
    /// <param name="shown">The same value before that duel.</param>
    public static int AdjustStrength(int shown, bool hasWon) =>
        Math.Clamp(shown + (hasWon ? RiseAfterWin : -DropAfterLoss), -MaxAdjustment, MaxAdjustment);

    /// <summary>Finds opponents for the players who wait. Runs only while somebody does.</summary>
    private Steps FindOpponents()
    {
        waitingSince.Clear();
        while (database[QueuePath] is JObject queue)
        {
            var waiting = queue.Properties().Where(IsWaiting).ToArray();
            foreach (var entry in waiting) waitingSince.TryAdd(entry.Name, App.Current.RealTime);
            if (waiting.Length > 1) Pair(waiting[0], (string)waiting[1].Value["uniqueId"]!, waiting[1]);
            else if (waiting is [var alone] && App.Current.RealTime > waitingSince[alone.Name] + MaxSecondsAlone)
            {
                int shown = (int)store.GetInt(StrengthKey($"{alone.Value["uniqueId"]}"));
                int strength = DrawStrength($"{alone.Value["categoryOrder"]}", shown, App.Current.Random);
                Pair(alone, DuelBot.IdFor(strength), null);
            }
            yield return Wait.RealSeconds(.5f);
        }
    }

    /// <summary>
    /// True if the entry is valid and has no match yet. An invalid entry is ignored, so that it doesn't hold up the
    /// others.
    /// </summary>
    private static bool IsWaiting(JProperty entry) => entry.Value is JObject player
        && player["uniqueId"] is JValue { Value: string } && player["matchId"] is null or JValue { Value: null or "" };

    private void Pair(JProperty first, string other, JProperty? second)
    {
        string match = App.Current.Random.NextInt64().ToString("x16");
        string[] players = [(string)first.Value["uniqueId"]!, other];
        App.Current.Random.Shuffle(players);                    // the first one begins
        first.Value["otherPlayers"] = new JArray(players);
        foreach (var entry in new[] { first, second })
        {
            if (entry == null) continue;
            entry.Value["matchId"] = match;
            database[$"{QueuePath}/{entry.Name}"] = entry.Value;
        }
        if (second != null) return;
        string name = names.Value[App.Current.Random.Next(names.Value.Length)];
        Start(Play(match, name));
    }

    public static int DrawStrength(string categories, int shown, Random chance)
    {
        int.TryParse(categories.Split(',')[0], out int category);  // 0 without a number
        int middle = houseStrengths[Math.Clamp(category, 1, houseStrengths.Length) - 1];
        int spread = chance.Next(-StrengthSpread, StrengthSpread + 1);
        return Math.Clamp(middle + shown + spread, DuelHabits.MinStrength, 100);
    }
}
