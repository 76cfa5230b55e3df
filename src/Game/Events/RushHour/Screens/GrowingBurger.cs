namespace Zimoweave;

/// <summary>A burger that grows layer by layer on the counter, to illustrate the event.</summary>
public sealed class GrowingBurger : Node
{
    private const float High = 500, Zoom = 1.5f;

    public GrowingBurger(int layers)
    {
        Size = Length.Fill;
        var burger = new Burger(High) { Anchor = Place.TopLeft, IsLeading = true, PlaysSound = true };
        burger.SetScore(layers, 0);
        Add(new Camera
        {
            Width = BurgerIngredientSprite.FullWidth * Zoom, Height = High * Zoom, Children = [burger],
            FitArea = new Rect(0, 0, BurgerIngredientSprite.FullWidth, High),
            Anchor = Place.Bottom, Offset = new(0, -Kitchen.LowCounterHeight),
        });
    }
}
