namespace Zimoweave;

/// <summary>
/// On the lower edge of the card hang the events in which the level has moved something. A tap leads there, on the map.
/// </summary>
public sealed class EventSection : Box
{
    private const int Most = 5;
    private const float Side = 124;

    private readonly LiveEvent[] events;
    private readonly Action<LiveEvent> leadTo;

    /// <param name="given">The pictures of what the level gave: whose they are comes first.</param>
    public EventSection(Action<LiveEvent> leadTo, params string[] given)
    {
        events = [.. EventRail.MostUrgentFirst(EventsManager.Instance.All.Where(one => one.IsSeenInLevel))
            .OrderByDescending(one => given.Contains(one.Icon)).Take(Most)];
        (this.leadTo, Loose, Anchor, Pivot, Offset) = (leadTo, true, Place.Bottom, Place.Center, new(0, 56));
        (Fill, Radius, Padding, Layout, Active) = (Palette.Mist, 76, (22, 14), Layout.Row(48), false);
        Children = [.. events.Select(_ => new Node { Width = Side, Height = Side })];
    }

    /// <summary>Something that the level gave to an event flies there.</summary>
    public void Receive(Node from, string icon)
    {
        int at = Array.FindIndex(events, one => one.Icon == icon);
        if (at < 0 || !from.Shown || Children[at].Find<EventButton>() is not { } button) return;
        Flights.Instance.Fly(icon, from.Center, button, button.Icon.Flash);
    }

    public Steps Appear()
    {
        if (events.Length == 0) yield break;
        Active = true;
        foreach (var (place, one) in Children.ToArray().Zip(events))
        {
            if (place.Children.Count > 0) continue;
            var button = place.Add(new EventButton(one, () => leadTo(one)));
            button.Tween(.3f, t => button.Scale = t, Ease.Back(2));
            yield return Wait.Seconds(.2f);
        }
    }
}
