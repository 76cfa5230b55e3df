namespace Zimoweave;

/// <summary>
/// The parent of all popups. Everything behind the popup in front stands still, because nobody looks at it and the
/// popup needs the processor.
/// </summary>
public sealed class PopupLayer : Node
{
    private readonly PopupStack stack;

    public PopupLayer(PopupStack stack)
    {
        this.stack = stack;
        Name = "popups";
        Order = ScreenLayers.Popups;
        Size = Length.Fill;
    }

    protected override void Update(float delta)
    {
        var front = stack.Front;
        foreach (var other in Parent!.Children) other.PausesAmbient = front != null && other.Order < Order;
        foreach (var popup in Children) popup.PausesAmbient = popup != front;
    }
}
