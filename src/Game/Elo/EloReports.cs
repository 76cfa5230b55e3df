/*
 * Puts together multi-line texts from the controller, the saved rating data and the number of
 * passed levels; EloDebugRows shows them in popups. The values are fetched anew on each call, so a
 * text describes the moment at which it was requested. A missing config is tolerated and leads to
 * fallback values or wording.
 */
using System.Text;

namespace Zimoweave;

/// <summary>Builds the texts about ratings and chosen levels that the debug menu shows.</summary>
internal static class EloReports
{
    private const int FallbackSeedPreviewCount = 5;

    private static EloSystemController Elo => EloSystemController.Instance;
    private static EloSystemPlayerData Data => SaveSystem.GetData<EloSystemPlayerData>();
    /// <summary>
    /// The three sections are for positive, negative and zero numbers: 25 gives +25, -25 gives -25,
    /// and 0 stays 0 without a sign.
    /// </summary>
    private static string Signed(int number) => $"{number:+#;-#;0}";

    public static string EloLastResultText() => Elo.LastResultReport is { } report ? report.Format()
        : "No graded result yet this session.\n\nFinish a regular level with the elo system active - it needs the AB "
            + "test on, the kill switch off, and the player activated (which only happens on a fresh start).";

    public static string EloSimpleStatsText()
    {
        var data = Data;
        var window = Elo.DebugSearchWindow();
        int passedLevels = Player.GetCurrentLevel();
        string tag = Elo.DebugDifficultyStep(out int offset);
        // The offset shifts the player's rating to the target: 1200 with an offset of -50 gives
        // 1150, and a window of 20 below and 40 above then gives the band 1130 to 1190.
        int target = data.PlayerElo + offset;
        var text = new StringBuilder();
        if (Elo.DebugSpikeStatus() is { } spikes) text.AppendLine(spikes);
        text.AppendLine($"current level:      {passedLevels + 1}   ({passedLevels} passed)")
            .AppendLine($"current elo:        {data.PlayerElo}")
            .Append($"current level elo:  {data.ServedLevelElo}")
            .AppendLine(data.ServedLevel > 0 ? $"   (Level{data.ServedLevel})" : "   (no level served)")
            .AppendLine($"difficulty offset:  {Signed(offset)}   ('{tag}')")
            .AppendLine($"search window:      {window}{(window.IsEmpty ? "   NOT SET IN CONFIG" : "")}")
            .AppendLine()
            .Append($"picked from the band {target} {window}")
            .AppendLine(window.IsEmpty ? "" : $"   ({target - window.Below} to {target + window.Above})");
        // Without a served level there is no rating to compare, so the text ends with the band.
        if (data.ServedLevel < 1) return text.ToString();
        string distance = $"{Signed(data.ServedLevelElo - target)} off target";
        // Compares with the target as it is now: a level of 1215 against a target of 1150 is +65
        // off.
        string comparison = window.Contains(target, data.ServedLevelElo) ? $"  the level is inside it, {distance}"
            : $"  the level is OUTSIDE it, {distance} - either the elo moved after the pick, or the band held "
                + "nothing better";
        return text.AppendLine(comparison).ToString();
    }

    public static string EloExistingUserStatusText()
    {
        var data = Data;
        var config = Elo.Config;
        int level = Player.GetCurrentLevel();
        // 0 stands for no minimum, and the requirement is then reported as not met at any level.
        int minLevel = config?.ExistingUserMinLevel ?? 0;
        int startingElo = Elo.DebugPreviewExistingPlayerSeed(out int sampleCount);
        // The pattern fails for a missing config as well as for 0 or less; both lead to a count of
        // 5.
        int count = config?.SeedHardestLevelsCount is > 0 and var set ? set : FallbackSeedPreviewCount;
        var hardest = Elo.DebugHardestPassedLevels(count, out int mean);
        string seedText = "  nothing to seed from - the default starting elo would be used";
        // A seed from passed levels comes first; the fixed value is named only if the sample is
        // empty, and the text above remains if neither applies.
        if (sampleCount > 0)
            seedText = $"  {startingElo}, mean of the {sampleCount} hardest rated level(s) passed up to Level{level}";
        else if (config?.ExistingUserStartingElo is > 0 and var fixedElo)
            seedText = $"  {startingElo}, fixed by ExistingUserStartingElo ({fixedElo})";
        string hardestText = "  none of this player's levels are in the elo pool";
        if (hardest.Count > 0)
        {
            // The mean becomes the last line. The lines bring their own indentation, because the
            // raw string below strips it only from its own text, not from inserted values.
            var lines = hardest.Select(passed => $"    Level{passed.Level}: {passed.Elo}").Append($"  mean: {mean}");
            hardestText = string.Join('\n', lines);
        }
        return $"""
            AB TEST
              in existing user test: {Elo.IsExistingUserEloTest}

            ELIGIBILITY
              current level: {level}
              ExistingUserMinLevel: {(minLevel > 0 ? minLevel : "NOT SET - test stays off")}
              level requirement met: {minLevel > 0 && level >= minLevel}

            PLAYER
              seeded already: {data.HasBeenSeeded}
              elo: {data.PlayerElo}
              wins / losses: {data.Wins} / {data.Losses}
              served level: {data.ServedLevel} (elo {data.ServedLevelElo})
              config version: {data.Version}

            {seedText}

            HARDEST {count} PASSED ({hardest.Count} rated)
              seeding from passed levels: {config?.SeedFromPassedLevels == true}
            {hardestText}

            """;
    }
}
