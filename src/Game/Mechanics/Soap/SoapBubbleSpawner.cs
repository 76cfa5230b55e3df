namespace Zimoweave;

/// <summary>Soap bubbles that rise where soap was washed off, and from new cells of the non-stop board.</summary>
public sealed class SoapBubbleSpawner(BoardView view) : Node
{
    /// <summary>The longest pause before a bubble rises, in seconds.</summary>
    private const float randomDelayMax = .5f;

    /// <summary>
    /// Raised when the soap of a cell is washed off, with the position of its middle, measured in cells.
    /// </summary>
    public static Signal<Vector2> PopSoapBubbles => Events<SoapBubbleSpawner>.Get<Signal<Vector2>>();

    protected override void OnEnter() => Listen(PopSoapBubbles, PopSoapbubble);

    private void PopSoapbubble(Vector2 position)
    {
        for (int i = 0; i < 4; i++) Spawn(TileManager.WorldToGridPosition(position));
    }

    /// <summary>Lets a single bubble rise from this cell.</summary>
    internal void Spawn(Vector2Int cell) => Start(Rise(view.TopLeftOf(cell)));

    private Steps Rise(Vector2 from)
    {
        var random = App.Current.Random;
        float offsetX = random.NextSingle() * BoardView.CellSize, size = 26 + random.NextSingle() * 30;
        yield return Wait.Seconds(random.NextSingle() * randomDelayMax);
        var bubble = Add(new Icon("bubbles", size)
        {
            Anchor = Place.TopLeft, Offset = from + new Vector2(offsetX - size / 2, 0), Touchable = false,
        });
        yield return bubble.Tween(1.3f, t =>
        {
            bubble.Translation = new Vector2(14 * MathF.Sin(t * 8), -240 * t);
            bubble.Opacity = 1 - t * t;
        }, Ease.Linear);
        bubble.Remove();
    }
}
