namespace Zimoweave;

public sealed partial class MyPlayer
{
    /// <summary>
    /// Switches to another account. Deletes the data of the current account from this device, and restarts the game,
    /// which then loads the data of the other one.
    /// </summary>
    public void SwitchAccount(string id, string platformId)
    {
        ClearPlayerSave();
        WebServiceController.Instance.ForgetAccount();
        PlatformID = platformId;
        IdentityVault.AdoptIdentity(id);
        UniqueID = id;
        Settings.tcaccepted = true;
        Settings.Save();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.SplashScreen);
    }
}
