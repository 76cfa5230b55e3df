namespace Zimoweave;

/// <summary>An ice cream that lies on a cell. Melted: 0 is fresh, 1 is nearly gone.</summary>
public readonly record struct Scoop(Vector2Int Cell, float Melted);

/// <summary>
/// Draws the ice creams on the board. They pop up, get lower as they melt, and fade away if nobody takes them.
/// </summary>
public sealed class IceCreamsView(IceCreamsOnBoard rules, BoardView view) : EventView
{
    private const float IceCreamSize = BoardView.CellSize * .92f, WiggleInterval = 10;
    private readonly Dictionary<Vector2Int, IceCream> shown = [];

    protected override void OnEnter()
    {
        Listen(rules.Changed, Show);
        Listen(rules.Board.Settled, Show);              // a resumed level has its cells back now
        Listen(rules.Board.PictogramRevealed, _ => this.FadeTo(0, .3f));
        Listen(GameManager.OnBeforeEndGameFeatures, _ => this.FadeTo(0, .3f));      // also when the level is lost
        Show();
    }

    protected override bool HasAmbientAnimation => true;
    protected override void OnShow() => Start(WiggleNowAndThen());

    /// <summary>Lets one of the ice creams wiggle every now and then, so that the player notices it.</summary>
    private Steps WiggleNowAndThen()
    {
        while (true)
        {
            yield return Wait.LoopPause(WiggleInterval / Math.Max(1, shown.Count));
            if (shown.Count == 0) continue;
            var one = shown.Values.ElementAt(App.Current.Random.Next(shown.Count));
            one.Tween(.8f, t => one.Rotation = .16f * t, Ease.Punch(3));
        }
    }

    private void Show()
    {
        bool isFirst = shown.Count == 0;
        var now = rules.AreRevealed ? rules.Scoops.ToDictionary(scoop => scoop.Cell, scoop => scoop.Melted) : [];
        foreach (var cell in shown.Keys.Except(now.Keys).ToArray())
        {
            shown.Remove(cell, out var gone);
            if (view.IsSolved(cell)) gone!.Remove();                    // it flies to its counter
            else gone!.Start(Sink(gone));
        }
        foreach (var (cell, melted) in now)
            if (shown.TryGetValue(cell, out var one)) Melt(one, melted, isBeside: view.IsSolved(cell));
            else Appear(shown[cell] = rules.MakeIceCream(cell, IceCreamSize, melted), cell, isFirst ? .7f : .3f);
    }

    private void Appear(IceCream one, Vector2Int cell, float within)
    {
        (one.Anchor, one.Pivot, one.Offset) = (Place.TopLeft, Place.Center, view.MiddleOf(cell));
        Add(one).Scale = 0;
        int number = 0;                                                 // tutorials find the ice creams by these names
        while (TutorialObjectIdentifier.Find($"IceCream0{number}") != null) number++;
        one.Add(new TutorialObjectIdentifier($"IceCream0{number}"));
        float delay = App.Current.Random.NextSingle() * within;
        one.Tween(.35f, t => one.Scale = t, Ease.Back(2.2f), delay);
    }

    /// <summary>
    /// Shows how far an ice cream has melted. On a cell that was solved wrongly it becomes small, so that the mark on
    /// the cell is seen.
    /// </summary>
    private static void Melt(IceCream one, float melted, bool isBeside)
    {
        if (isBeside)
        {
            one.Opacity = .75f;
            one.Scale = .5f;
        }
        if (melted == one.Melted) return;
        one.Melted = melted;
        if (!isBeside) one.Tween(.4f, t => one.Scale = 1 - .2f * t, Ease.Punch(2));
    }

    private static Steps Sink(IceCream one)
    {
        yield return one.Tween(.35f, t => (one.Scale, one.Opacity) = (1 - .5f * t, 1 - t));
        one.Remove();
    }
}
