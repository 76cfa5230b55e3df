namespace Zimoweave.Gallery;

internal sealed class Settings : Page
{
    public Settings()
    {
        ShowPopup("settings", PopupType.Settings);
        Play("settings with an account", host =>
        {
            Player.PlatformID = "wilhelmina";
            host.App.Root.Add(new Backdrop());
            PopupManager.Instance.ShowPopupNow(PopupType.Settings);
            host.Run(2);
        });
        Play("settings profile at first", OpenProfile);
        Play("settings profile", host =>
        {
            Player.Levels.currentLevel = 60;
            var player = Player;
            player.PlayerName = "Wilhelmina Wwww";
            player.UniqueID = "5f2b-77a0-4c1e-9d3f";
            OpenProfile(host);
        });
        ShowPopup("settings language", PopupType.Language);
        ShowPopup("settings rate us", PopupType.RateUs);
        ShowPopup("settings like", PopupType.SocialLike, new SocialParam(SocialPage.Like));
        ShowPopup("settings terms", PopupType.AcceptTC);
        ShowPopup("settings tracking", PopupType.AllowAppTracking);
    }

    private static void OpenProfile(HeadlessHost host)
    {
        host.App.Root.Add(new Backdrop());
        ProfileImageButtonUi.ProfileImageClicked = true;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        host.Run(2);
    }
}
