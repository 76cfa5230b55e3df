using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>What fills a jar: the use of a booster, or honey.</summary>
public enum RadizIvadureTaskType { BoosterShovel = 0, BoosterRockets = 1, BoosterPaint = 2, Fill = 3 }

/// <summary>A task: so much of something fills one jar.</summary>
public abstract class RadizIvadureTask(int requiredScore, QuestIcon iconType)
{
    public int RequiredScore { get; set; } = requiredScore;
    public QuestIcon IconType { get; set; } = iconType;

    public int JarsFor(int score) => RequiredScore > 0 ? score / RequiredScore : 0;
    /// <summary>Returns how much the next jar still needs.</summary>
    public int MissingForNextJar(int score) => RequiredScore > 0 ? RequiredScore - score % RequiredScore : 0;
}

public sealed class RadizIvadureCurrencyTask(int requiredScore, QuestIcon iconType, Consumable currency)
    : RadizIvadureTask(requiredScore, iconType)
{
    public Consumable currency = currency;
}

public sealed class RadizIvadureTaskData
{
    public RadizIvadureTaskType QuestType { get; set; }
    [JsonConverter(typeof(KnownTaskConverter))] public RadizIvadureTask? Quest { get; set; }
}

/// <summary>
/// The tasks that can be done at the same time, one of each type. Tasks that this version of the game doesn't know are
/// left out.
/// </summary>
public sealed class RadizIvadureTaskMilestone
{
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<RadizIvadureTaskData> quests
    {
        get;
        set => field = [.. value.Where(task => task.Quest != null).DistinctBy(task => task.QuestType)];
    } = [];

    public RadizIvadureTask? Find(RadizIvadureTaskType type) => quests.Find(task => task.QuestType == type)?.Quest;
}

internal sealed class KnownTaskConverter() : KnownTypeConverter<RadizIvadureTask>(typeof(RadizIvadureCurrencyTask));
