namespace Zimoweave;

/// <summary>
/// Opens an event on the map, because the player has clicked it beside a level's result, or because its popup had to
/// make way for newer data. It comes before everything else that waits on the map, even before a new place on the
/// island.
/// </summary>
public sealed class InteractionOpenEvent : ZimoInteraction
{
    private readonly LiveEvent liveEvent;

    public InteractionOpenEvent(LiveEvent liveEvent)
    {
        this.liveEvent = liveEvent;
        priority = int.MaxValue;
    }

    public override void Run()
    {
        liveEvent.OpenOnMap();
        // The queue goes on when the event's popup is closed. During the chapter's animations, the map itself starts it
        // later.
        if (Game.mapState != SelectLevelState.ChapterAnimations) Game.RunMapInteractionQueue();
    }
}
