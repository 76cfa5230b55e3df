namespace Zimoweave;

/// <summary>Why a purchase failed, as the store says it.</summary>
public enum PurchaseFailureReason
{
    PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, UserCancelled,
    PaymentDeclined, DuplicateTransaction, Unknown,
}

/// <param name="text">Keys of the Shop table.</param>
public sealed record InfoParam(string text, string? title = null,
    PurchaseFailureReason reason = PurchaseFailureReason.Unknown);

/// <summary>A few words that need an answer: something went wrong, or there is no internet.</summary>
public sealed class InfoPopup : PopupBase<InfoParam>
{
    private bool IsNoInternetMessage => Param.text == "no_internet";
    /// <summary>Only people can help with these.</summary>
    private bool NeedsSupport =>
        Param.reason is not (PurchaseFailureReason.Unknown or PurchaseFailureReason.UserCancelled);

    protected override Node Build() => new PopupCard(Text.Shop(Param.title ?? "oops"))
    {
        Children =
        [
            IsNoInternetMessage ? new Icon("wireless", 300)
                : new Zimo(360, Param.reason == PurchaseFailureReason.UserCancelled ? Pose.Look : Pose.Sorry),
            new Words(Text.Shop(Param.reason == PurchaseFailureReason.Unknown && !IsNoInternetMessage
                ? "something_went_wrong" : Param.text)),
            new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
            .. When(NeedsSupport && SupportDeskManager.Instance.IsSupportDeskAvailable,
                () => new BigButton(Text.Shop("contact_support"), AskForHelp) { Width = 700, Tone = Tone.Blue }),
        ],
    };

    private void AskForHelp()
    {
        SupportDeskManager.Instance.OpenSupportDesk();
        Close();
    }
}
