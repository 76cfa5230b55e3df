using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

/// <summary>
/// Brings together two players who wait for a duel. A player who waits alone for some seconds gets a bot, an opponent
/// that the computer controls. Its strength depends on the player's category and last duels. It is drawn at the start
/// and stays the same until the match ends.
/// </summary>
public sealed class DuelMatchmaker : Owner
{
    internal const string MatchesPath = "zimo_clash_matches";
    private const string QueuePath = MatchesPath + "_queue";
    private const float MaxSecondsAlone = 4;
    /// <summary>
    /// The average strength of the bot, by the first of the player's categories. The real one lies up to
    /// StrengthSpread above or below it.
    /// </summary>
    private static readonly int[] botStrengths = [-25, 5, 20];
    private const int StrengthSpread = 8, MaxStrength = 100;
    /// <summary>
    /// How much the strength of the bot rises after a duel that the player has won, how much it falls after one that
    /// they have lost, and how far it can change at most.
    /// </summary>
    private const int RiseAfterWin = 6, DropAfterLoss = 12, MaxAdjustment = 50;

    private readonly RealtimeDatabase database;
    private readonly Preferences store;
    private readonly Lazy<string[]> names;
    private readonly Dictionary<string, double> waitingSince = [];
    private Routine? matching;

    public DuelMatchmaker(RealtimeDatabase database, Lazy<string[]> names, Preferences store)
    {
        this.database = database;
        this.names = names;
        this.store = store;
        database.Written += path =>
        {
            if (!matching.IsRunning && RealtimeValue.Overlaps(path, QueuePath))
                matching = Start(FindOpponents());
        };
    }

    /// <summary>Finds opponents for the players who wait. Runs only while somebody does.</summary>
    private Steps FindOpponents()
    {
        waitingSince.Clear();
        while (database[QueuePath] is JObject queue)
        {
            var waiting = queue.Properties().Where(IsWaiting).ToArray();
            foreach (var entry in waiting) waitingSince.TryAdd(entry.Name, App.Current.RealTime);
            if (waiting.Length > 1) PairPlayers(waiting[0], waiting[1]);
            else if (waiting is [var alone] && App.Current.RealTime > waitingSince[alone.Name] + MaxSecondsAlone)
                PairWithBot(alone);
            yield return Wait.RealSeconds(.5f);
        }
    }

    /// <summary>
    /// True if the entry is valid and has no match yet. An invalid entry is ignored, so that it doesn't hold up the
    /// others.
    /// </summary>
    private static bool IsWaiting(JProperty entry) => entry.Value is JObject player
        && player["uniqueId"] is JValue { Value: string } && player["matchId"] is null or JValue { Value: null or "" };

    private void PairPlayers(JProperty first, JProperty second)
    {
        string match = CreateMatch(first, IdOf(second));
        Tell(second, match);
    }

    private void PairWithBot(JProperty player)
    {
        int adjustment = (int)store.GetInt(AdjustmentKey(IdOf(player)));
        int strength = DrawStrength($"{player.Value["categoryOrder"]}", adjustment, App.Current.Random);
        string match = CreateMatch(player, DuelBot.IdFor(strength));
        string name = names.Value[App.Current.Random.Next(names.Value.Length)];
        Start(PlayAsBot(match, name));
    }

    /// <summary>Creates a match, and tells the player about it. Returns its id.</summary>
    private string CreateMatch(JProperty player, string opponentId)
    {
        string match = App.Current.Random.NextInt64().ToString("x16");
        string[] players = [IdOf(player), opponentId];
        App.Current.Random.Shuffle(players);  // the first one begins
        player.Value["otherPlayers"] = new JArray(players);
        Tell(player, match);
        return match;
    }

    private void Tell(JProperty player, string match)
    {
        player.Value["matchId"] = match;
        database[$"{QueuePath}/{player.Name}"] = player.Value;
    }

    private static string IdOf(JProperty player) => (string)player.Value["uniqueId"]!;

    // ---- the bot

    /// <summary>
    /// Continues a match after a restart of the game: its record still exists, and the bot takes its seat again.
    /// </summary>
    public void Resume(string match) => Start(PlayAsBot(match, ""));

    private Steps PlayAsBot(string match, string name)
    {
        var bot = new DuelBot(database, $"{MatchesPath}/{match}", name);
        yield return Start(bot.Play());
        if (bot.Lead is null or 0) yield break;
        string key = AdjustmentKey(bot.OpponentId);
        store.Set(key, AdjustStrength((int)store.GetInt(key), hasWon: bot.Lead < 0));
    }

    private static string AdjustmentKey(string player) => "duels of " + player;

    /// <summary>Returns how much stronger than usual the bot plays against somebody after one more duel.</summary>
    /// <param name="adjustment">The same value before that duel.</param>
    public static int AdjustStrength(int adjustment, bool hasWon) =>
        Math.Clamp(adjustment + (hasWon ? RiseAfterWin : -DropAfterLoss), -MaxAdjustment, MaxAdjustment);

    /// <param name="categories">The player's categories, separated by commas. The first one is their own.</param>
    public static int DrawStrength(string categories, int adjustment, Random random)
    {
        int.TryParse(categories.Split(',')[0], out int category);  // 0 without a number
        int average = botStrengths[Math.Clamp(category, 1, botStrengths.Length) - 1];
        int spread = random.Next(-StrengthSpread, StrengthSpread + 1);
        return Math.Clamp(average + adjustment + spread, DuelHabits.MinStrength, MaxStrength);
    }
}
