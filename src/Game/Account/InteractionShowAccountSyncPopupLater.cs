namespace Zimoweave;

/// <summary>
/// Offers to save the progress by signing in. Shown when the player has made some progress and has not signed in yet.
/// </summary>
public sealed class InteractionShowAccountSyncPopupLater : ZimoInteraction
{
    private static readonly PopupInfo info =
        new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Settings, "basic_settings_account_sync");

    public InteractionShowAccountSyncPopupLater() => priority = 300;

    public override void Run()
    {
        Player.Settings.accountPromptWaits = !Util.IsInternetEnabled;  // offline it can't help, so it comes again
        Player.Settings.Save();
        PopupManager.Instance.ShowPopupLater(PopupType.AccountSync, onHideCallback: Game.RunMapInteractionQueue,
            popupInfo: info);
    }
}
