using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Zimo, who runs the kitchen. He stands on the counter between two burgers.</summary>
public sealed class KitchenCook : Node
{
    private const float Counter = Kitchen.LowCounterHeight, ZimoHeight = 460;

    public KitchenCook(Pose pose)
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        Children =
        [
            MakeBurger(.17f, 4), MakeBurger(.83f, 3),
            new Zimo(ZimoHeight, pose)
            {
                Anchor = Place.Bottom, Offset = V(0, -Counter + ZimoHeight * (1 - Zimo.Feet.Y)),
            },
        ];
    }

    private static Burger MakeBurger(float x, int layers)
    {
        var burger = new Burger(420) { Anchor = V(x, 1), Pivot = Place.Bottom, Offset = V(0, -Counter) };
        burger.SetScore(layers);
        return burger;
    }
}

/// <summary>The large word that appears for a moment when a round begins.</summary>
public sealed class StartBanner : Label
{
    public StartBanner() : base(Zimoweave.Text.LiveOps("rush_hour_go"))
    {
        FontSize = 190;
        Weight = 800;
        Color = Palette.Paper;
        OutlineColor = Palette.Coral;
        OutlineWidth = 22;
        Touchable = false;
        Offset = V(0, -120);
    }

    protected override void OnShow() => Start(ShowBriefly());

    private Steps ShowBriefly()
    {
        yield return Tween(.35f, t => Scale = t, Ease.Back(2.5f));
        yield return Wait.Seconds(.7f);
        yield return this.FadeOut();
        Remove();
    }
}
