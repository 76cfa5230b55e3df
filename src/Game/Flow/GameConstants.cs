namespace Zimoweave;

/// <summary>Which icon stands for what, everywhere in the game.</summary>
public static class GameConstants
{
    private static readonly string[] someRewards = ["high-voltage", "candy", "pick", "rocket", "paintbrush", "magic-wand", "light-bulb", "hourglass-done"];

    public static string GetIconFor(Consumable consumable, int amount = 1) => consumable switch
    {
        Consumable.Energy => "high-voltage",
        Consumable.Life or Consumable.FreeExtraLives => "red-heart",
        Consumable.Pictogram => "framed-picture",
        Consumable.Coin => amount >= 1000 ? "money-bag" : "coin",
        Consumable.Jello => "candy",
        Consumable.BoosterShovel => "pick",
        Consumable.BoosterRocket => "rocket",
        Consumable.BoosterPaint => "paintbrush",
        Consumable.Ticket => "ticket",
        Consumable.Avatar => "bust-in-silhouette",
        Consumable.ZimodokuJello => "custard",
        Consumable.SeasonPassPoints => "crown",
        Consumable.StoryPictureTicket => "admission-tickets",
        Consumable.CosmeticTile or Consumable.CosmeticBackground or Consumable.TrialCosmetic => "artist-palette",
        Consumable.SkipAd => "clapper-board",
        Consumable.jigsaw_pack_common => "envelope",
        Consumable.jigsaw_pack_rare => "red-envelope",
        Consumable.jigsaw_pack_epic => "love-letter",
        Consumable.jigsaw_joker => "puzzle-piece",
        Consumable.TimeLimitedBooster => "hourglass-done",
        Consumable.CollectionToken => "lollipop",
        _ => someRewards[App.Current.Random.Next(someRewards.Length)],
    };

    /// <summary>What is special about a level; none for what has no picture.</summary>
    public static string? GetFeatureImage(LevelFeatures feature) => feature switch
    {
        LevelFeatures.Bubble => "bubbles",
        LevelFeatures.Hedge => "deciduous-tree",
        LevelFeatures.HedgeBoss => "hedgehog",
        LevelFeatures.Frost => "ice",
        LevelFeatures.Slime => "jellyfish",
        LevelFeatures.Shell => "spiral-shell",
        LevelFeatures.Bee => "honeybee",
        LevelFeatures.Bomb => "bomb",
        LevelFeatures.Worm => "worm",
        LevelFeatures.Multilayer => "books",
        LevelFeatures.SpiderBoss => "spider",
        LevelFeatures.Soap => "soap",
        LevelFeatures.TwoLives => "two-hearts",
        LevelFeatures.IceBoss => "snowman",
        _ => null,
    };

    public static bool IsWeeklyLeaderboardUnlocked => GameManager.Instance.currentLevel >= ConfigVariables.WeeklyLeaderboardUnlockLevel;
}
