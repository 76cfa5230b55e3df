namespace Zimoweave;

/// <summary>Shows on the map what has become of a climb.</summary>
public abstract class InteractionClimb : ZimoInteraction
{
    private readonly EventName name;
    protected InteractionClimb(EventName name) => (this.name, priority) = (name, 999_999);

    /// <summary>The player wants to see it, whether anything is new or not.</summary>
    internal bool IsAsked { get; init; }

    private LiveEvent Event => EventsManager.Instance.Find(name)!;

    public sealed override Patience Patience => IsAsked || Event.ComesBeforeLevel ? Patience.None : Patience.Rest;
    public sealed override void Run() => ((IClimb)Event).ShowOnMap(popupPlacement, IsAsked);
}
