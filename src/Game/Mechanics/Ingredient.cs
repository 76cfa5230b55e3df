namespace Zimoweave;

/// <summary>What makes a level special. Saved data contains the numbers.</summary>
public enum LevelFeatures
{
    None = 0, Bubble = 1, Hedge = 2, HedgeBoss = 3, Frost = 4, Slime = 5, Shell = 6, Bee = 7, Bomb = 8, Worm = 9,
    Hard = 10, Multilayer = 11, SpiderBoss = 12, Soap = 13, TwoLives = 14, IceBoss = 15,
}

/// <summary>
/// Describes an obstacle, a boss or another kind of content that levels can have. Screens, tutorials and the choice of
/// levels by skill all use this description.
/// </summary>
/// <param name="Feature">The feature of levels with this ingredient, or None if they have none.</param>
/// <param name="Tutorial">The tutorial that teaches the ingredient, or None if it needs none.</param>
/// <param name="JsonFields">The keys in a level file that show that the level has this ingredient.</param>
/// <param name="LevelType">Set if the ingredient is a level format, such as layers, and not something on the
/// board.</param>
public sealed record Ingredient(LevelFeatures Feature, string? Icon, TutorialType Tutorial, string[] JsonFields,
    BossType BossType = default, LevelType LevelType = default)
{
    /// <summary>An ingredient's index is its bit in the pool files, so add new ones at the end.</summary>
    public static readonly IReadOnlyList<Ingredient> All =
    [
        new(LevelFeatures.HedgeBoss, "hedge-giant", TutorialType.HedgeBoss, ["bosses"], BossType.HedgeBoss),
        new(LevelFeatures.SpiderBoss, "spider-giant", TutorialType.SpiderBoss, ["bosses"], BossType.SpiderBoss),
        new(LevelFeatures.IceBoss, "ice-giant", TutorialType.IceBoss, ["bosses"], BossType.IceBoss),
        new(LevelFeatures.Hedge, "hedge", TutorialType.Hedge, ["hedgePattern"]),
        new(LevelFeatures.Worm, "worm", TutorialType.Worm, ["worms", "wormsPattern"]),
        new(LevelFeatures.Frost, "ice", TutorialType.Frost, ["frostPattern"]),
        new(LevelFeatures.Slime, "slime", TutorialType.Slime, ["slimePattern"]),
        new(LevelFeatures.Soap, "soap", TutorialType.Soap, ["soapPattern"]),
        new(LevelFeatures.Shell, "oyster", TutorialType.Shell, ["shells"]),
        new(LevelFeatures.Bee, "honeybee", TutorialType.SaveTheBee, ["bees"]),
        // LevelFeatures.Bomb isn't set here, because it stands for levels with a single life.
        new(LevelFeatures.None, null, TutorialType.None, ["bombPositions", "bombTimers"]) { Name = "Bomb" },
        new(LevelFeatures.Bubble, "bubbles", TutorialType.Bubble, ["randomBubbles"]),
        new(LevelFeatures.Multilayer, "books", TutorialType.None, [], LevelType: LevelType.Multilayered)
            { Name = "Layered" },
    ];

    public string Name { get; init; } = Feature.ToString();
    public bool IsFormat => LevelType != default;
}
