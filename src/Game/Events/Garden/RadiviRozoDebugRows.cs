/*
 * Adds rows to the live-ops debug page that change the fest's record without a level being played.
 * Text that doesn't parse is ignored. The rows for score, streak and reset save the record, while
 * the bot row changes only the leaderboard and reloads the popup if it is found.
 */
namespace Zimoweave;

public sealed class RadiviRozoDebugRows : DebugRows
{
    private static RadiviRozoEventController Fest => EventsManager.Get<RadiviRozoEventController>();
    private static RadiviRozoPlayerData Data => Fest.PlayerData;

    public override void Fill(DebugPages pages)
    {
        var page = pages.LiveOps;
        page.Text(5, "RadiviRozo Add Score", typed =>
        {
            if (!int.TryParse(typed, out int flowers) || flowers < 1) return;
            using var savingDelay = SaveSystem.DelaySaving(Fest, "a tester's flowers");
            Data.Score += flowers;
            // Pays every milestone now reached, even while MayPay is false, before the record is
            // saved.
            Fest.ClaimReachedMilestones();
            Data.Save();
            Log.Info($"[RadiviRozo] Added {flowers} pts, total: {Data.Score}");
        });
        page.Text(6, "RadiviRozo Set Win Streak (1 = first multiplier)", typed =>
        {
            if (!int.TryParse(typed, out int wins) || wins < 0) return;
            // Wins count from 1 but tiers from 0: 3 wins give tier 2, x3 by default, while 0 and 1
            // both give tier 0.
            Data.WinStreak = wins;
            Data.Save();
            Log.Info($"[RadiviRozo] Win streak set to {wins} (x{Fest.EventData?.GetStreakMultiplier(wins) ?? 0}, tier "
                + $"{Fest.Tier}), last seen tier {Data.LastSeenMultiplierTier}");
        });
        page.Text(7, "RadiviRozo Bot Score (name,score e.g. Bot1,50)", typed =>
        {
            if (typed.Split(',') is not [var name, var number] || !int.TryParse(number, out int score)) return;
            // The ID comes from the name, so entering a name again addresses the same entry.
            Fest.Leaderboard.AddOrUpdateEntry(new() { ID = "debug_" + name, name = name, score = score, avatar = 1 });
            App.Current.Root.Find<RadiviRozoPopup>()?.BeginLoading();
            Log.Info($"[RadiviRozo] Bot '{name}' score set to {score}");
        });
        page.Button(8, "RadiviRozo Reset", () =>
        {
            var data = Data;
            data.Score = 0;
            data.WinStreak = 0;
            data.LastLevelBankedPoints = 0;
            data.ClaimedMilestones = 0;
            data.SeenMilestones = 0;
            data.LastSeenMilestoneScore = 0;
            data.HasCollectedPlacementReward = false;
            data.justActivated = true;
            data.Save();
        });
    }
}
