namespace Zimoweave;

/// <summary>Reminds of the energy, after everything else: the player came back from a level with too little of it.</summary>
public sealed class InteractionShowNoEnergyLater : ZimoInteraction
{
    public InteractionShowNoEnergyLater() => priority = 0;

    public override void Run()
    {
        var game = GameManager.Instance;
        if (game.playerInfo.Currencies.HaveEnergy || !game.IsLastGameModePlayedInSessionEnergyBased) game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLater(PopupType.NoEnergy, onHideCallback: game.RunMapInteractionQueue);
    }
}
