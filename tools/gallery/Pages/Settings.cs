namespace Zimoweave.Gallery;

internal sealed class Settings : Page
{
    public Settings()
    {
        Popup("settings", PopupType.Settings);
        Popup("settings profile", PopupType.Settings, new SettingsParam(SettingState.Profile));
        Popup("settings language", PopupType.Language);
        Popup("settings rate us", PopupType.RateUs);
        Popup("settings like", PopupType.SocialLike, new SocialParam(SocialPage.Like));
        Popup("settings terms", PopupType.AcceptTC);
        Popup("settings tracking", PopupType.AllowAppTracking);
    }

    private void Popup(string name, PopupType type, object? param = null) => Play(name, host =>
    {
        host.App.Root.Add(new Backdrop());
        PopupManager.Instance.ShowPopupNow(type, param);
        host.Run(2);
    });
}
