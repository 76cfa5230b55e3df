namespace Zimoweave;

/// <summary>The icons of currencies, rewards, tasks and level features.</summary>
public static partial class GameConstants
{
    private static readonly string[] randomRewardIcons =
        ["high-voltage", "jelly", "shovel", "rocket", "paint-roller", "magic-wand", "light-bulb", "hourglass-done"];

    /// <summary>The icons for coins, each with the smallest amount that it stands for.</summary>
    private static readonly (int MinAmount, string Icon)[] coinIcons =
    [
        (0, "coin"), (1000, "coins"), (5000, "coin-pouch"), (12000, "coin-bucket"), (25000, "coin-chest"),
        (51000, "coin-cart"), (110000, "coin-hoard"),
    ];

    /// <summary>
    /// Returns the icon of an avatar. Avatars are numbered from 1; an unknown number gets the icon of the first one.
    /// </summary>
    public static string GetAvatarIcon(int avatar) =>
        (AvatarConfig.Find((AvatarType)avatar) ?? AvatarConfig.All[0]).icon;

    public static string GetIconForTimeLimitedBoosterPreview(Consumable booster) =>
        GetIconFor(booster is Consumable.BoosterPaint or Consumable.BoosterRocket ? booster : Consumable.BoosterShovel);

    /// <summary>
    /// Returns the icon of a currency or reward. For avatars, the amount is the number of the avatar. A reward without
    /// an icon of its own gets a random one.
    /// </summary>
    public static string GetIconFor(Consumable consumable, int amount = 1) => consumable switch
    {
        Consumable.Energy => "high-voltage",
        Consumable.Life or Consumable.FreeExtraLives => "red-heart",
        Consumable.Pictogram => "framed-picture",
        Consumable.Coin => coinIcons.Last(icon => icon.MinAmount <= Math.Max(0, amount)).Icon,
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
        _ => randomRewardIcons[App.Current.Random.Next(randomRewardIcons.Length)],
    };

    /// <summary>Returns the icon for what an event's task counts.</summary>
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

    /// <summary>Returns the icon of a level feature, or null if it has none.</summary>
    public static string? GetFeatureImage(LevelFeatures feature) => feature switch
    {
        LevelFeatures.Bomb => "bomb",
        LevelFeatures.TwoLives => "two-hearts",
        _ => Ingredient.All.FirstOrDefault(ingredient => ingredient.Feature == feature)?.Icon,
    };

    public static bool IsWeeklyLeaderboardUnlocked =>
        Game.currentLevel >= ConfigVariables.WeeklyLeaderboardUnlockLevel;
}
