namespace Zimoweave;

/// <summary>Introduces the event: ice creams will lie on the boards, each for some moves.</summary>
public sealed class ZodedeDariduriStartPopup() : EventStartPopup(EventName.ZodedeDariduri,
    "zodede_dariduri_desc_start_popup", "zodede_dariduri_desc_end_popup")
{
    protected override Node Picture => EventsManager.Get<ZodedeDariduriEventController>().MakeExplanation();
    protected override (string Text, Action Lead) MainButton =>
        (base.MainButton.Text, EventsManager.Get<ZodedeDariduriEventController>().OpenOrQueue);
}
