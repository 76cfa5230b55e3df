namespace Zimoweave;

// In a wide window some popups lay side by side what lies one below the other on a phone.
public abstract partial class PopupBase
{
    private Vector2? builtFor;
    protected override bool IsBuilt => builtFor != null;

    /// <summary>There is room for a card and a scene beside each other.</summary>
    protected static bool IsWide => App.Current.IsWide();
    /// <summary>Half a screen: there is room for something narrow.</summary>
    protected static bool IsHalf => App.Current.Extent.IsHalf();

    /// <summary>
    /// Its tree depends on <see cref="Shape"/>, and nothing is going on in it that would be lost: it may be built anew
    /// for a window that has changed.
    /// </summary>
    protected virtual bool CanBeRebuilt => false;

    /// <summary>What its tree depends on: only whether the window is wide, or all of its size.</summary>
    protected virtual Vector2 Shape => IsWide ? Vector2.One : default;

    protected override void Update(float delta)
    {
        if (builtFor != Shape && CanBeRebuilt) Rebuild();
    }

    protected virtual void Rebuild()
    {
        closeButton = null;
        Refill(PutUp());
        FindCloseButton();
    }

    private Node PutUp()
    {
        var tree = Build();
        builtFor = Shape;
        return tree;
    }

    private void FindCloseButton()
    {
        closeButton ??= Find<Button>("close");
        if (closeButton == null) return;
        var close = closeButton.OnTap ?? Close;
        closeButton.OnTap = () =>
        {
            if (!popuper.IsTransitioning) close();                  // what still comes in hasn't been looked at
        };
    }
}
