using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>How an event is played. Its button leads back.</summary>
public abstract class EventInfoPopup(EventName name, string title, float width = 940) : PopupBase
{
    /// <summary>A picture that shows it, and the words for it.</summary>
    protected abstract Node[] Explain();

    /// <summary>One rule: a small picture, and the words beside it.</summary>
    protected static Node Line(string icon, string text) => new()
    {
        Width = 800, Layout = Layout.Row(30),
        Children =
        [
            new Icon(icon, 110),
            new Label(Text.LiveOps(text)) { FontSize = 48, Lines = 0, Width = Length.Fill, Align = TextAlignment.Left },
        ],
    };

    protected override Node Build() => new PopupCard(title)
    {
        Width = width, Livery = EventsManager.Instance.Find(name)!.Livery,
        Children = [.. Explain(), new BigButton(Text.Misc("ok"), Close) { Name = "ok" }],
    };
}
