namespace Zimoweave;

/// <summary>Shows on the map what has become of a climb.</summary>
public abstract class InteractionClimb : ZimoInteraction
{
    private readonly EventName name;
    protected InteractionClimb(EventName name) => (this.name, priority) = (name, 999_999);

    private LiveEvent Event => EventsManager.Instance.Find(name)!;

    public sealed override Patience Patience => Event.ComesBeforeLevel ? Patience.None : Patience.Rest;
    public sealed override void Run() => ((IClimb)Event).ShowNews(popupPlacement);
}
