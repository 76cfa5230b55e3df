/*
 * Lays out three stars in a row and, on show, shrinks them to nothing, then grows them in turn.
 */
namespace Zimoweave;

/// <summary>Three stars that spring up one after another; those that were not earned stay pale.</summary>
public class Stars : Node
{
    public Stars(int earned = 3)
    {
        Layout = Layout.Row(-10);
        Touchable = false;
        Children =
        [
            new GoldStar(108) { Rotation = -.18f, Offset = new(0, 12) },
            new GoldStar(146) { Offset = new(0, -6) },
            new GoldStar(108) { Rotation = .18f, Offset = new(0, 12) },
        ];
        // With 2 earned, only the last star pales; from 3 on, none does.
        for (int i = earned; i < 3; i++) Children[i].Opacity = .3f;
    }

    protected override void OnShow() => Start(SpringUp());

    private Steps SpringUp()
    {
        // Without this, the stars would stand at full size during the wait.
        foreach (var star in Children) star.Scale = 0;
        yield return PopupBase.ArrivalAround(this);
        foreach (var (i, star) in Children.Index())
            star.GrowIn(.4f, overshoot: 2.2f, after: .12f * i);
    }
}
