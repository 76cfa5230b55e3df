namespace Zimoweave;

/// <summary>Shows on the map what has become of a climb.</summary>
public abstract class InteractionClimb : ZimoInteraction
{
    private readonly EventName name;
    protected InteractionClimb(EventName name, int priority) => (this.name, this.priority) = (name, priority);

    public sealed override void Run() => ((IClimb)EventsManager.Instance.Find(name)!).ShowNews(popupPlacement);
}
