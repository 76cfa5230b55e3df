namespace Zimoweave;

public sealed partial class GameManager
{
    /// <summary>The player and everything they own.</summary>
    public MyPlayer playerInfo => field ??= new MyPlayer();

    /// <summary>The player is kept at a level until it is won: tries cost no energy, and none comes back.</summary>
    [NotBuiltYet("levels chosen by the player's strength")]
    public bool IsEnergyOnHold => EloSystemController.Instance.IsOnChainedLevel;
}
