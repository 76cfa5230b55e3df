namespace Zimoweave;

/// <summary>Reports that the player has accepted the terms, and whether they opened one of the texts first.</summary>
public sealed class AcceptTcEvent(bool clickedOnLink)
    : BaseAnalitycsEvent("accept_tc", ("clicked_on_link", clickedOnLink));

/// <summary>
/// The first popup that a new player sees. It asks them to accept the terms of service and the privacy policy.
/// </summary>
public sealed class AcceptTCPopup : PopupBase
{
    private bool isLinkOpened;

    public AcceptTCPopup() => canBeClosed = false;

    protected override Node Build() => new PopupCard(WelcomeTitle, closes: false)
    {
        Padding = new(60, 150, 60, 64),
        Children =
        [
            new SceneryWindow(420, ZimoPose.Wave),
            new Label(Text.Misc("accept_tc_description")) { FontSize = 52, MaxLines = 4 },
            new Node
            {
                Layout = Layout.Row(30),
                Children =
                [
                    new LinkButton("privacy_policy", () => OpenLink(GameConstants.urlPrivacyPolicy)),
                    new LinkButton("terms_of_service", () => OpenLink(GameConstants.urlTermsAndConditions)),
                ],
            },
            new BigButton(Text.Misc("accept"), Accept) { Name = "accept" },
        ],
    };

    private static string WelcomeTitle =>
        Text.Misc(SkinableResourceProvider.TextKey(LocalizationTable.Misc, "welcome"));

    private void OpenLink(string address)
    {
        isLinkOpened = true;
        Util.OpenURL(address);
    }

    private void Accept()
    {
        Player.AcceptTC();
        AudienceEvents.Instance.OnTermsAccepted();
        new AcceptTcEvent(isLinkOpened).Send();
        Close();
    }
}
