namespace Zimoweave;

/// <summary>Nothing lies on the board: it only shows how the card fills.</summary>
public sealed class StampsOnBoard(CoffeeCouponsPlayerData card) : EventOnBoard
{
    public override EventCounter MakeCounter(BoardView view) =>
        new StampCounter(card.currentCouponBoosterType, card.currentCouponProgress);
}
