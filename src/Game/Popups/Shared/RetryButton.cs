namespace Zimoweave;

/// <summary>Tries again to reach the server: at a tap, and by itself as soon as there is a network again.</summary>
public sealed class RetryButton : BigButton
{
    public RetryButton(Action retry) : base(Text.Misc("retry"), retry) => Name = "retry";

    protected override void OnShow()
    {
        // If there is a network, it is the server that doesn't answer, and only the player decides when to try again.
        if (!Util.IsInternetEnabled) Start(RetryWhenOnline());
    }

    private Steps RetryWhenOnline()
    {
        do
        {
            // The player may have tapped already. That attempt blocks the input, and then replaces this button.
            yield return Wait.Until(() => Util.IsInternetEnabled && !App.Current.Input.BlockReasons.Any());
            yield return Wait.RealSeconds(.2f);
        }
        while (!Util.IsInternetEnabled);
        OnTap?.Invoke();
    }
}
