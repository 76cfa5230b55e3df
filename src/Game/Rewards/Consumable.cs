namespace Zimoweave;

/// <summary>
/// Everything that the game can give or take. The names and numbers are stored in saves and on the server: never change
/// them.
/// </summary>
public enum Consumable
{
    None = 0,
    Energy = 1,
    Life = 2,
    Pictogram = 3,
    /// <summary>Each continues one lost level without a payment.</summary>
    FreeExtraLives = 4,
    Coin = 10,
    Bill = 11,
    Jello = 12,
    BoosterShovel = 21,
    BoosterRocket = 22,
    BoosterPaint = 23,
    PreBooster1 = 31,
    PreBooster2 = 32,
    PreBooster3 = 33,
    /// <summary>Spent to play the endless mode.</summary>
    Ticket = 41,
    /// <summary>The amount is the avatar's number, not a count.</summary>
    Avatar = 51,
    ZimodokuJello = 61,
    SeasonPassPoints = 71,
    StoryPictureTicket = 72,
    CosmeticTile = 81,
    CosmeticBackground = 82,
    /// <summary>A cosmetic lent for a number of levels.</summary>
    TrialCosmetic = 83,
    /// <summary>Gives the reward for an ad without showing the ad.</summary>
    SkipAd = 90,
    jigsaw_pack_common = 91,
    jigsaw_pack_rare = 92,
    jigsaw_pack_epic = 93,
    jigsaw_joker = 94,
    /// <summary>A booster that is free for a while; the reward's text holds the effect.</summary>
    TimeLimitedBooster = 100,
    CollectionToken = 110,
}
