namespace Zimoweave;

/// <summary>A big button with a price in coins. The coin lies on white, because it is hard to see on orange.</summary>
public class PriceButton : BigButton
{
    public PriceButton(string text, int price, Action? onTap = null) : base(text, onTap)
    {
        Width = 700;
        Padding = new(44, 0, 26, 16);
        HasPrice = true;
        buttonText.Width = Length.Fill;  // a long text shrinks, so that the price has room
        Add(new Box
        {
            Height = 104, Radius = 52, Fill = Palette.Glass, Padding = new(14, 0, 30, 0), Layout = Layout.Row(8),
            Children = [new Icon("coin", 80), new Label(Numbers.Format(price)) { FontSize = 56, Weight = 800 }],
        });
    }
}
