namespace Zimoweave;

public sealed class LegacyShopDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        Row(61, "Minutes", TimeSpan.FromMinutes(1), "MINUTES");
        Row(62, "Hours", TimeSpan.FromHours(1), "HOURS");
        Row(63, "Days (Default)", TimeSpan.FromDays(1), "DAYS (default)");

        void Row(int place, string unit, TimeSpan day, string told) =>
            pages.LiveOps.Button(place, "Legacy Shop Cycle: " + unit, () =>
            {
                EventsManager.Get<LegacyShopController>().DebugCycleMultiplier = day.TotalDays;
                Log.Info("[LegacyShop] Cycle timescale set to " + told);
            });
    }
}
