using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The row of a racer, with the current and the longest win streak.</summary>
public sealed class RaceLeaderboardEntry : LeaderboardRow
{
    public int currentScore, highScore, avatar;

    public override int Score { get => highScore; set => highScore = value; }
    public override int Avatar { get => avatar; set => avatar = value; }
}

/// <summary>
/// The players of the race. Bots, whose streaks grow slowly, fill the places until enough players have joined.
/// </summary>
public sealed class RaceEventLeaderboardSave() : EventLeaderboard<RaceLeaderboardEntry>(EventName.RaceEvent)
{
    /// <summary>The time after which every bot wins another level.</summary>
    private static readonly TimeSpan botUpgradePause = TimeSpan.FromHours(6);

    public List<RaceLeaderboardEntry> bots = [];
    /// <summary>Until this time, no bot gets another win.</summary>
    [JsonConverter(typeof(PastTimeConverter), 24.0)] public DateTime lastBotUpgrade;
    /// <summary>The length of the streak that the player saw last.</summary>
    public int previousStreak;

    private static RaceEventPlayerData Data => EventsManager.Get<RaceEventController>().PlayerData;

    protected override Tie TieRule => Tie.MeLast;
    protected override bool KeepsPlayersIfEmpty => true;
    /// <summary>Reports the current streak, although players are ranked by their longest one.</summary>
    protected override Report AdaptReport(Report usual) =>
        usual.Step == "score_change" ? usual : base.AdaptReport(usual) with { Points = Data.currentScore };

    public override RaceLeaderboardEntry GetPlayerEntry()
    {
        var entry = base.GetPlayerEntry();
        entry.currentScore = Data.currentScore;
        return entry;
    }

    protected override string SerializePlayerEntry()
    {
        var entry = GetPlayerEntry();
        string name = Me.SafePlayerName(Data.fakeName);
        return JsonConvert.SerializeObject(new { name, entry.currentScore, entry.highScore, entry.avatar });
    }

    /// <summary>
    /// Returns the other racers: the players who have joined, and bots for the places that are still free.
    /// </summary>
    protected override IEnumerable<RaceLeaderboardEntry> GetOthers()
    {
        if (bots.Count == 0) GenerateBots();
        UpgradeBots();
        return bots.Select((bot, i) => i < EntriesList.Count ? EntriesList[i] : bot);
    }

    private void GenerateBots()
    {
        var random = RivalRandom;
        string[] names = GameConstants.BotNames;
        random.Shuffle(names);
        int[] avatars = [1, 2, 3, 4, 5];
        random.Shuffle(avatars);
        bots = [.. names.Take(GetMaxPlayers - 1).Select((name, i) =>
        {
            int score = random.Next(3, 6);
            return new RaceLeaderboardEntry
            {
                ID = $"bot{i + 1}", name = name, fake = true, avatar = avatars[i % avatars.Length],
                currentScore = score, highScore = score,
            };
        })];
        Save();
    }

    private void UpgradeBots()
    {
        if (lastBotUpgrade >= Util.DateNow || bots.Count == 0) return;
        foreach (var bot in bots)
        {
            bot.currentScore++;
            bot.highScore = bot.currentScore;
        }
        lastBotUpgrade = Util.DateNow + botUpgradePause;
        Save();
    }
}
