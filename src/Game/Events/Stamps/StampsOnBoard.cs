namespace Zimoweave;

/// <summary>The stamp event in a level: puts nothing on the board, and only adds the counter above it.</summary>
public sealed class StampsOnBoard(CoffeeCouponsPlayerData card) : EventOnBoard
{
    public override EventCounter MakeCounter(BoardView view) =>
        new StampCounter(card.currentCouponBoosterType, card.currentCouponProgress);
}
