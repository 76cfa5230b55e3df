/*
 * Adds a row that raises the stamp count and saves it, whichever booster the card asks for.
 */
namespace Zimoweave;

public sealed class CoffeeCouponsTesters : TestersRows
{
    public override void Fill(TestersPages pages) => pages.LiveOps.Number(30, "Add Coffee Coupons Points", stamps =>
    {
        var card = EventsManager.Get<CoffeeCouponsController>().PlayerData;
        card.currentCouponProgress += stamps;
        card.Save();
    });
}
