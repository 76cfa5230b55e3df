/*
 * Adds three buttons that write a cycle length, counted in days, to the LegacyShopController.
 */
namespace Zimoweave;

public sealed class LegacyShopTesters : TestersRows
{
    public override void Fill(TestersPages pages)
    {
        // A day has 1440 minutes; the ".0" keeps integer division from giving zero.
        Days(61, "Minutes", 1 / 1440.0);
        Days(62, "Hours", 1 / 24.0);
        Days(63, "Days (Default)", 1);

        void Days(int place, string unit, double length) => pages.LiveOps.Button(place, "Legacy Shop Cycle: " + unit,
            () => EventsManager.Get<LegacyShopController>().DebugCycleMultiplier = length);
    }
}
