namespace Zimoweave;

/// <summary>A small tile with an icon and an amount.</summary>
public class SmallTile : Box
{
    protected readonly Label amount;

    public SmallTile(string icon, string amount)
    {
        Width = 170;
        Height = 180;
        Radius = 36;
        Fill = Palette.Mist;
        Layout = Layout.Column(0);
        this.amount = new Label(amount) { FontSize = 46, Weight = 800 };
        Children = [new Icon(icon, 96), this.amount];
    }
}
