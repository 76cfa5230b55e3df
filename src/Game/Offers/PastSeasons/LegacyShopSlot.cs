namespace Zimoweave;

public enum LegacyShopCosmeticType { Theme, Avatar, Tile }

/// <summary>A look that is for sale.</summary>
public sealed record LegacyShopSlot(LegacyShopCosmeticType SlotType, string ItemId)
{
    private static CosmeticsSave Cosmetics => Player.CosmeticsSave;

    public string ProductId => SlotType switch
    {
        LegacyShopCosmeticType.Theme => "legacy_shop_theme",
        LegacyShopCosmeticType.Avatar => "legacy_shop_avatar",
        _ => "legacy_shop_tile",
    };

    /// <summary>The avatar that is for sale. Null for other looks, or if the game doesn't know the avatar.</summary>
    public Avatar? Avatar => SlotType == LegacyShopCosmeticType.Avatar
        ? AvatarConfig.All.Find(avatar => $"{avatar.avatarType}" == ItemId) : null;

    /// <summary>True if the game has this look, so that it can be sold.</summary>
    public bool Exists => SlotType switch
    {
        LegacyShopCosmeticType.Theme => CosmeticLoader.HasTheme(ItemId),
        LegacyShopCosmeticType.Avatar => Avatar != null,
        _ => CosmeticLoader.HasTiles(ItemId),
    };

    /// <summary>True if the player owns the look for good. Borrowed looks don't count.</summary>
    public bool IsOwned => SlotType switch
    {
        LegacyShopCosmeticType.Avatar => Avatar is { } avatar && Cosmetics.avatarSave.Contains(avatar.avatarType),
        _ => Cosmetics.cosmeticsSave.Contains(new(Reward.type, ItemId)),
    };

    public Reward Reward => SlotType switch
    {
        LegacyShopCosmeticType.Theme => new(Consumable.CosmeticBackground, 1, ItemId),
        LegacyShopCosmeticType.Avatar => new(Consumable.Avatar, (int?)Avatar?.avatarType ?? 0, ItemId),
        _ => new(Consumable.CosmeticTile, 1, ItemId),
    };

    /// <summary>Returns the look that belongs to a sold reward.</summary>
    public static LegacyShopSlot Of(Reward reward) => new(reward.type switch
    {
        Consumable.CosmeticBackground => LegacyShopCosmeticType.Theme,
        Consumable.Avatar => LegacyShopCosmeticType.Avatar,
        _ => LegacyShopCosmeticType.Tile,
    }, reward.descriptionData);

    /// <summary>Adds the look to the player's collection.</summary>
    public void GrantCosmetic(string eventName)
    {
        string reason = "purchase_" + ProductId;
        if (SlotType != LegacyShopCosmeticType.Avatar)
            Cosmetics.AddCosmetic(Reward.type, new(Reward.type, ItemId), 0, eventName, reason);
        else if (Avatar is { } avatar) Cosmetics.AddAvatars([avatar], 0, eventName, reason);
    }

    /// <summary>
    /// The season that the look comes from. Examples of ids: "AvatarSeasonPassFarming251", "SeasonPassFarming/v1".
    /// </summary>
    public string Season => SlotType switch
    {
        LegacyShopCosmeticType.Theme => ItemId,
        LegacyShopCosmeticType.Avatar => SeasonOfAvatar(ItemId),
        _ => ItemId.Split('/')[0],
    };

    private static string SeasonOfAvatar(string id)
    {
        const string prefix = "Avatar";
        if (!id.StartsWith(prefix, StringComparison.OrdinalIgnoreCase)) return id;
        string name = id[prefix.Length..];
        string season = name.TrimEnd([.. "0123456789"]);
        return season == "" ? name : season;
    }
}
