namespace Zimoweave;

/// <summary>A picture that the player can choose as their own.</summary>
public sealed class Avatar
{
    public AvatarType avatarType;
    public string avatarName = "";
    /// <summary>The price. Avatars with the price 0 belong to everybody.</summary>
    public int price;
    public string icon = "";
}

/// <summary>All avatars, in the order of their numbers.</summary>
public sealed class AvatarConfig
{
    private sealed class Asset
    {
        public readonly AvatarConfig Read = ChapterAssets.Read<AvatarConfig>("Cosmetics/AvatarList") ?? new();
    }

    public List<Avatar> avatars = [];

    public static List<Avatar> All => App.Get<Asset>().Read.avatars;
    public static Avatar? Find(AvatarType type) => All.Find(a => a.avatarType == type);
}
