namespace Zimoweave;

/// <summary>Explains the rules. It closes when the event ends, because they are of no use then.</summary>
public sealed class ZodedeDariduriEventInfoPopup() : EventInfoPopup(EventName.ZodedeDariduri)
{
    private static ZodedeDariduriEventController IceEvent => EventsManager.Get<ZodedeDariduriEventController>();

    protected override void OnEnter() => Listen(IceEvent.stateChanged, Close);

    protected override Node[] MakeExplanation() =>
    [
        IceEvent.MakeExplanation(),
        new PopupText(Text.LiveOps("zodede_dariduri_info_moves")),
        new PopupText(Text.LiveOps("zodede_dariduri_info_rewards")),
    ];
}
