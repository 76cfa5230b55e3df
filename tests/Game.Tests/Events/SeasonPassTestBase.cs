using Newtonsoft.Json.Linq;

/// <summary>The base of tests of the season pass: begins a season, and gives points.</summary>
public abstract class SeasonPassTestBase : EventTestBase
{
    protected const int Points = (int)Consumable.SeasonPassPoints;

    protected static SeasonPassController Ladder => Event<SeasonPassController>();
    protected static SeasonPassPlayerData Data => Ladder.PlayerData;

    /// <summary>Begins a season that lends the player new cells for two levels.</summary>
    internal static void BeginWithTrialCosmetics() => Announce(EventName.SeasonPass, SeasonConfig(extraFields: new
    {
        TrialCosmetics = new[] { new { cosmetic = new { type = 81, id = "Beach/v1" }, remainingLevels = 2 } },
    }));

    /// <summary>
    /// Makes a season with tiers of 100 points. The tiers pay 1, 10, 100 … coins to everybody, and twice as many again
    /// to owners of the pass.
    /// </summary>
    protected static JObject SeasonConfig(int version = 1, double days = 20, int tiers = 4, object? extraFields = null)
    {
        static object Prize(int amount, int type = Coin) =>
            new { classicRewards = new[] { new { type, amount } }, serializedRewards = Array.Empty<object>() };
        int[] coins = [.. Enumerable.Range(0, tiers).Select(tier => (int)Math.Pow(10, tier))];
        var config = Config(version, days * 24, new
        {
            Theme = "Beach", PerLevelPointAmount = 10, QuestPointsPerDifficulty = new[] { 20, 30 }, AdPoints = 30,
            AdCooldownMinutes = 60, PlayerAheadTiers = new[] { 99999 },
            RewardTierPointsNeeded = Enumerable.Repeat(100, tiers),
            Rewards = new
            {
                baseRewards = coins.Select(amount => Prize(amount)),
                premiumRewards = coins.Select(amount => Prize(2 * amount)),
            },
        });
        config.Merge(JObject.FromObject(extraFields ?? new { }), new()
        {
            MergeArrayHandling = MergeArrayHandling.Replace, MergeNullValueHandling = MergeNullValueHandling.Merge,
        });
        return config;
    }

    protected void Begin(object? extraFields = null)
    {
        Announce(EventName.SeasonPass, SeasonConfig(extraFields: extraFields));
        Data.justActivated = false;
    }

    protected static void GivePoints(int points) => Ladder.GiveDirectCurrency(points, "test", "test");
    protected static void BuyPass() => Ladder.Deliver(new("t", SeasonPassController.ProductId, [], 0, ""));

    protected static void FinishLevel(GameMode mode, bool passed = true)
    {
        Game.levelStats = new LevelStats { gameMode = mode, passed = passed };
        GameManager.OnBeforeEndGameCore.Raise(Game.levelStats);
    }
}
