using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>Explains how an event is played. Its button leads back to where the player was.</summary>
public abstract class EventInfoPopup(EventName name, float width = 940) : PopupBase
{
    /// <summary>Returns a picture that shows the rules, and the text for it.</summary>
    protected abstract Node[] MakeExplanation();

    /// <summary>Returns one rule: a small icon with the text beside it.</summary>
    protected static Node MakeRule(string icon, string text) => new()
    {
        Width = 800, Layout = Layout.Row(30),
        Children =
        [
            new Icon(icon, 110),
            new Label(Text.LiveOps(text))
                { FontSize = 48, MaxLines = 0, Width = Length.Fill, Align = TextAlignment.Left },
        ],
    };

    protected override Node Build()
    {
        var liveEvent = EventsManager.Instance.Find(name)!;
        return new PopupCard(liveEvent.Title)
        {
            Width = width, CardColours = liveEvent.CardColours,
            Children = [.. MakeExplanation(), new BigButton(Text.Misc("ok"), Close) { Name = "ok" }],
        };
    }
}
