namespace Zimoweave;

/// <summary>
/// Beside a level's result the player has tapped an event, or its popup made way for news. It comes before all that is
/// due, and before a place that waits to come alive.
/// </summary>
public sealed class InteractionOpenEvent : ZimoInteraction
{
    private readonly LiveEvent wanted;

    public InteractionOpenEvent(LiveEvent wanted) => (this.wanted, priority) = (wanted, int.MaxValue);

    public override void Run()
    {
        wanted.OpenOnMap();
        if (Game.mapState != SelectLevelState.ChapterAnimations) Game.RunMapInteractionQueue();     // when it is closed
    }
}
