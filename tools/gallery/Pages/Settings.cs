namespace Zimoweave.Gallery;

internal sealed class Settings : Page
{
    public Settings()
    {
        Popup("settings", PopupType.Settings);
        Popup("settings profile", PopupType.Settings, new SettingsParam(SettingState.Profile));
        Play("settings locked avatar", host =>
        {
            var player = Player;
            (player.PlayerName, player.UniqueID) = ("Wilhelmina Wwww", "5f2b-77a0-4c1e-9d3f");
            host.App.Root.Add(new Backdrop());
            PopupManager.Instance.ShowPopupNow(PopupType.Settings, new SettingsParam(SettingState.Profile));
            host.Run(2);
            host.Tap(host.App.Root.Find<ProfilePage>()!.Find<RoundButton>()!);
            host.Run(.5f);
        });
        Popup("settings language", PopupType.Language);
        Popup("settings rate us", PopupType.RateUs);
        Popup("settings like", PopupType.SocialLike, new SocialParam(SocialPage.Like));
        Popup("settings terms", PopupType.AcceptTC);
        Popup("settings tracking", PopupType.AllowAppTracking);
    }
}
