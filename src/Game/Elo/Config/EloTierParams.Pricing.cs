/*
 * Turns a level's base rating into the rating that it has for players of one tier, and picks that
 * tier by the number of levels they have passed. ForLevel finds the tier, or falls back to
 * Default, and Price then applies one factor for each feature of the level. The factors are
 * multiplied, so percentages compound instead of adding up. Nothing here changes a tier or a
 * level; Describe only puts the tier's values into words.
 */
namespace Zimoweave;

/// <summary>Calculates the ratings of levels for a tier.</summary>
public sealed partial class EloTierParams
{
    /// <summary>The board sizes for which the lives have percentages of their own.</summary>
    public const int SmallGrid = 10, LargeGrid = 15;

    private static readonly int spiderBossBit = EloLevelIngredients.BitForName("SpiderBoss"),
        beeBit = EloLevelIngredients.BitForName("Bee");

    /// <summary>The tier that applies if no configured one covers the player.</summary>
    public static readonly EloTierParams Default = new()
    {
        HedgeBossPercentPerThrow = 1.22, IceBossPercentPerLayer = 1.44, BeePercent = 15, TwoLivesPercent = 11,
        OneLifePercent = 26, BubblePercentPerBubble = -1.41,
    };

    /// <summary>
    /// Both ends are inclusive, and a MaxLevel below 1 leaves the range open: 10 and 0 cover 10
    /// passed levels and more.
    /// </summary>
    public bool Covers(int levelsPassed) => MinLevel <= levelsPassed && (MaxLevel < 1 || MaxLevel >= levelsPassed);

    /// <summary>
    /// The first match wins, so the order of the list decides where ranges overlap. Null entries
    /// are skipped.
    /// </summary>
    public static EloTierParams ForLevel(IEnumerable<EloTierParams?>? tiers, int levelsPassed) =>
        tiers?.FirstOrDefault(tier => tier?.Covers(levelsPassed) == true) ?? Default;

    /// <summary>Returns the rating of a level for players of this tier.</summary>
    public int Price(EloLevelPricing level, int levelType, int grid)
    {
        // With Default, a base of 1000, a bee and one life on a board of size 8 give 1000 × 1.15 ×
        // 1.26 = 1449.
        double elo = level.BaseElo;
        if (level.HedgeThrows > 0) elo *= Factor(HedgeBossPercentPerThrow * level.HedgeThrows);
        if (level.IceLayersX100 > 0) elo *= Factor(IceBossPercentPerLayer * level.IceLayers);
        // Shells and bees count once, however many there are, unlike throws, layers and bubbles.
        if (level.Shells > 0) elo *= Factor(ShellPercent);
        if ((levelType & beeBit) != 0) elo *= Factor(BeePercent);
        elo *= Factor(LivesPercent(level.Lives, grid));
        if ((levelType & spiderBossBit) != 0) elo *= Factor(SpiderBossPercent);
        if (level.Bubbles > 0) elo *= Factor(BubblePercentPerBubble * level.Bubbles);
        return (int)Math.Round(Math.Max(0, elo), MidpointRounding.ToEven);
    }

    /// <summary>
    /// Stops at 0, because a percentage below −100, such as −1.41 for each of 80 bubbles, would
    /// otherwise turn the rating negative.
    /// </summary>
    public static double Factor(double percent) => Math.Max(0, 1 + percent / 100);

    /// <summary>
    /// Any other number of lives gives 0 percent, and so a factor of 1.
    /// </summary>
    public double LivesPercent(int lives, int grid) => lives switch
    {
        1 => ChooseForGrid(grid, OneLifePercent10x10, OneLifePercent15x15, OneLifePercent),
        2 => ChooseForGrid(grid, TwoLivesPercent10x10, TwoLivesPercent15x15, TwoLivesPercent),
        _ => 0,
    };

    private static double ChooseForGrid(int grid, double smallGrid, double largeGrid, double general)
    {
        double percent = grid switch { SmallGrid => smallGrid, LargeGrid => largeGrid, _ => 0 };
        // 0 means "not set", so a board size can't switch off a general percentage by setting 0.
        return percent != 0 ? percent : general;
    }

    public int? SpikeOffsetFor(EloSpikeType type) =>
        type.Choose(SpikeEasyEloOffset, SpikeRegularEloOffset, SpikeDifficultEloOffset);

    /// <summary>One line for the log.</summary>
    public string Describe()
    {
        string text = $"tier {MinLevel}-{(MaxLevel < 1 ? "open" : MaxLevel)}:";
        // Both factors appear if either is set. In "K 40/0", a loss uses the general factor.
        if (PassEloChangeFactor > 0 || FailEloChangeFactor > 0)
            text += $" K {PassEloChangeFactor}/{FailEloChangeFactor} pass/fail,";
        if (PerfectMatchMultiplierLimit >= 1)
            text += $" perfect x{PerfectMatchMultiplier} after {PerfectMatchMultiplierLimit},";
        if (LoseStreakMultiplierLimit >= 1) text += $" lose x{LoseStreakMultiplier} after {LoseStreakMultiplierLimit},";
        if (IngredientCooldowns is { Count: > 0 }) text += $" cooldowns {IngredientCooldowns.Count} entries,";
        if (EloDifficultyFlow is { Count: > 0 }) text += $" flow {EloDifficultyFlow.Count} steps,";
        // Only null hides an offset; 0 is printed as "0", and 50 as "+50".
        foreach (var type in Enum.GetValues<EloSpikeType>())
            if (SpikeOffsetFor(type) is { } offset) text += $" {$"{type}".ToLowerInvariant()} spike {offset:+#;-#;0},";
        if (SpikePattern is { Count: > 0 }) text += $" spike pattern {string.Join(',', SpikePattern)},";
        text += $" hedge {HedgeBossPercentPerThrow}%/throw, ice {IceBossPercentPerLayer}%/layer,";
        text += $" shells {ShellPercent}%, bee {BeePercent}%, lives {TwoLivesPercent}%/{OneLifePercent}%";
        text += OfGrid("10x10", TwoLivesPercent10x10, OneLifePercent10x10);
        text += OfGrid("15x15", TwoLivesPercent15x15, OneLifePercent15x15);
        return text + $", spider {SpiderBossPercent}%, bubbles {BubblePercentPerBubble}%/bubble";

        static string OfGrid(string grid, double twoLives, double oneLife) =>
            twoLives == 0 && oneLife == 0 ? "" : $" ({grid} {Percent(twoLives)}/{Percent(oneLife)})";
        static string Percent(double value) => value == 0 ? "-" : $"{value}%";
    }
}
