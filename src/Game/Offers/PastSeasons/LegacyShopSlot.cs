namespace Zimoweave;

public enum LegacyShopCosmeticType { Theme, Avatar, Tile }

/// <summary>A look that is for sale.</summary>
public sealed record LegacyShopSlot(LegacyShopCosmeticType SlotType, string ItemId)
{
    private static CosmeticsSave Wardrobe => Player.CosmeticsSave;

    public string ProductId => SlotType switch
    {
        LegacyShopCosmeticType.Theme => "legacy_shop_theme",
        LegacyShopCosmeticType.Avatar => "legacy_shop_avatar",
        _ => "legacy_shop_tile",
    };

    /// <summary>None: the game doesn't know this avatar.</summary>
    public Avatar? Face => SlotType == LegacyShopCosmeticType.Avatar
        ? AvatarConfig.All.Find(one => $"{one.avatarType}" == ItemId) : null;

    /// <summary>The game has it, so it can be given.</summary>
    public bool Exists => SlotType switch
    {
        LegacyShopCosmeticType.Theme => CosmeticLoader.HasTheme(ItemId),
        LegacyShopCosmeticType.Avatar => Face != null,
        _ => CosmeticLoader.HasTiles(ItemId),
    };

    /// <summary>What is only lent counts for nothing.</summary>
    public bool IsOwned => SlotType switch
    {
        LegacyShopCosmeticType.Avatar => Face is { } face && Wardrobe.avatarSave.Contains(face.avatarType),
        _ => Wardrobe.cosmeticsSave.Contains(new(Reward.type, ItemId)),
    };

    public Reward Reward => SlotType switch
    {
        LegacyShopCosmeticType.Theme => new(Consumable.CosmeticBackground, 1, ItemId),
        LegacyShopCosmeticType.Avatar => new(Consumable.Avatar, (int?)Face?.avatarType ?? 0, ItemId),
        _ => new(Consumable.CosmeticTile, 1, ItemId),
    };

    /// <summary>The same, from what was sold.</summary>
    public static LegacyShopSlot Of(Reward sold) => new(sold.type switch
    {
        Consumable.CosmeticBackground => LegacyShopCosmeticType.Theme,
        Consumable.Avatar => LegacyShopCosmeticType.Avatar,
        _ => LegacyShopCosmeticType.Tile,
    }, sold.descriptionData);

    /// <summary>It is the player's from now on.</summary>
    public void Give(string eventName)
    {
        string reason = "purchase_" + ProductId;
        if (SlotType != LegacyShopCosmeticType.Avatar)
            Wardrobe.AddCosmetic(Reward.type, new(Reward.type, ItemId), 0, eventName, reason);
        else if (Face is { } face) Wardrobe.AddAvatars([face], 0, eventName, reason);
    }

    /// <summary>The season that it comes from: "AvatarSeasonPassFarming251", "SeasonPassFarming/v1".</summary>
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
        string rest = id[prefix.Length..], season = rest.TrimEnd([.. "0123456789"]);
        return season == "" ? rest : season;
    }
}
