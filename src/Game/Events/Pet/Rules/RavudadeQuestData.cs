using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>One of the day's tasks. When it is done, the player can give the pet one kind of care.</summary>
public sealed class RavudadeQuestData(RavudadeQuestType questType, ConsumableBase requiredType)
{
    /// <summary>
    /// The day in the configuration that the task comes from. It isn't saved, so a task from a save file counts as one
    /// of the first day.
    /// </summary>
    internal int Day { get; set; }
    public RavudadeQuestType QuestType { get; set; } = questType;
    [JsonConverter(typeof(KnownRequirementConverter))] public ConsumableBase RequiredType { get; set; } = requiredType;
}

/// <summary>What a task counts, and how much of it is needed.</summary>
public abstract class ConsumableBase(int requiredScore, QuestIcon iconType, string tooltip)
{
    public int RequiredScore { get; set; } = requiredScore;
    public QuestIcon IconType { get; set; } = iconType;
    /// <summary>The key of the text that tells what to do.</summary>
    public string Tooltip { get; set; } = tooltip;

    /// <summary>Returns the points for something that was spent.</summary>
    internal virtual int GetPoints(Consumable spent, int amount) => 0;
    /// <summary>Returns the points for a level that was won, lost or left.</summary>
    internal virtual int GetPoints(LevelStats level) => 0;
}

/// <summary>A task to spend energy or boosters.</summary>
public sealed class CurrencyQuest(int requiredScore, Consumable currency, QuestIcon iconType, string tooltip)
    : ConsumableBase(requiredScore, iconType, tooltip)
{
    public Consumable currency = currency;

    internal override int GetPoints(Consumable spent, int amount)
    {
        bool isCounted = spent is Consumable.Energy or Consumable.BoosterShovel or Consumable.BoosterRocket
            or Consumable.BoosterPaint;
        return isCounted && spent == currency ? Math.Abs(amount) : 0;
    }
}

public sealed class CoinGainQuest(int requiredScore, QuestIcon iconType, string tooltip)
    : ConsumableBase(requiredScore, iconType, tooltip)
{
    internal override int GetPoints(LevelStats level) => level.passed ? level.Coins : 0;
}

/// <summary>A task to mark cells with crosses.</summary>
public sealed class CrossFillQuest(int requiredScore, QuestIcon iconType, string tooltip)
    : ConsumableBase(requiredScore, iconType, tooltip)
{
    internal override int GetPoints(LevelStats level) => level.movesCrossMade;
}

public sealed class SquareFillQuest(int requiredScore, QuestIcon iconType, string tooltip)
    : ConsumableBase(requiredScore, iconType, tooltip)
{
    internal override int GetPoints(LevelStats level) => level.movesFillMade;
}

internal sealed class KnownRequirementConverter() : KnownTypeConverter<ConsumableBase>(
    typeof(CurrencyQuest), typeof(CoinGainQuest), typeof(CrossFillQuest), typeof(SquareFillQuest));
