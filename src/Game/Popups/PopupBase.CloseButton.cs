namespace Zimoweave;

// The close button, and taps beside the card, which press it.
public abstract partial class PopupBase
{
    /// <summary>
    /// The button that a tap beside the card presses: the one named "close", unless the popup sets another.
    /// </summary>
    public Button? closeButton { get; protected set; }

    private void FindCloseButton()
    {
        closeButton ??= Find<Button>("close");
        if (closeButton == null) return;
        var onTap = closeButton.OnTap ?? Close;
        closeButton.OnTap = () =>
        {
            if (!popuper.IsTransitioning) onTap();  // while the popup still moves in, the player hasn't looked at it
        };
    }

    /// <summary>
    /// Lets touches beside the card through to the veil, unless the veil isn't right behind this popup.
    /// </summary>
    protected override bool Covers(Vector2 p) => popuper.LeavesFaderInPlace;

    protected override bool NeedsSeparateClick => true;
    protected override bool OnTouch(Touch touch)
    {
        PopupManager.Instance.HandleOutsideTouch(touch.Phase);
        return true;
    }

    /// <summary>True if a tap beside the card closes the popup although it has no close button.</summary>
    internal bool ClosesOnOutsideTap => IsFromBar && canBeClosed;

    /// <summary>Handles a tap beside the card when no close button is visible.</summary>
    internal void HandleOutsideTap()
    {
        if (ClosesOnOutsideTap) Close();
        else HintMainButton();
    }

    /// <summary>Lets the main button hop, because the player has tried to close a popup that needs an answer.</summary>
    internal void HintMainButton()
    {
        if (exit != Exit.None) return;
        foreach (var button in All<BigButton>())
            if (button is { IsVisible: true, IsEnabled: true, Scale: 1 } && button.Tone == Tone.Warm)
                button.Pulse(.45f, growth: .09f, swings: 2);
    }
}
