/*
 * Arranges Zimo and two finished burgers, four and three layers high, by anchoring them to the
 * bottom edge and raising them by the counter's height.
 */
namespace Zimoweave;

/// <summary>Zimo, who runs the kitchen. He stands on the counter between two burgers.</summary>
public sealed class KitchenCook : Node
{
    private const float CounterHeight = Kitchen.LowCounterHeight, ZimoHeight = 460;

    public KitchenCook(ZimoPose pose)
    {
        Size = Length.Fill;
        Touchable = false;
        // Zimo's picture continues below his feet, so it is lowered by that share of its height.
        Children =
        [
            MakeBurger(.17f, 4), MakeBurger(.83f, 3),
            new Zimo(ZimoHeight, pose)
            {
                Anchor = Place.Bottom, Offset = V(0, -CounterHeight + ZimoHeight * (1 - Zimo.Feet.Y)),
            },
        ];
    }

    private static Burger MakeBurger(float x, int layers)
    {
        var burger = new Burger(420) { Anchor = V(x, 1), Pivot = Place.Bottom, Offset = V(0, -CounterHeight) };
        burger.SetScore(layers);
        return burger;
    }
}
