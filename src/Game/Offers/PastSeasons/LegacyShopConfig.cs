namespace Zimoweave;

/// <summary>The settings of the shop that sells looks of past seasons. The looks change every few days.</summary>
public sealed class LegacyShopConfig : ZimoEventConfig
{
    /// <summary>After how many days the looks change. With 0 the first ones stay until the end.</summary>
    public int CycleLength;
    /// <summary>The looks that can be sold: themes, avatars (by the name of their type) and tile sets.</summary>
    public List<string> ThemePool = [], AvatarPool = [], TilePool = [];
    protected override bool AvailableDuringOnboardingDefault => true;

    public List<string>? PoolOf(LegacyShopCosmeticType type) => type switch
    {
        LegacyShopCosmeticType.Theme => ThemePool, LegacyShopCosmeticType.Avatar => AvatarPool, _ => TilePool,
    };
}

[Stored("LegacyShop")]
public sealed class LegacyShopPlayerData : PlayerEventData
{
    /// <summary>The time for which the looks below were chosen, in UTC.</summary>
    public DateTime currentCycleStart, currentCycleEnd;
    /// <summary>The looks on sale. Null if the player owns all of that kind.</summary>
    public string? selectedThemeId, selectedAvatarId, selectedTileId;
    /// <summary>When the player last opened the shop, in UTC.</summary>
    public DateTime ShopVisitedDate;
}
