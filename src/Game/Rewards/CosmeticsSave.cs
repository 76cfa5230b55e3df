namespace Zimoweave;

/// <summary>What the player owns to dress the game in, and what they chose.</summary>
public sealed class CosmeticsSave : SaveData<CosmeticsSave>
{
    /// <summary>The numbers of the owned avatars.</summary>
    public List<int> avatarSave = [];
    public int selectedAvatar = 1;
    public List<CosmeticStruct> cosmeticsSave = [];
    public List<TrialCosmetic> trialCosmetics = [];
    public bool UserClickedIndicator, UserReceivedNewCosmetics;

    private static bool IsCosmeticType(Consumable type) =>
        type is Consumable.CosmeticTile or Consumable.CosmeticBackground;

    public void AddCosmetic(Consumable type, CosmeticStruct cosmetic, int eventId, string eventName, string reason)
    {
        if (!IsCosmeticType(type)) return;
        if (!cosmeticsSave.Contains(cosmetic)) cosmeticsSave.Add(cosmetic);
        trialCosmetics.RemoveAll(t => t.cosmetic == cosmetic);
        UserReceivedNewCosmetics = true;
        Save();
    }

    public void AddAvatar(int avatar, int eventId, string eventName, string reason)
    {
        if (avatarSave.Contains(avatar)) return;
        avatarSave.Add(avatar);
        UserReceivedNewCosmetics = true;
        Save();
    }

    /// <summary>Lends a cosmetic that the player doesn't own; the longer of two loans counts.</summary>
    public void AddTrialCosmetic(CosmeticStruct cosmetic, int levels)
    {
        if (!IsCosmeticType(cosmetic.type) || cosmeticsSave.Contains(cosmetic)) return;
        int at = trialCosmetics.FindIndex(t => t.cosmetic == cosmetic);
        if (at < 0) trialCosmetics.Add(new(cosmetic, levels));
        else trialCosmetics[at] = new(cosmetic, Math.Max(levels, trialCosmetics[at].remainingLevels));
        Save();
    }
}
