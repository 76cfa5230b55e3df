/*
 * Builds the matchmaking page of the debug menu and answers its buttons with popups. Fill adds a
 * group of rows for each event, and their callbacks change the saved EventProgressData or read it
 * back. After each change ShowMatchmakingStatus reads scores and configuration afresh, so the
 * popup shows the bucket that follows from the new history. The scoring rules stay in
 * EventProgressData and MatchmakingConfig, which this code only calls.
 */
namespace Zimoweave;

/// <summary>
/// Shows testers whom the player meets on leaderboards, and lets them change the scores that decide this.
/// </summary>
public sealed class MatchmakingDebugRows : DebugRows
{
    private static readonly EventName[] MatchmadeEventsForDebug =
    [
        EventName.RadizIvadure, EventName.RaceEvent, EventName.NonStop, EventName.Vedarudo, EventName.ZodedeDariduri,
        EventName.ZodedeDariduriRework, EventName.WeeklyLeaderboard, EventName.RadiviRozo,
    ];

    private static EventProgressData History => SaveSystem.GetData<EventProgressData>();

    public override void Fill(DebugPages pages)
    {
        var page = pages.Matchmaking;
        var config = MatchmakingConfig.Active;
        // Counts up through the rows: the config button takes 2, the first event 3 to 6, the
        // second 7 to 10.
        int position = 2;
        page.Button(position++, "Show config",
            () => DebugTool.Instance.ShowDebugPopup("Matchmaking config", DescribeConfig(config)), stays: true);
        // Union drops duplicates, so a configured event that is also in the fixed list gets its
        // rows once, and events known only to the configuration follow at the end.
        foreach (var name in MatchmadeEventsForDebug.Union((config?.Events ?? []).Select(known => known.Event)))
        {
            page.Button(position++, NamedAction.SplitWords($"{name}").ToUpperInvariant(),
                () => ShowMatchmakingStatus(name), stays: true);
            page.Spacer(position++);
            page.Number(position++, "add run score", score =>
            {
                RecordMatchmakingRun(name, score);
                ShowMatchmakingStatus(name, $"Added run score {score} (ignored if <= 0).");
            }, stays: true, ignores: IsNotNumber);
            page.Button(position++, "clear history", () =>
            {
                // Empties the list in place, and an event without a list needs nothing. The score
                // kept in bucketingScoreAtFinishByEvent stays.
                History.lastScoresByEvent.GetValueOrDefault(name)?.Clear();
                History.Save();
                ShowMatchmakingStatus(name, "History cleared.");
            }, stays: true);
        }
    }

    private static void RecordMatchmakingRun(EventName eventName, int score)
    {
        if (EventsManager.Instance.Find(eventName)?.Record is EventBaseDataLeaderboard run)
        {
            // RecordRunScoreOnce returns at once while this flag is set, so without the reset a
            // second score in the same run would be dropped.
            run.scoreRecordedToHistory = false;
            History.RecordRunScoreOnce(eventName, run, score);
            run.Save();
        }
        else if (score > 0) History.AddScore(eventName, score);
        History.Save();
    }

    private static void ShowMatchmakingStatus(EventName eventName, string? message = null)
    {
        var config = MatchmakingConfig.Active;
        var scores = History.lastScoresByEvent.GetValueOrDefault(eventName) ?? [];
        int score = History.GetBucketingScore(eventName);
        // Null without a configuration, while matchmaking is off for the event, or if no threshold
        // lies below the score. Then no bucket is marked below.
        int? ownBucket = config?.ResolveBucket(eventName, score);
        string buckets = "";
        if (config?.GetEventConfig(eventName)?.Buckets is { } allBuckets)
        {
            // With buckets 1 to 3 and own bucket 2 this gives "[ 1 |>2<| 3 ]".
            var marked = allBuckets.Keys.Order().Select(bucket => bucket == ownBucket ? $">{bucket}<" : $" {bucket} ");
            buckets = $"   [{string.Join('|', marked)}]";
        }
        string lastScores = scores.Count == 0 ? "(none)" : string.Join(", ", scores);
        DebugTool.Instance.ShowDebugPopup($"Matchmaking  -  {eventName}", $"""
            {(message == null ? "" : message + "\n\n")}Last 3 scores : {lastScores}
            Average (/3)  : {score}
            Bucket        : {(ownBucket is { } bucket ? bucket : "none")}{buckets}
            Active        : {(config?.IsActiveFor(eventName) == true ? "yes" : "no (legacy / off)")}

            """);
    }

    private static string DescribeConfig(MatchmakingConfig? config)
    {
        if (config?.Events is not { } events)
            return "ActiveMatchmakingConfig is null / not loaded.\n"
                + "Matchmaking is effectively OFF (events fall back to legacy). Check the sandbox config item.";
        List<string> lines =
        [
            $"Killswitch={config.Killswitch} (0=on, global)",
            $"MinGameVersion={config.MinGameVersion} (0=no gate) | app={Util.ParseVersionString(Util.GetAppVersion)}",
            $"WidenAfterMinutes={config.WidenAfterMinutes}",
        ];
        foreach (var rules in events)
        {
            // Written as bucket:threshold. The score must exceed the threshold, so "2:10" admits
            // scores from 11.
            var buckets = (rules.Buckets ?? []).Select(bucket => $"{bucket.Key}:{bucket.Value}");
            lines.Add($"{rules.Event} (kill={rules.Killswitch}) -> {string.Join(", ", buckets)}");
        }
        return string.Join('\n', lines);
    }
}
