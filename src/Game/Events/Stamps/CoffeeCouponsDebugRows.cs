/*
 * Adds one row that raises the saved stamp count by the entered number, without the booster and
 * time checks made during play, and one that logs a sample config.
 */
namespace Zimoweave;

public sealed class CoffeeCouponsDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Number(30, "Add Coffee Coupons Points", stamps =>
        {
            var card = EventsManager.Get<CoffeeCouponsController>().PlayerData;
            card.currentCouponProgress += stamps;
            card.Save();
        });
        pages.Dev.Button(2, "Log coffee coupons", () => TestRuns.LogConfig(TestRuns.Sample<CoffeeCoupons>(60,
            Util.DateNow.AddDays(-1), Util.DateNow.AddDays(1)), "CoffeeCoupons: "), stays: true);
    }
}
