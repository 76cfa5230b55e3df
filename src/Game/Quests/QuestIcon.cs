namespace Zimoweave;

/// <summary>What a task of a live event counts, as the event's configuration names it.</summary>
public enum QuestIcon
{
    None = 0, Coin = 1, Lottery = 2, Energy = 3, BoosterShovel = 4, BoosterRocket = 5, BoosterPaint = 6, CrossFill = 7,
    Fill = 8, Honey = 9,
}
