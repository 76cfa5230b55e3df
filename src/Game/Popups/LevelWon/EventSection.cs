namespace Zimoweave;

/// <summary>
/// Shows the events for which the level has changed something: at the bottom of the card, or beside it in a wide
/// window. A tap on one leads to it, on the map.
/// </summary>
public sealed class EventSection : Box
{
    private const int MaxEvents = 5;
    private const float ButtonSize = 124;
    private static readonly Layout rowLayout = Layout.Row(30), columnLayout = Layout.Column(40);

    private readonly LiveEvent[] events;
    private readonly Action<LiveEvent> openEvent;

    /// <param name="bonusIcons">The icons of what the level gave. The events that got something come first.</param>
    public EventSection(Action<LiveEvent> openEvent, params string[] bonusIcons)
    {
        var shownEvents = EventsManager.Instance.All.Where(liveEvent => liveEvent.ShowsInLevelResult);
        var sortedEvents = EventRail.SortByUrgency(shownEvents)
            .OrderByDescending(liveEvent => bonusIcons.Contains(liveEvent.Icon));
        events = [.. sortedEvents.Take(MaxEvents)];
        this.openEvent = openEvent;
        Active = events.Length > 0;
        Opacity = 0;  // until its turn comes
        Fill = Palette.Mist;
        Radius = 60;
        PlaceInCard();
        Children = [.. events.Select(_ => new Node { Size = ButtonSize })];
    }

    public void PlaceInCard()
    {
        IgnoresLayout = false;
        Anchor = Place.Center;
        Pivot = null;
        Offset = default;
        Padding = new(34, 20, 34, 36);
        Layout = rowLayout;
    }

    public void PlaceBesideCard()
    {
        IgnoresLayout = true;
        Anchor = Place.Left;
        Pivot = Place.Right;
        Offset = new(-24, 0);
        Padding = new(20, 24, 20, 40);
        Layout = columnLayout;
    }

    /// <summary>Lets something that the level gave to an event fly to that event's button.</summary>
    public void Receive(Node from, string icon)
    {
        int index = Array.FindIndex(events, liveEvent => liveEvent.Icon == icon);
        if (index < 0 || !from.IsVisible || Children[index].Find<EventButton>() is not { } button) return;
        WalletFlights.Instance.Fly(icon, from.Center, button, button.Icon.Flash);
    }

    public Steps Appear()
    {
        FadeIn(.2f);
        foreach (var (slot, liveEvent) in Children.ToArray().Zip(events))
        {
            var button = slot.Add(new EventButton(liveEvent, () => openEvent(liveEvent)));
            button.GrowIn(overshoot: 2);
            yield return Wait.Seconds(.2f);
        }
    }
}
