namespace Zimoweave;

/// <summary>Reports how the player has answered the system's question about tracking.</summary>
public sealed class IdfaTrackingAnsweredEvent(string answer)
    : BaseAnalitycsEvent("idfa_tracking_answered", ("action", answer.ToLowerInvariant()));

/// <summary>Explains why some systems ask about tracking. The popup itself asks for nothing.</summary>
public sealed class AllowAppTrackingPopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.Misc("tracking"))
    {
        Children =
        [
            new SceneryWindow(380, new StandingIcon("locked", 250)),
            new Label(Text.Misc("tracking_description")) { FontSize = 52, MaxLines = 4 },
            new BigButton(Text.Misc("continue"), Close),
        ],
    };
}
