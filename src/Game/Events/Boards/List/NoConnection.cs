namespace Zimoweave;

/// <summary>
/// Takes the place of something that only the server knows: Zimo tries with its feelers, but there is no network.
/// </summary>
public sealed class NoConnection : Node
{
    /// <param name="retry">Tries again. Null if there already is a button for it below.</param>
    public NoConnection(Action? retry = null)
    {
        Layout = Layout.Column(26);
        Padding = new(0, 10, 0, 10);
        Children =
        [
            new OfflineZimo(), new PopupText(Text.Misc("no_internet")) { Width = 640 },
            .. When(retry != null, () => new BigButton(Text.Misc("retry"), retry!) { Name = "retry" }),
        ];
    }
}

/// <summary>The same message on a card, in front of a scene that fills the screen.</summary>
public sealed class NoConnectionCard : Card
{
    public NoConnectionCard(Action retry)
    {
        Width = 820;
        Padding = new(60, 50, 60, 56);
        Children = [new NoConnection(retry)];
    }
}
