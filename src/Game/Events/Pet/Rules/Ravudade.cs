using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A pet for some days. It is fed, played with and washed, and grows.</summary>
public sealed class Ravudade : ZimoEventConfig
{
    public RavudadePetType petType;
    /// <summary>What the player gets when the pet has been cared for so many times; the lowest number first.</summary>
    public Dictionary<int, List<Reward>> milestones = [];
    /// <summary>The tasks of a day that begins before the first milestone, before the second, and so on.</summary>
    public List<RavudadeQuestDay> questsPerMilestone = [];
    public int offerCost, renameCost;
    /// <summary>What is left of a pet that nobody fed.</summary>
    public AvatarType petGhostAvatar;
    /// <summary>Hours that it lasts for each player.</summary>
    public int Duration;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [milestones.Values];

    internal override bool CanBePlayed =>
        Enum.IsDefined(petType) && milestones.Count > 0 && questsPerMilestone.Count > 0
        && milestones.Keys.Prepend(0).Zip(milestones.Keys, (before, next) => before < next).All(rises => rises);
}

/// <summary>A day's tasks. One that this version doesn't know is left out.</summary>
public sealed class RavudadeQuestDay
{
    private const string Tooltip = "default tooltip";

    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<RavudadeQuestData> quests
    {
        get;
        set => field = value.FindAll(quest => quest.RequiredType != null);
    } = [];

    /// <summary>The day's task of this kind; a day that has none gets one that only a speed-up completes.</summary>
    public RavudadeQuestData GetQuest(RavudadeQuestType type) =>
        quests.Find(quest => quest.QuestType == type) ?? new(type, type switch
        {
            RavudadeQuestType.Feed => new CurrencyQuest(100, Consumable.Energy, QuestIcon.Energy, Tooltip),
            RavudadeQuestType.Play => new CurrencyQuest(100, Consumable.Coin, QuestIcon.Coin, Tooltip),
            _ => new CurrencyQuest(3, Consumable.BoosterShovel, QuestIcon.BoosterShovel, Tooltip),
        });
}
