namespace Zimoweave;

/// <summary>The player, and the time spent in the game.</summary>
public sealed partial class GameManager
{
    /// <summary>The player and everything they own. All other code calls it <c>Player</c>.</summary>
    public MyPlayer playerInfo => field ??= new MyPlayer();

    /// <summary>The time that the player has spent in the game, in seconds.</summary>
    public int TotalTimeInGame => App.Get<TotalTimeInGameTracker>().TotalSeconds;
    /// <summary>Call this when an advert begins or stops to cover the game, because that time doesn't count.</summary>
    public void SetAdShowingForTotalTimeInGame(bool showing) => App.Get<TotalTimeInGameTracker>().SetAdShowing(showing);

    /// <summary>
    /// True while the player has to win a certain level before any other. Its tries cost no energy, and no energy comes
    /// back.
    /// </summary>
    public bool IsEnergyOnHold => EloSystemController.Instance.IsOnChainedLevel;
}
