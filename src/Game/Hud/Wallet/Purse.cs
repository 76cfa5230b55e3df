namespace Zimoweave;

/// <summary>What the player can spend in the shop, to the left of the coins. Not every store knows it.</summary>
public sealed class Purse : Box
{
    private readonly Label money = new() { FontSize = 54, Weight = 800 };

    public Purse()
    {
        this.MakePill(96);
        (Loose, Anchor, Pivot, Offset) = (true, Place.Left, Place.Right, new(-18, 0));
        (Padding, Layout) = (new(14, 0, 34, 0), Layout.Row(14));
        Children = [new Icon("purse", 74), money];
    }

    /// <summary>Where it comes energy stood a moment ago.</summary>
    public void Show(string? funds)
    {
        bool isNew = !Active && funds != null;
        (Active, money.Text) = (funds != null, funds ?? "");
        if (isNew) this.FadeIn(after: .1f);
    }
}
