/*
 * Adds three buttons that change DebugCycleMultiplier on the LegacyShopController and log the
 * choice.
 */
namespace Zimoweave;

public sealed class LegacyShopDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        AddButton(61, "Minutes", TimeSpan.FromMinutes(1), "MINUTES");
        AddButton(62, "Hours", TimeSpan.FromHours(1), "HOURS");
        AddButton(63, "Days (Default)", TimeSpan.FromDays(1), "DAYS (default)");

        void AddButton(int number, string unit, TimeSpan day, string logText) =>
            pages.LiveOps.Button(number, "Legacy Shop Cycle: " + unit, () =>
            {
                // The multiplier is a number of days: an hour gives 1/24, about 0.0417, and a day
                // gives 1.
                EventsManager.Get<LegacyShopController>().DebugCycleMultiplier = day.TotalDays;
                Log.Info("[LegacyShop] Cycle timescale set to " + logText);
            });
    }
}
