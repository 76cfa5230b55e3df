namespace Zimoweave;

/// <param name="text">The key of the text in the Shop table.</param>
public sealed record InfoParam(string text, string? title = null,
    StoreFailureReason reason = StoreFailureReason.Unknown);

/// <summary>A short message that the player has to confirm: something went wrong, or there is no internet.</summary>
public sealed class InfoPopup : PopupBase<InfoParam>
{
    /// <summary>Opens something that needs the internet, or tells the player that there is no connection.</summary>
    public static void OpenOnline(Action open)
    {
        if (Util.IsInternetEnabled) open();
        else ShowOffline();
    }

    public static void ShowOffline() => PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"),
        showOverCurrentPopup: true);

    private bool IsNoInternetMessage => Param.text == "no_internet";
    /// <summary>
    /// True if the player should ask the support for help with this error, and there is a support desk.
    /// </summary>
    private bool NeedsSupport => SupportDeskManager.HasDesk
        && Param.reason is not (StoreFailureReason.Unknown or StoreFailureReason.UserCancelled);

    protected override Node Build()
    {
        bool isUnknownError = Param.reason == StoreFailureReason.Unknown && !IsNoInternetMessage;
        return new PopupCard(Text.Shop(Param.title ?? "oooops"))
        {
            Children =
            [
                MakePicture(),
                new PopupText(Text.Shop(isUnknownError ? "something_went_wrong" : Param.text)),
                MakeButton(),
            ],
        };
    }

    private SceneryWindow MakePicture()
    {
        if (IsNoInternetMessage) return new SceneryWindow(540, new OfflineZimo()) { StaysSmall = true };
        var pose = Param.reason == StoreFailureReason.UserCancelled ? ZimoPose.Look : ZimoPose.Sorry;
        return new SceneryWindow(340, pose) { StaysSmall = true };
    }

    private BigButton MakeButton()
    {
        if (!NeedsSupport) return new BigButton(Text.Misc("ok"), Close) { Name = "ok" };
        return new BigButton(Text.Shop("contact_support"), AskForHelp)
        {
            Name = "ok", Width = 700, Tone = Tone.Blue,
            IsEnabled = SupportDeskManager.Instance.IsSupportDeskAvailable,
        };
    }

    private void AskForHelp()
    {
        SupportDeskManager.Instance.OpenSupportDesk();
        Close();
    }
}
