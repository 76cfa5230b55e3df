namespace Zimoweave;

// Popups that have another layout in a wide window: what is stacked on a phone is placed side by side.
public abstract partial class PopupBase
{
    private Vector2? builtLayoutKey;
    protected override bool IsBuilt => builtLayoutKey != null;

    /// <summary>True if there is space for a card and a scene side by side.</summary>
    protected static bool IsWide => App.Current.IsWide();
    /// <summary>True in half a screen, where there is space for something narrow at the side.</summary>
    protected static bool IsHalfScreen => App.Current.ScreenSize.IsHalfScreen();

    /// <summary>
    /// True if the content depends on <see cref="LayoutKey" /> and can be built again when the window changes. False
    /// while something is going on that would be lost.
    /// </summary>
    protected virtual bool CanBeRebuilt => false;

    /// <summary>
    /// What the content depends on in the window, as any two numbers: the popup is built again when one of them
    /// changes. By default only whether the window is wide.
    /// </summary>
    protected virtual Vector2 LayoutKey => IsWide ? Vector2.One : default;

    protected override void Update(float delta)
    {
        if (builtLayoutKey != LayoutKey && CanBeRebuilt) Rebuild();
    }

    protected virtual void Rebuild()
    {
        closeButton = null;
        ReplaceChildren(BuildContent());
        FindCloseButton();
    }

    private Node BuildContent()
    {
        var content = Build();
        builtLayoutKey = LayoutKey;
        return content;
    }
}
