namespace Zimoweave;

/// <summary>Which icon stands for what, everywhere in the game.</summary>
public static partial class GameConstants
{
    private static readonly string[] someRewards =
        ["high-voltage", "jelly", "shovel", "rocket", "paint-roller", "magic-wand", "light-bulb", "hourglass-done"];

    /// <summary>From so many coins on they are the next thing.</summary>
    private static readonly (int From, string Icon)[] heaps =
    [
        (0, "coin"), (1000, "coins"), (5000, "coin-pouch"), (12000, "coin-bucket"), (25000, "coin-chest"),
        (51000, "coin-cart"), (110000, "coin-hoard"),
    ];

    /// <summary>The first is 1; a number without a picture gets that one.</summary>
    public static string GetAvatarIcon(int avatar) =>
        (AvatarConfig.Find((AvatarType)avatar) ?? AvatarConfig.All[0]).icon;

    public static string GetIconForTimeLimitedBoosterPreview(Consumable booster) =>
        GetIconFor(booster is Consumable.BoosterPaint or Consumable.BoosterRocket ? booster : Consumable.BoosterShovel);

    /// <summary>An avatar's amount is its number.</summary>
    public static string GetIconFor(Consumable consumable, int amount = 1) => consumable switch
    {
        Consumable.Energy => "high-voltage",
        Consumable.Life or Consumable.FreeExtraLives => "red-heart",
        Consumable.Pictogram => "framed-picture",
        Consumable.Coin => heaps.Last(heap => heap.From <= Math.Max(0, amount)).Icon,
        Consumable.Jello => "jelly",
        Consumable.BoosterShovel => "shovel",
        Consumable.BoosterRocket => "rocket",
        Consumable.BoosterPaint => "paint-roller",
        Consumable.Ticket => "ticket",
        Consumable.Avatar => GetAvatarIcon(amount),
        Consumable.ZimodokuJello => "custard",
        Consumable.SeasonPassPoints => EventsManager.Get<SeasonPassController>().Icon,
        Consumable.StoryPictureTicket => "framed-picture",
        Consumable.CosmeticTile or Consumable.CosmeticBackground or Consumable.TrialCosmetic => "artist-palette",
        Consumable.SkipAd => "clapper-board",
        Consumable.jigsaw_pack_common => "puzzle-pack",
        Consumable.jigsaw_pack_rare => "puzzle-pack-red",
        Consumable.jigsaw_pack_epic => "puzzle-pack-heart",
        Consumable.jigsaw_joker => "puzzle-joker",
        Consumable.TimeLimitedBooster => "hourglass-done",
        Consumable.CollectionToken => SkinableResourceProvider.Icon("lollipop"),
        _ => someRewards[App.Current.Random.Next(someRewards.Length)],
    };

    /// <summary>What a task of an event counts.</summary>
    public static string GetIconFor(QuestIcon goal) => goal switch
    {
        QuestIcon.Coin => "coin",
        QuestIcon.Lottery => "ticket",
        QuestIcon.Energy => GetIconFor(Consumable.Energy),
        QuestIcon.BoosterShovel => GetIconFor(Consumable.BoosterShovel),
        QuestIcon.BoosterRocket => GetIconFor(Consumable.BoosterRocket),
        QuestIcon.BoosterPaint => GetIconFor(Consumable.BoosterPaint),
        QuestIcon.CrossFill => "crossed-cell",
        QuestIcon.Honey => "honey-pot",
        _ => "filled-cell",
    };

    /// <summary>What is special about a level; none for what has no picture.</summary>
    public static string? GetFeatureImage(LevelFeatures feature) => feature switch
    {
        LevelFeatures.Bubble => "bubbles",
        LevelFeatures.Hedge => "hedge",
        LevelFeatures.HedgeBoss => "hedge-giant",
        LevelFeatures.Frost => "ice",
        LevelFeatures.Slime => "slime",
        LevelFeatures.Shell => "oyster",
        LevelFeatures.Bee => "honeybee",
        LevelFeatures.Bomb => "bomb",
        LevelFeatures.Worm => "worm",
        LevelFeatures.Multilayer => "books",
        LevelFeatures.SpiderBoss => "spider-giant",
        LevelFeatures.Soap => "soap",
        LevelFeatures.TwoLives => "two-hearts",
        LevelFeatures.IceBoss => "ice-giant",
        _ => null,
    };

    public static bool IsWeeklyLeaderboardUnlocked =>
        Game.currentLevel >= ConfigVariables.WeeklyLeaderboardUnlockLevel;
}
