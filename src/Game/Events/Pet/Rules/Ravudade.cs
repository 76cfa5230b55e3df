using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The configuration of the pet event: for some days the player feeds a pet, plays with it and washes it, and the pet
/// grows.
/// </summary>
public sealed class Ravudade : ZimoEventConfig
{
    public RavudadePetType petType;
    /// <summary>
    /// The prizes, by how many times the pet must have been cared for. The lowest number comes first.
    /// </summary>
    public Dictionary<int, List<Reward>> milestones = [];
    /// <summary>
    /// The tasks for each day. The number of milestones that were reached when the day begins decides which ones are
    /// taken.
    /// </summary>
    public List<RavudadeQuestDay> questsPerMilestone = [];
    /// <summary>The coins for saving a pet that is about to die, and for each new name after the first.</summary>
    public int offerCost, renameCost;
    /// <summary>The avatar that the player gets if the pet has died because nobody fed it.</summary>
    public AvatarType petGhostAvatar;
    /// <summary>How long the event lasts for each player, in hours.</summary>
    public int Duration;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [milestones.Values];

    internal override bool CanBePlayed =>
        Enum.IsDefined(petType) && milestones.Count > 0 && questsPerMilestone.Count > 0 && AreMilestonesRising;

    /// <summary>True if every milestone needs a higher score than the one before.</summary>
    private bool AreMilestonesRising
    {
        get
        {
            int previousScore = 0;
            foreach (int score in milestones.Keys)
            {
                if (score <= previousScore) return false;
                previousScore = score;
            }
            return true;
        }
    }
}

/// <summary>The tasks of a day. Tasks that this version of the game doesn't know are left out.</summary>
public sealed class RavudadeQuestDay
{
    private const string Tooltip = "default tooltip";

    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<RavudadeQuestData> quests
    {
        get;
        set => field = value.FindAll(quest => quest.RequiredType != null);
    } = [];

    /// <summary>
    /// Returns the day's task of this kind. If the day has none, a task is returned that can only be completed by a
    /// speed-up.
    /// </summary>
    public RavudadeQuestData GetQuest(RavudadeQuestType type) =>
        quests.Find(quest => quest.QuestType == type) ?? new(type, type switch
        {
            RavudadeQuestType.Feed => new CurrencyQuest(100, Consumable.Energy, QuestIcon.Energy, Tooltip),
            RavudadeQuestType.Play => new CurrencyQuest(100, Consumable.Coin, QuestIcon.Coin, Tooltip),
            _ => new CurrencyQuest(3, Consumable.BoosterShovel, QuestIcon.BoosterShovel, Tooltip),
        });
}
