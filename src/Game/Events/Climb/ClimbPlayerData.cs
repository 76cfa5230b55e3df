namespace Zimoweave;

/// <summary>How far a climb has come, and for analytics what it has cost.</summary>
public abstract class ClimbPlayerData : PlayerEventData
{
    internal abstract void SpendCoins(int amount);
    internal abstract void UseExtraLife();
}
