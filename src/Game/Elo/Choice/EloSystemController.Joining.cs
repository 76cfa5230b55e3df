/*
 * Decides whether a player takes part and sets the rating they begin with. CheckActivateEloSystem
 * leads to Activate, which compares the version in PlayerData with that of the configuration and
 * then excludes the player, adopts the new version, or starts a record. A new player gets the
 * default rating first, and SetStartingSkill replaces it once they have answered. An existing
 * player is rated at once, from passed levels or a fixed number.
 */
namespace Zimoweave;

/// <summary>How a player comes to take part, and with which rating.</summary>
public sealed partial class EloSystemController
{
    private static void Note(string text) => DebugLogger.Log(LoggingTopic.Backend, text);

    /// <summary>At the start of the game, once for each version of the configuration.</summary>
    public void CheckActivateEloSystem()
    {
        // Spike tracking takes precedence: while it is on, Activate isn't reached, even if
        // IsEnabled holds. An exception is logged here and doesn't reach the caller.
        try
        {
            if (IsSpikeTracking) CheckActivateSpikeTracking();
            else if (IsEnabled) Activate(Config!);
        }
        catch (Exception e) { Log.Error($"Error Check Elo System Config {e}"); }
    }

    private void Activate(EloSystem config)
    {
        var data = PlayerData;
        // Exclusion is checked before the versions are compared, so a newer configuration doesn't
        // bring the player back.
        if (data.Version == EloSystemPlayerData.PermanentlyExcludedVersion) return;
        // A record at version 2 stops here for configurations 1 and 2, and goes on for 3.
        if (config.Version < 1 || data.Version >= config.Version) return;
        // Version 0 means that nothing has been decided yet. Returning without writing a version
        // keeps it so, and the next launch asks again; a decision made on a bad save could exclude
        // the player for good.
        if (data.Version == 0 && !IsSaveTrustworthy)
        {
            Note("[Elo] not classifying this session: save or server data cannot be trusted. Will retry next launch.");
            return;
        }
        int limit = OrDefault(config.NewUserMaxLevel, config.UnlockLevel);
        // The limit itself still counts as new: with a limit of 20, a player on level 20 joins and
        // one on level 21 is excluded.
        if (IsNewUserVariant && data.Version == 0 && CurrentLevel > limit)
        {
            Note($"EloSystem permanently skipped: player already on level {CurrentLevel}, past the recruit limit " +
                $"of {limit}, when the config first arrived");
            data.Version = EloSystemPlayerData.PermanentlyExcludedVersion;
            data.CommitChanges();
            return;
        }
        Note($"EloSystem activated version: {config.Version}");
        // Only the version is written here. Going on to Begin would start a record with the
        // default rating in place of the one already earned.
        if (HasAlreadyEnteredTheTest)
        {
            data.Version = config.Version;
            data.CommitChanges();
            Note($"[Elo] player is already in the test, so config version {config.Version} is adopted without " +
                $"touching their progress - elo {data.PlayerElo}, {data.Wins} win(s), {data.Losses} loss(es), " +
                $"serving Level{data.ServedLevel}.");
        }
        else if (!IsExistingUserVariant) Welcome(config);
        else if (TryQualifyExistingPlayer(config))
        {
            // Begin must come first, because it starts the record with the default rating, which
            // SeedExistingPlayer then replaces. If the player doesn't qualify, the version stays
            // as it was, so a later check tries again.
            Begin(config, EloSystemPlayerData.VariantExisting, saveOnline: false);
            SeedExistingPlayer();
        }
    }

    /// <summary>A record that could not be read, or that the server knows better, says nothing.</summary>
    private static bool IsSaveTrustworthy =>
        !SaveSystem.WritesDisabled
        && (Outside.Instance.Server == "" || WebServiceController.Instance.ServerPullCompleted);

    private void Begin(EloSystem config, int variant, bool saveOnline) =>
        PlayerData.StartNewVersion(config.Version, DefaultStartingElo, variant).Save(saveOnline);

    /// <summary>The first levels cost no energy, and the map is another one.</summary>
    private void Welcome(EloSystem config)
    {
        Begin(config, EloSystemPlayerData.VariantNew, saveOnline: true);
        Player.Currencies.Reset(Consumable.Energy, "elo_system_onboarding");
        Player.CreateChapterModelCache();
        Player.Chapters.Chapters = Player.Chapters.RebuildChaptersList(null);
    }

