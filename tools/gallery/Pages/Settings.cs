namespace Zimoweave.Gallery;

internal sealed class Settings : Page
{
    public Settings()
    {
        Popup("settings", PopupType.Settings);
        Popup("settings profile at first", PopupType.Settings, new SettingsParam(SettingState.Profile));
        Play("settings profile", host =>
        {
            Player.Levels.currentLevel = 60;
            var player = Player;
            (player.PlayerName, player.UniqueID) = ("Wilhelmina Wwww", "5f2b-77a0-4c1e-9d3f");
            host.App.Root.Add(new Backdrop());
            PopupManager.Instance.ShowPopupNow(PopupType.Settings, new SettingsParam(SettingState.Profile));
            host.Run(2);
        });
        Popup("settings language", PopupType.Language);
        Popup("settings rate us", PopupType.RateUs);
        Popup("settings like", PopupType.SocialLike, new SocialParam(SocialPage.Like));
        Popup("settings terms", PopupType.AcceptTC);
        Popup("settings tracking", PopupType.AllowAppTracking);
    }
}
