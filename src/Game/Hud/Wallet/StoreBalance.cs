namespace Zimoweave;

/// <summary>
/// Shows the real money that the player has in the store's account, to the left of the coins. Not every store tells it.
/// </summary>
public sealed class StoreBalance : Box
{
    private readonly Label balance = new() { FontSize = 54, Weight = 800 };

    public StoreBalance()
    {
        this.MakePill(96);
        IgnoresLayout = true;
        Anchor = Place.Left;
        Pivot = Place.Right;
        Offset = new(-18, 0);
        Padding = new(14, 0, 34, 0);
        Opacity = 0;
        Layout = Layout.Row(14);
        Children = [new Icon("purse", 74), balance];
    }

    /// <summary>
    /// Shows the amount, or hides the purse if the store doesn't tell it. The purse fades in after a short delay,
    /// because the energy indicator has just left this place.
    /// </summary>
    public void Show(string? amount)
    {
        Touchable = amount != null;
        if (amount != null)
        {
            balance.Text = amount;
            FadeTo(1, after: .1f);
        }
        else if (IsInTree) FadeOut(.15f);
    }
}
