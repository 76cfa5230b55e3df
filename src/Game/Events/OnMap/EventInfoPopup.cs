namespace Zimoweave;

/// <summary>How an event is played. Its button leads back.</summary>
public abstract class EventInfoPopup(string title, float width = 940, Tone? tone = null) : PopupBase
{
    /// <summary>A picture that shows it, and the words for it.</summary>
    protected abstract Node[] Explain();

    protected override Node Build() => new PopupCard(title)
    {
        Width = width, Ribbon = { Tone = tone ?? Tone.Blue },
        Children = [.. Explain(), new BigButton(Text.Misc("ok"), Close) { Name = "ok" }],
    };
}
