using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The looks that the player owns, has borrowed, and has chosen.</summary>
public sealed partial class CosmeticsSave : SaveData<CosmeticsSave>
{
    public const string Default = "Default";

    /// <summary>The owned avatars; the free ones join them at the start of the game.</summary>
    public List<AvatarType> avatarSave = [];
    public int selectedAvatar = 1;
    /// <summary>The owned themes and tile sets.</summary>
    public List<CosmeticStruct> cosmeticsSave = [];
    public List<TrialCosmetic> trialCosmetics = [];
    /// <summary>The ids of the chosen theme and tile set.</summary>
    public string cosmeticTheme = "", cosmeticTile = "";
    /// <summary>True if the player has ever opened the settings or the choice of looks.</summary>
    public bool UserClickedIndicator;
    /// <summary>True if the player has got a look since they last opened the choice of looks.</summary>
    public bool UserReceivedNewCosmetics;
    /// <summary>The looks that the player hasn't seen yet: avatars by the name of their type, others by id.</summary>
    [JsonConverter(typeof(TextSetConverter))] public HashSet<string> UnseenCosmeticIds = [];
    /// <summary>
    /// The borrowed looks that are used in the current level. They cover the player's own choice, which doesn't change.
    /// </summary>
    private CosmeticStruct[] activeTrials = [];

    /// <summary>The owned avatars: first the free ones, then the others in the order in which they were won.</summary>
    [JsonIgnore] public IEnumerable<Avatar> OwnedAvatars => AvatarConfig.All.Where(a => a.price == 0)
        .Union(avatarSave.Select(AvatarConfig.Find).OfType<Avatar>());

    /// <summary>The ids of all owned looks. The id of an avatar is the name of its type.</summary>
    [JsonIgnore] public IEnumerable<string> OwnedIds =>
        avatarSave.Select(avatar => $"{avatar}").Concat(cosmeticsSave.Select(look => look.id));
    public static string IdOf(Reward look) =>
        look.type == Consumable.Avatar ? $"{(AvatarType)look.amount}" : look.descriptionData;

    /// <summary>Adds the looks that everybody owns, and repairs the selection.</summary>
    public void Init()
    {
        AvatarType[] missing = [.. OwnedAvatars.Select(a => a.avatarType).Except(avatarSave)];
        avatarSave.AddRange(missing);
        bool hasChanged = missing.Length > 0;
        hasChanged |= GiveDefault(Consumable.CosmeticBackground);
        hasChanged |= GiveDefault(Consumable.CosmeticTile);
        hasChanged |= HandleEmptyCosmeticSelection();
        hasChanged |= HandleDuplicateThemes();
        if (hasChanged) SaveOnline();
        Save();
    }

    private bool GiveDefault(Consumable type)
    {
        if (cosmeticsSave.Contains(new(type, Default))) return false;
        AddCosmetic(type, new(type, Default), 0, "settings", "default");
        if (type == Consumable.CosmeticTile) cosmeticTile = Default;
        else cosmeticTheme = Default;
        return true;
    }

    // ---- new looks

    public void AddCosmetic(Consumable cosmeticType, CosmeticStruct cosmetic, int eventId, string eventName,
        string reason)
    {
        if (!IsCosmeticType(cosmeticType)) return;
        cosmeticsSave.Add(cosmetic);
        trialCosmetics.RemoveAll(t => cosmeticsSave.Contains(t.cosmetic));
        UserReceivedNewCosmetics = true;
        new CollectableChangeEvent(cosmetic.id, "get_" + reason, eventId,
            CollectableChangeEvent.GroupOf(cosmeticType), eventName) { Sinks = AnalyticSinks.Tracker }.Send();
        AddNewCosmetic(cosmetic.id);
        SaveOnline();
    }

    public void AddAvatars(IEnumerable<Avatar> avatars, int eventId, string eventName, string reason)
    {
        foreach (var avatar in avatars)
        {
            if (avatarSave.Contains(avatar.avatarType)) continue;
            avatarSave.Add(avatar.avatarType);
            UserReceivedNewCosmetics = true;
            AddNewCosmetic(avatar.avatarType.ToString());
            new CollectableChangeEvent(avatar.avatarName, "get_" + reason, eventId, CosmeticChangeEventGroup.Avatar,
                eventName).Send();
        }
        if (Player.IsTutorialCompleted(TutorialType.Avatar))
            Game.AttentionIndicatorSpawner.AddIndicator(AttentionIndicatorType.Cosmetics);
        SaveOnline();
    }

