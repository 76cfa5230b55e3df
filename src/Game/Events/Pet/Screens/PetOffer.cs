namespace Zimoweave;

/// <summary>
/// The part of a card that sells something for the pet. When the event is over, it says that it is too late instead.
/// </summary>
public sealed class PetOffer : Node
{
    private static RavudadeController Event => EventsManager.Get<RavudadeController>();

    public PetOffer(params Node[] offer)
    {
        Width = Length.Fill;
        Layout = Layout.Column(34);
        Children = offer;
    }

    protected override void OnEnter()
    {
        Listen(Event.stateChanged, ShowIfTooLate);
        ShowIfTooLate();
    }

    private void ShowIfTooLate()
    {
        if (!Event.IsInProgress) ReplaceChildren(new PopupText(Text.LiveOps("ravudade_too_late", Event.NameVariable)),
            new BigButton(Text.Misc("finish"), () => Up<PopupBase>()?.Close()) { Name = "finish" });
    }
}
