namespace Zimoweave;

/// <summary>Marks the line of the board that gives honey now.</summary>
public sealed class HoneyView(RadizIvadureTileController rules, BoardView view) : EventView
{
    private RadizIvadurePairHolder? light;

    protected override void OnEnter()
    {
        Listen(rules.LightChanged, Show);
        Listen(rules.LitCellSolved, (cell, _) => light?.SolveTile(cell));
        Listen(rules.Board.PictogramRevealed, _ => this.FadeOut(.3f));
        Show();
    }

    private void Show()
    {
        if (light is { } old) old.Start(old.FadeAway());
        light = rules.Lit is { } strip ? Add(new RadizIvadurePairHolder(strip, view)) : null;
    }
}
