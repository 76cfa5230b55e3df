/*
 * Follows two board signals: BoosterActivated brings the selected booster, or None on deselection,
 * and BoosterStarted ends the focus as soon as a booster goes to work. Both lead to Show, which
 * fades overlay and description together.
 */
namespace Zimoweave;

/// <summary>Darkens everything except the board while a booster is selected, and tells what the booster does.</summary>
public sealed class BoosterFocus : Node
{
    private readonly Node board;
    public readonly BoosterDescription description = new();
    /// <summary>
    /// Looks up the board only when the callback runs, and does nothing if there is none.
    /// </summary>
    private readonly InGameUiBlocker overlay = new(() => Game.tileManager?.DeselectBooster());

    public BoosterFocus(Node board)
    {
        this.board = board;
        Size = Length.Fill;
        Children = [overlay, description];
    }

    protected override bool Covers(Vector2 p) => false;

    protected override void OnEnter()
    {
        Listen(TileManager.BoosterActivated, Show);
        Listen(TileManager.BoosterStarted, (_, _) => Show(Consumable.None));
    }

    private void Show(Consumable booster)
    {
        if (booster == Consumable.None)
        {
            overlay.FadeOut();
            description.Hide();
            return;
        }
        overlay.FadeIn(board);
        description.Show(booster);
    }
}
