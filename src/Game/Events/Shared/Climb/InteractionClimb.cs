namespace Zimoweave;

/// <summary>The step in the queue of the map that opens the popup of a climb.</summary>
public abstract class InteractionClimb : ZimoInteraction
{
    private readonly EventName name;
    protected InteractionClimb(EventName name)
    {
        this.name = name;
        priority = 999_999;
    }

    public sealed override void Run() => ((IClimb)EventsManager.Instance.Find(name)!).ShowOnMap(popupPlacement);
}
