namespace Zimoweave;

/// <summary>How an event is played. Its button leads back.</summary>
public abstract class EventInfoPopup(EventName name, string title, float width = 940) : PopupBase
{
    /// <summary>A picture that shows it, and the words for it.</summary>
    protected abstract Node[] Explain();

    protected override Node Build() => new PopupCard(title)
    {
        Width = width, Livery = EventsManager.Instance.Find(name)!.Livery,
        Children = [.. Explain(), new BigButton(Text.Misc("ok"), Close) { Name = "ok" }],
    };
}
