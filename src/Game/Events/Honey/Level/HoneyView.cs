/*
 * Keeps at most one current frame: a change of light fades the old one and frames the new strip,
 * if there is one. Solved cells are passed on to that frame.
 */
namespace Zimoweave;

/// <summary>Marks the line of the board that gives honey now.</summary>
public sealed class HoneyView(RadizIvadureTileController rules, BoardView view) : EventView
{
    private RadizIvadurePairHolder? litLine;

    protected override void OnEnter()
    {
        Listen(rules.LightChanged, Show);
        Listen(rules.LitCellSolved, (cell, _) => litLine?.SolveTile(cell));
        Listen(rules.Board.PictogramRevealed, _ => FadeOut(.3f));
        // A line may be lit already, before any event arrives.
        Show();
    }

    private void Show()
    {
        litLine?.FadeAway(.3f);
        litLine = rules.Lit is { } strip ? Add(new RadizIvadurePairHolder(strip, view)) : null;
    }
}
