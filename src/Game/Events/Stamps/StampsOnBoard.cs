namespace Zimoweave;

/// <summary>The stamp event in a level: puts nothing on the board, and only adds the counter above it.</summary>
public sealed class StampsOnBoard(CoffeeCouponsPlayerData card, TileManager board) : EventOnBoard
{
    public override EventCounter MakeCounter(BoardView view)
    {
        int stamps = card.currentCouponProgress;
        // In an earlier layer or level, the counter has celebrated a full card and begun again from 0. The card itself is
        // replaced only on the map.
        if (board.HasBegun || stamps > StampCard.MaxStamps) stamps %= StampCard.MaxStamps;
        return new StampCounter(card.currentCouponBoosterType, stamps);
    }
}
