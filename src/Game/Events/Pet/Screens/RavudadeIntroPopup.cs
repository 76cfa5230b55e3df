namespace Zimoweave;

/// <summary>
/// The popup with which the pet event begins: it shows an egg. Players who haven't come far enough yet read at which
/// level the event begins for them.
/// </summary>
public sealed class RavudadeIntroPopup() : EventStartPopup(EventName.Ravudade, "ravudade_event_desc")
{
    private static RavudadeController Event => EventsManager.Get<RavudadeController>();

    protected override Node Picture
    {
        get
        {
            var room = new PetRoom(new Pet(Event.PetType, PetAge.Baby, PetRoom.PetSize));
            room.LayEgg();
            return new PictureWindow(680, room);
        }
    }

    protected override string DescriptionText => Event.isEventActive ? base.DescriptionText
        : Text.LiveOps("ravudade_unlocks_at_level", ("NUMBER", Event.EventData?.CustomConditions?.RequiredLevel - 1));

    protected override (string Text, Action Lead) MainButton =>
        Event.isEventActive ? base.MainButton : ("close", () => { });
}