    /// <summary>True if the player has a new look and can already choose looks.</summary>
    [JsonIgnore] public bool HasNewLooks =>
        UserReceivedNewCosmetics && Game.currentLevel >= ConfigVariables.LevelsBeforeAvatars;

    /// <summary>
    /// Shows the sign for looks if there is a new one, or if the player can choose looks for the first time.
    /// </summary>
    public void RefreshIndicator()
    {
        bool isTutorialDue = !UserClickedIndicator && !Player.IsTutorialCompleted(TutorialType.Avatar)
            && Game.currentLevel >= ConfigVariables.LevelsBeforeAvatars;
        Game.AttentionIndicatorSpawner.Set(AttentionIndicatorType.Cosmetics, HasNewLooks || isTutorialDue);
    }

    /// <summary>
    /// Lends the player a look for a number of levels, unless they own it. If they have already borrowed it, the longer
    /// time counts.
    /// </summary>
    public void AddTrialCosmetic(CosmeticStruct cosmetic, int levels)
    {
        if (!IsCosmeticType(cosmetic.type) || cosmeticsSave.Contains(cosmetic)) return;
        int index = trialCosmetics.FindIndex(t => t.cosmetic == cosmetic);
        if (index >= 0) trialCosmetics[index] = new(cosmetic, Math.Max(levels, trialCosmetics[index].remainingLevels));
        else
        {
            trialCosmetics.Add(new(cosmetic, levels));
            AddNewCosmetic(cosmetic.id);
        }
        Save();
    }

    public static bool IsCosmeticType(Consumable type) =>
        type is Consumable.CosmeticTile or Consumable.CosmeticBackground;

    // ---- the selection

    [JsonIgnore] public bool HasTrialCosmetics => activeTrials.Length > 0;
    [JsonIgnore] public string TileInLevel => FindActiveTrial(Consumable.CosmeticTile) ?? cosmeticTile;
    [JsonIgnore] public string ThemeInLevel => FindActiveTrial(Consumable.CosmeticBackground) ?? cosmeticTheme;

    private string? FindActiveTrial(Consumable type) => Array.FindLast(activeTrials, trial => trial.type == type).id;

    /// <summary>Uses all borrowed looks in the next level, and in the popup before it.</summary>
    public void SetTrialCosmetics() => activeTrials = [.. trialCosmetics.Select(t => t.cosmetic)];
    public void RemoveTrialCosmetics() => activeTrials = [];

    /// <summary>Repairs damaged records: empty selections, and looks that are listed twice.</summary>
    public void CheckHandlers()
    {
        bool hasChanged = HandleEmptyCosmeticSelection();
        hasChanged |= HandleDuplicateThemes();
        if (hasChanged) SaveOnline();
    }

    private bool HandleEmptyCosmeticSelection()
    {
        if (cosmeticTheme is { Length: > 0 } && cosmeticTile is { Length: > 0 }) return false;
        if (string.IsNullOrEmpty(cosmeticTheme)) cosmeticTheme = Default;
        if (string.IsNullOrEmpty(cosmeticTile)) cosmeticTile = Default;
        return true;
    }

    /// <summary>Removes looks that are listed twice. Returns true if there were any.</summary>
    private bool HandleDuplicateThemes()
    {
        int countBefore = cosmeticsSave.Count;
        cosmeticsSave = [.. cosmeticsSave.Distinct()];
        return cosmeticsSave.Count != countBefore;
    }

    // ---- what is new

    public bool HasUnseenCosmetics(string id) => UnseenCosmeticIds.Contains(id);

    /// <summary>Marks a look as new until the player has seen it. The player already owns or has borrowed it.</summary>
    public void AddNewCosmetic(string id)
    {
        bool isNew = UnseenCosmeticIds.Add(id);
        if (isNew) Save();
    }

    public void MarkAsSeen(string id)
    {
        bool wasNew = UnseenCosmeticIds.Remove(id);
        if (wasNew) Save();
    }
}
