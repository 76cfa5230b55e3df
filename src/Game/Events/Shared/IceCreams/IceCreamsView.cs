namespace Zimoweave;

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
        Listen(rules.Board.Settled, Show);  // a resumed level has its cells back now
        Listen(rules.Board.PictogramRevealed, _ => FadeTo(0, .3f));
        Listen(GameManager.OnBeforeEndGameFeatures, _ => FadeTo(0, .3f));  // also when the level is lost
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
            var iceCream = shown.Values.ElementAt(App.Current.Random.Next(shown.Count));
            iceCream.Shake(.8f, angle: .16f, swings: 3);
        }
    }

    private void Show()
    {
        bool isFirst = shown.Count == 0;
        Dictionary<Vector2Int, float> meltedByCell = [];
        if (rules.AreRevealed)
            foreach (var scoop in rules.IceCreams) meltedByCell.Add(scoop.Cell, scoop.Melted);
        foreach (var cell in shown.Keys.Except(meltedByCell.Keys).ToArray())
        {
            shown.Remove(cell, out var gone);
            if (view.IsSolved(cell)) gone!.Remove();  // it flies to its counter
            else gone!.FadeAway(.35f, growth: -.5f);
        }
        foreach (var (cell, melted) in meltedByCell)
        {
            if (shown.TryGetValue(cell, out var iceCream))
            {
                Melt(iceCream, melted, isCellSolved: view.IsSolved(cell));
                continue;
            }
            var added = rules.MakeIceCream(cell, IceCreamSize, melted);
            shown[cell] = added;
            Appear(added, cell, isFirst ? .7f : .3f);
        }
    }

    private void Appear(IceCream iceCream, Vector2Int cell, float maxDelay)
    {
        iceCream.Anchor = Place.TopLeft;
        iceCream.Pivot = Place.Center;
        iceCream.Offset = view.MiddleOf(cell);
        Add(iceCream).Scale = 0;
        int number = 0;  // tutorials find the ice creams by these names
        while (TutorialObjectIdentifier.Find($"IceCream0{number}") != null) number++;
        iceCream.Add(new TutorialObjectIdentifier($"IceCream0{number}"));
        float delay = App.Current.Random.NextSingle() * maxDelay;
        iceCream.GrowIn(.35f, overshoot: 2.2f, after: delay);
    }

    /// <summary>
    /// Shows how far an ice cream has melted. On a cell that was solved wrongly it becomes small, so that the mark on
    /// the cell is seen.
    /// </summary>
    private static void Melt(IceCream iceCream, float melted, bool isCellSolved)
    {
        if (isCellSolved)
        {
            iceCream.Opacity = .75f;
            iceCream.Scale = .5f;
        }
        if (melted == iceCream.Melted) return;
        iceCream.Melted = melted;
        if (!isCellSolved) iceCream.Pulse(.4f, growth: -.2f, swings: 2);
    }
}
