namespace Zimoweave;

// In a wide window some popups lay side by side what lies one below the other on a phone.
public abstract partial class PopupBase
{
    private bool isBuiltWide;

    /// <summary>There is room for a card and a scene beside each other.</summary>
    internal static bool IsWide => App.Current.Extent.IsWide();

    /// <summary>
    /// Its tree depends on <see cref="IsWide"/>, and nothing is going on in it that would be lost: it may be built anew
    /// for a window that has changed.
    /// </summary>
    protected virtual bool CanBeRebuilt => false;

    protected override void Update(float delta)
    {
        if (isBuiltWide != IsWide && CanBeRebuilt) Rebuild();
    }

    protected virtual void Rebuild()
    {
        closeButton = null;
        Refill(PutUp());
        FindCloseButton();
    }

    private Node PutUp()
    {
        isBuiltWide = IsWide;
        return Build();
    }

    private void FindCloseButton()
    {
        closeButton ??= Find<Button>("close");
        if (closeButton is { OnTap: null }) closeButton.OnTap = Close;
    }
}
