namespace Zimoweave;

/// <summary>Draws the boosters at work, at the same pace as the board solves their cells.</summary>
public sealed class BoosterAnimation : Node
{
    /// <summary>
    /// The middle of the cylinder in the picture of the paint roller, as a fraction of the picture's size.
    /// </summary>
    private static readonly Vector2 rollerPivot = new(.54f, .26f);
    private readonly BoardView view;

    public BoosterAnimation(BoardView view)
    {
        this.view = view;
        Size = Length.Fill;
        Touchable = false;
    }

    protected override void OnEnter() => Listen(TileManager.BoosterStarted, Play);

    public void Play(Consumable booster, List<Vector2Int> targets)
    {
        var (firstDelay, interval) = TileManager.BoosterTiming(booster);
        switch (booster)
        {
            case Consumable.BoosterShovel:
                Start(Dig(targets[0], firstDelay));
                break;
            case Consumable.BoosterRocket:
                for (int i = 0; i < targets.Count; i++) Start(Fly(targets[i], firstDelay, delay: i * interval));
                break;
            case Consumable.BoosterPaint:
                Start(Roll([.. targets], firstDelay, interval));
                break;
        }
    }

    /// <summary>
    /// The position of a cell in this node. Ask again in every frame, because the window may change during the
    /// animation.
    /// </summary>
    private Vector2 PositionOf(Vector2Int cell) => ToLocal(view.CellToScreen(cell));

    private Icon AddIcon(string iconName, float size, Vector2 position) =>
        Add(new Icon(iconName, size) { Anchor = Place.TopLeft, Pivot = Place.Center, Translation = position });

    /// <summary>Lets a shovel appear beside the cell and dig into it.</summary>
    private Steps Dig(Vector2Int cell, float seconds)
    {
        var shovel = AddIcon("shovel", 230, PositionOf(cell) + new Vector2(70, -90));
        shovel.Tween(seconds * .6f, t =>
        {
            shovel.Scale = t;
            shovel.Rotation = .7f * t;
        }, Ease.OutBack);
        yield return Wait.Seconds(seconds * .6f);
        yield return shovel.Tween(seconds * .4f, t =>
        {
            shovel.Rotation = .7f - 1.3f * t;
            shovel.Translation = PositionOf(cell) + new Vector2(70 - 50 * t, -90 + 50 * t);
        }, Ease.In);
        shovel.FadeAway(.25f);
    }

    /// <summary>Lets a rocket fly along a curve from the lower edge of the screen to its target.</summary>
    private Steps Fly(Vector2Int target, float seconds, float delay)
    {
        var rocket = AddIcon("rocket", 170, GetRocketStart());
        yield return Wait.Seconds(delay);
        yield return rocket.Tween(seconds, t =>
        {
            Vector2 from = GetRocketStart(), to = PositionOf(target);
            var controlPoint = Vector2.Lerp(from, to, .5f) + new Vector2((to.X - from.X) * .5f + 160, 0);
            var direction = 2 * (1 - t) * (controlPoint - from) + 2 * t * (to - controlPoint);
            rocket.Translation =
                Vector2.Lerp(Vector2.Lerp(from, controlPoint, t), Vector2.Lerp(controlPoint, to, t), t);
            // The angle is added because the picture of the rocket points to the upper right.
            rocket.Rotation = MathF.Atan2(direction.Y, direction.X) + MathF.PI / 4;
        }, Ease.In);
        rocket.Remove();
        view.Burst(target, 16, Palette.Sun, Palette.Coral, Palette.Paper);

        Vector2 GetRocketStart() => new(ActualSize.X * .5f, ActualSize.Y + 120);
    }

    /// <summary>Pulls the paint roller by its handle from one end of the cells to the other.</summary>
    private Steps Roll(Vector2Int[] cells, float firstDelay, float interval)
    {
        Vector2Int first = cells[0], last = cells[^1];
        bool isRow = cells.Length > 1 && first.x == last.x;
        Vector2Int step = isRow ? new(0, 1) : new(-1, 0);
        int length = 1 + (isRow ? last.y - first.y : first.x - last.x);
        var roller = AddIcon("paint-roller", 210, PositionAfter(-.5f));
        roller.Pivot = rollerPivot;
        roller.Origin = rollerPivot;
        roller.Rotation = isRow ? -MathF.PI / 2 : 0;
        yield return roller.GrowIn(firstDelay);
        yield return roller.Tween(interval * cells.Length,
            t => roller.Translation = PositionAfter(length * t - .5f), Ease.Linear);
        roller.FadeAway(.2f);

        Vector2 PositionAfter(float cellCount) =>
            Vector2.Lerp(PositionOf(first), PositionOf(first + step), cellCount);
    }
}
