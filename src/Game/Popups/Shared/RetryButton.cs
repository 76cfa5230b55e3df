namespace Zimoweave;

/// <summary>
/// Tries again to reach the server: at a tap, and by itself as soon as there is a network again and the player is there.
/// </summary>
public sealed class RetryButton : BigButton
{
    private static bool CanRetry => Util.IsInternetEnabled && !App.Current.Input.BlockReasons.Any()
        && WebServiceController.Instance.IsPlayerThere;

    public RetryButton(Action retry) : base(Text.Misc("retry"), retry) => Name = "retry";

    protected override void OnShow()
    {
        // If there is a network, it is the server that doesn't answer, and only the player decides when to try again.
        if (!Util.IsInternetEnabled) Start(RetryWhenOnline());
    }

    /// <summary>
    /// Waits for the player, because a popup may pay a prize when it has reached the server. If the player has already
    /// tapped, that attempt blocks the input, and then replaces this button.
    /// </summary>
    private Steps RetryWhenOnline()
    {
        do
        {
            yield return Wait.Until(() => CanRetry);
            yield return Wait.RealSeconds(.2f);
        }
        while (!CanRetry);
        OnTap?.Invoke();
    }
}
