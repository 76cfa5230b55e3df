/*
 * Adds three text rows to the live-ops debug page, for changing a running round by hand. The typed
 * text is checked first, and unusable input is ignored. Points go straight into the saved round
 * data, past the rules for passed levels.
 */
using System.Globalization;

namespace Zimoweave;

public sealed class RushHourDebugRows : DebugRows
{
    private static RushHourController Event => EventsManager.RushHourController;
    private static RushHourPlayerData Data => Event.PlayerData;

    public override void Fill(DebugPages pages)
    {
        var page = pages.LiveOps;
        page.Text(2, "Rush Hour Time Scale", typed =>
        {
            // The range pattern also rejects NaN and infinity, which parse as floats.
            if (!float.TryParse(typed, CultureInfo.InvariantCulture, out float scale)
                || scale is not (> 0 and <= float.MaxValue)) return;
            // RoundTime multiplies all the time since the start, so 10 real seconds at scale 60
            // become 600.
            Event.BotManager.DebugTimeScale = scale;
            Log.Info($"[RushHour] DebugTimeScale set to {scale}x");
        });
        page.Text(3, "Rush Hour Add Score", typed =>
        {
            if (!int.TryParse(typed, out int points) || points < 1 || !Data.IsStarted) return;
            Data.Score += points;
            // GetRankings breaks ties by the time of the last entry.
            Data.ScoreHistory.Add(new(Event.RoundTime, Data.Score));
            Data.Save();
            Log.Info($"[RushHour] Added {points} pts, total: {Data.Score}");
        });
        page.Text(4, "Rush Hour Bot Score (bot,pts e.g. 0,3 1,8)", AddToBots);
    }

    private static void AddToBots(string typed)
    {
        if (!Data.IsStarted) return;
        foreach (string[] pair in typed.Split(' ').Select(pair => pair.Split(',')))
        {
            // A malformed pair or unknown index skips only that pair.
            if (pair is not [var indexText, var pointsText] || !int.TryParse(indexText, out int index)
                || !int.TryParse(pointsText, out int points)
                || Data.Bots.ElementAtOrDefault(index) is not { } bot) continue;
            bot.Score += points;
            bot.ScoreReachedAt = Event.RoundTime;
            Log.Info($"[RushHour] Bot {index} += {points} pts, total: {bot.Score}");
        }
        Data.Save();
    }
}
