namespace Zimoweave;

/// <summary>The player's progress in a climb, and what the player has spent meanwhile, for analytics.</summary>
public abstract class ClimbPlayerData : PlayerEventData
{
    internal abstract void SpendCoins(int amount);
    internal abstract void UseExtraLife();
}
