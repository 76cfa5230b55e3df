namespace Zimoweave;

/// <summary>
/// Where all popups lie. What is beneath the one in front rests: nobody looks, and the popup needs the time.
/// </summary>
public sealed class PopupLayer : Node
{
    private readonly PopupStack stack;

    public PopupLayer(PopupStack stack) =>
        (this.stack, Name, Order, Width, Height) = (stack, "popups", Layers.Popups, Length.Fill, Length.Fill);

    protected override void Update(float delta)
    {
        var front = stack.Front;
        foreach (var other in Parent!.Children) other.Rests = front != null && other.Order < Order;
        foreach (var popup in Children) popup.Rests = popup != front;
    }
}
