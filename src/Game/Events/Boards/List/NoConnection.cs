namespace Zimoweave;

/// <summary>In the place of what can't be asked for: Zimo tries with its feelers, but no.</summary>
public sealed class NoConnection : Node
{
    /// <param name="retry">Left out where a button below it says so already.</param>
    public NoConnection(Action? retry = null)
    {
        (Layout, Padding) = (Layout.Column(26), new(0, 10, 0, 10));
        Children =
        [
            new OfflineZimo(), new Words(Text.Misc("no_internet")) { Width = 640 },
            .. When(retry != null, () => new BigButton(Text.Misc("retry"), retry!) { Name = "retry" }),
        ];
    }
}

/// <summary>The same on a card of its own, before a scene that fills the screen.</summary>
public sealed class NoConnectionCard : Card
{
    public NoConnectionCard(Action retry) =>
        (Width, Padding, Children) = (820, new(60, 50, 60, 56), [new NoConnection(retry)]);
}
