namespace Zimoweave;

/// <summary>A tile that shows one reward: its icon and its amount.</summary>
public class RewardTile : Box
{
    public readonly Icon Icon;
    public readonly Label Amount;

    public RewardTile(string icon, string amount)
    {
        Width = 214;
        Height = 236;
        Radius = 44;
        Fill = Palette.Mist;
        Layout = Layout.Column(2);
        Padding = new(12, 16, 12, 8);
        Icon = new Icon(icon, 124);
        Amount = new Label(amount) { FontSize = 56, Weight = 800 };
        Children = [Icon, Amount];
    }
}
