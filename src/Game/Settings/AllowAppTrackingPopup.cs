namespace Zimoweave;

/// <summary>A system has asked whether the player may be followed.</summary>
public sealed class IdfaTrackingAnsweredEvent(string answer)
    : BaseAnalitycsEvent("idfa_tracking_answered", ("action", answer.ToLowerInvariant()));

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