    // ---- players who know the game
    private bool TryQualifyExistingPlayer(EloSystem config)
    {
        // The pool is needed in both modes. With SeedFromPassedLevels on, one rated level is
        // enough, and ExistingUserStartingElo isn't consulted.
        if (Index == null) Log.Error("[Elo] the level pool is not loaded, so this player cannot be seeded yet.");
        else if (config.SeedFromPassedLevels)
        {
            if (CollectPassedGrades().Count > 0) return true;
            Note($"[Elo] skipped for now: none of the levels this player has passed up to Level{CurrentLevel} carry " +
                "an elo grade, so there is nothing to seed from. This is checked again on the next launch.");
        }
        else if (config.ExistingUserStartingElo > 0) return true;
        else
            Log.Error("[Elo] SeedFromPassedLevels is off and ExistingUserStartingElo is not set, so there is nothing " +
                "to seed this player with. Leaving them alone until one of the two is configured.");
        return false;
    }

    /// <summary>
    /// Goes through the levels from 1 up to and including CurrentLevel and skips those without a
    /// rating. The result is in level order, not sorted by rating, and is empty while no pool is
    /// loaded.
    /// </summary>
    private List<int> CollectPassedGrades()
    {
        List<int> grades = [];
        for (int level = 1; level <= CurrentLevel; level++)
            if (Index?.TryGetElo(level, out int elo) == true) grades.Add(elo);
        return grades;
    }

    /// <summary>
    /// Averages the highest values: 900, 1200 and 1000 with a count of 2 give 1100. If there are
    /// fewer values than the count, it averages those there are. An empty list gives 0, since
    /// Average would throw. Halves go to the even number, so 1000.5 becomes 1000.
    /// </summary>
    public static int MeanOfHardest(IEnumerable<int> values, int count)
    {
        int[] hardest = [.. values.OrderDescending().Take(count)];
        return hardest.Length == 0 ? 0 : (int)Math.Round(hardest.Average(), MidpointRounding.ToEven);
    }

    /// <param name="sampled">The number of levels that it was taken from.</param>
    private int ResolveExistingPlayerSeed(out int sampled)
    {
        // Stays 0 unless the rating really comes from passed levels; SeedExistingPlayer picks its
        // log text by this.
        sampled = 0;
        if (Config is { SeedFromPassedLevels: true } config)
        {
            var grades = CollectPassedGrades();
            int count = OrDefault(config.SeedHardestLevelsCount, DefaultHardestLevelsCount);
            // With a count of 10 and only 4 rated levels, 4 is reported.
            sampled = Math.Min(count, grades.Count);
            if (sampled > 0) return ClampToPool(MeanOfHardest(grades, count));
            Log.Error(Index == null ? "[Elo] the level pool is not loaded, so the default starting elo is used."
                : "[Elo] none of the levels this player has passed carry a rating, so the default starting elo is " +
                    "used.");
        }
        else if (Config is { ExistingUserStartingElo: > 0 and var fixedElo }) return ClampToPool(fixedElo);
        else
            Log.Error("[Elo] neither SeedFromPassedLevels nor ExistingUserStartingElo is configured, so the default " +
                "starting elo is used.");
        return DefaultStartingElo;
    }

    private void SeedExistingPlayer()
    {
        var data = PlayerData;
        // The rating has to be in place before PickAndStore, which chooses the next level by it.
        // CommitChanges follows, so that rating and level are saved together.
        data.PlayerElo = ResolveExistingPlayerSeed(out int sampled);
        data.HasBeenSeeded = true;
        PickAndStore();
        data.CommitChanges();
        FirstEnterEvent.SendOldPlayerElo(data.PlayerElo);
        Note((sampled < 1 ? $"[Elo] existing player seeded at the configured starting elo {data.PlayerElo}."
            : $"[Elo] existing player seeded at elo {data.PlayerElo} - mean of the {sampled} hardest level(s) they " +
                "have passed.") + $" Now serving Level{data.ServedLevel} (elo {data.ServedLevelElo}).");
    }

    // ---- new players
    /// <summary>The player has said how well they know such puzzles.</summary>
    public void SetStartingSkill(EloStartingSkill skill) => Try(() =>
    {
        // Does nothing until Activate has let the player in and the pool is loaded.
        if (!IsActive || Index == null) return;
        int elo = ResolveStartingElo(skill);
        if (elo <= 0)
        {
            Log.Error($"[Elo] no starting elo configured for {skill}, leaving the player where they are.");
            return;
        }
        var data = PlayerData;
        (data.StartingSkill, data.PlayerElo) = (skill, ClampToPool(elo));
        // The warmup has to begin before the pick below, so that the first level is already chosen
        // with it in effect.
        if (skill == EloStartingSkill.Beginner && WarmupCount > 0) data.BeginWarmup();
        PickAndStore();
        data.CommitChanges();
        FirstEnterEvent.SendChosenElo(data.PlayerElo);
        // The saved board belongs to the level that was next before this choice, so it is
        // discarded.
        Game.SnapshotReset();
        DebugLogger.Log(LoggingTopic.GamePlay, $"[Elo] starting skill {skill} chosen - elo set to {elo}, now serving " +
            $"Level{data.ServedLevel} (elo {data.ServedLevelElo}).");
    }, "could not apply the starting skill.");
}
