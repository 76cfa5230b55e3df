namespace Zimoweave;

/// <summary>Says why some systems ask about tracking. It asks for nothing itself.</summary>
public sealed class AllowAppTrackingPopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.Misc("tracking"))
    {
        Children =
        [
            new Icon("locked", 260),
            new Label(Text.Misc("tracking_description")) { FontSize = 52, Lines = 4 },
            new BigButton(Text.Misc("continue"), Close),
        ],
    };
}
