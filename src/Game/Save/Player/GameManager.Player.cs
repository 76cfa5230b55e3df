namespace Zimoweave;

/// <summary>Who plays, and for how long.</summary>
public sealed partial class GameManager
{
    /// <summary>The player and everything they own.</summary>
    public MyPlayer playerInfo => field ??= new MyPlayer();

    /// <summary>Seconds that the player has spent in the game.</summary>
    public int TotalTimeInGame => App.One<TotalTimeInGameTracker>().TotalSeconds;
    /// <summary>An advertisement covers the game, or is gone: its time doesn't count.</summary>
    public void SetAdShowingForTotalTimeInGame(bool showing) => App.One<TotalTimeInGameTracker>().SetAdShowing(showing);

    /// <summary>The player is kept at a level until it is won: tries cost no energy, and none comes back.</summary>
    public bool IsEnergyOnHold => EloSystemController.Instance.IsOnChainedLevel;
}
