/*
 * Fills the matchmaking debug page with rows for each event: one shows its status, one adds a
 * score and one clears its history. The actions change the saved EventProgressData and then open
 * the status popup, which reads scores and config afresh.
 */
namespace Zimoweave;

/// <summary>
/// Shows testers with whom the player meets on leaderboards, and lets them change the scores that decide this.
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
        // Read once while the page is filled: the config button keeps showing this object, whereas
        // the status popup asks for the active one each time.
        var config = MatchmakingConfig.Active;
        int place = 2;
        page.Button(place++, "Show config",
            () => DebugTool.Instance.ShowDebugPopup("Matchmaking config", ConfigText(config)), stays: true);
        // Union drops duplicates and keeps the order, so the fixed events come first and those
        // known only to the config follow. Without a config the fixed ones remain.
        foreach (var name in MatchmadeEventsForDebug.Union((config?.Events ?? []).Select(known => known.Event)))
        {
            page.Button(place++, NamedAction.SplitWords($"{name}").ToUpperInvariant(),
                () => ShowMatchmakingStatus(name), stays: true);
            page.Spacer(place++);
            page.Number(place++, "add run score", score =>
            {
                RecordMatchmakingRun(name, score);
                ShowMatchmakingStatus(name, $"Added run score {score} (ignored if <= 0).");
            }, stays: true, ignores: IsNotNumber);
            page.Button(place++, "clear history", () =>
            {
                // Empties the stored list in place, hence the separate Save. An event without a
                // list is left as it is.
                History.lastScoresByEvent.GetValueOrDefault(name)?.Clear();
                History.Save();
                ShowMatchmakingStatus(name, "History cleared.");
            }, stays: true);
        }
    }

    private static void RecordMatchmakingRun(EventName of, int score)
    {
        if (EventsManager.Instance.Find(of)?.Record is EventBaseDataLeaderboard run)
        {
            // RecordRunScoreOnce returns at once while this flag is set, so it is reset to let
            // testers add several scores during one run.
            run.scoreRecordedToHistory = false;
            History.RecordRunScoreOnce(of, run, score);
            run.Save();
        }
        else if (score > 0) History.AddScore(of, score);
        History.Save();
    }

    private static void ShowMatchmakingStatus(EventName of, string? news = null)
    {
        var config = MatchmakingConfig.Active;
        var scores = History.lastScoresByEvent.GetValueOrDefault(of) ?? [];
        // The sum is divided by three even if there are fewer scores: 30 and 60 give 90 / 3 = 30.
        int score = History.GetBucketingScore(of);
        int? own = config?.ResolveBucket(of, score);
        string buckets = "";
        if (config?.GetEventConfig(of)?.Buckets is { } all)
        {
            // With the keys 3, 1, 2 and the player in 2, the joined line reads [ 1 |>2<| 3 ]. If
            // own is null, no bucket is marked.
            var marked = all.Keys.Order().Select(bucket => bucket == own ? $">{bucket}<" : $" {bucket} ");
            buckets = $"   [{string.Join('|', marked)}]";
        }
        string last = scores.Count == 0 ? "(none)" : string.Join(", ", scores);
        DebugTool.Instance.ShowDebugPopup($"Matchmaking  -  {of}", $"""
            {(news == null ? "" : news + "\n\n")}Last 3 scores : {last}
            Average (/3)  : {score}
            Bucket        : {(own is { } known ? known : "none")}{buckets}
            Active        : {(config?.IsActiveFor(of) == true ? "yes" : "no (legacy / off)")}

            """);
    }

    private static string ConfigText(MatchmakingConfig? config)
    {
        // The pattern fails for a missing config as well as for a null Events list, so both lead
        // to this message.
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
            // Each pair is written as group:score, such as 1:500, and a null Buckets gives an
            // empty text.
            var buckets = (rules.Buckets ?? []).Select(bucket => $"{bucket.Key}:{bucket.Value}");
            lines.Add($"{rules.Event} (kill={rules.Killswitch}) -> {string.Join(", ", buckets)}");
        }
        return string.Join('\n', lines);
    }
}
