namespace Zimoweave;

/// <summary>
/// Takes the place of something that only the server knows: Zimo tries with its feelers, but there is no network.
/// </summary>
public sealed class NoConnection : Node
{
    /// <param name="tone">The colour of the button that tries again. Another one if there is a main button, too.</param>
    public NoConnection(Action retry, Tone? tone = null)
    {
        Layout = Layout.Column(26);
        Padding = new(0, 10, 0, 10);
        Children =
        [
            new OfflineZimo(), new PopupText(Text.Misc("no_internet")) { Width = 640 },
            new RetryButton(retry) { Tone = tone ?? Tone.Warm },
        ];
    }
}

/// <summary>Tells on a card that there is no network. Used in front of a scene that fills the screen.</summary>
public sealed class NoConnectionCard : Card
{
    public NoConnectionCard(Action retry)
    {
        Width = 820;
        Padding = new(60, 50, 60, 56);
        Children = [new NoConnection(retry)];
    }
}
