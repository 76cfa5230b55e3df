namespace Zimoweave;

/// <summary>
/// On the lower edge of the card hang the events in which the level has moved something. A tap leads there, on the map.
/// </summary>
public sealed class EventSection : Box
{
    private const int Most = 5;
    private const float Side = 124;

    private readonly LiveEvent[] events =
        [.. EventRail.MostUrgentFirst(EventsManager.Instance.All).Where(one => one.IsSeenInLevel).Take(Most)];
    private readonly Action<LiveEvent> leadTo;

    public EventSection(Action<LiveEvent> leadTo)
    {
        (this.leadTo, Loose, Anchor, Pivot, Offset) = (leadTo, true, Place.Bottom, Place.Center, new(0, 56));
        (Fill, Radius, Padding, Layout, Active) = (Palette.Mist, 76, (22, 14), Layout.Row(48), false);
        Children = [.. events.Select(_ => new Node { Width = Side, Height = Side })];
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
