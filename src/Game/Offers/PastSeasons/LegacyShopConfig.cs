namespace Zimoweave;

/// <summary>A shop for looks of past seasons, with other ones every few days.</summary>
public sealed class LegacyShopConfig : ZimoEventConfig
{
    /// <summary>Days. 0: the first looks stay to the end.</summary>
    public int CycleLength;
    /// <summary>Themes, avatars by the name of their type, and tile sets.</summary>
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
    /// <summary>UTC; in them the looks were chosen.</summary>
    public DateTime currentCycleStart, currentCycleEnd;
    /// <summary>None: the player has all that there are.</summary>
    public string? selectedThemeId, selectedAvatarId, selectedTileId;
    /// <summary>UTC.</summary>
    public DateTime ShopVisitedDate;
}
