namespace Zimoweave;

/// <summary>Decides at which point a player takes part, and sets their starting rating.</summary>
public sealed partial class EloSystemController
{
    private static void LogInfo(string text) => DebugLogger.Log(LoggingTopic.Backend, text);

    /// <summary>
    /// Enrols the player, or takes over a new version of the configuration. Called at the start of the game.
    /// </summary>
    public void CheckActivateEloSystem()
    {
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
        if (data.Version == EloSystemPlayerData.PermanentlyExcludedVersion) return;
        if (config.Version < 1 || data.Version >= config.Version) return;
        if (data.Version == 0 && !IsSaveTrustworthy)
        {
            LogInfo("[Elo] not classifying this session: save or server data cannot be trusted. " +
                "Will retry next launch.");
            return;
        }
        int recruitLimit = OrDefault(config.NewUserMaxLevel, config.UnlockLevel);
        if (IsNewUserVariant && data.Version == 0 && CurrentLevel > recruitLimit)
        {
            LogInfo($"EloSystem permanently skipped: player already on level {CurrentLevel}, past the recruit limit " +
                $"of {recruitLimit}, when the config first arrived");
            data.MarkPermanentlyExcluded();
            return;
        }
        LogInfo($"EloSystem activated version: {config.Version}");
        if (HasAlreadyEnteredTheTest)
        {
            data.MoveToVersion(config.Version);
            LogInfo($"[Elo] player is already in the test, so config version {config.Version} is adopted without " +
                $"touching their progress - elo {data.PlayerElo}, {data.Wins} win(s), {data.Losses} loss(es), " +
                $"serving Level{data.ServedLevel}.");
        }
        else if (!IsExistingUserVariant) EnrolNewPlayer(config);
        else if (TryQualifyExistingPlayer(config))
        {
            StartNewEloSystemPlayerData(config, EloSystemPlayerData.VariantExisting, saveOnline: false);
            SeedExistingPlayer();
        }
    }

    /// <summary>
    /// False if the save was lost and not restored yet, or if the server's copy has not arrived yet. In both cases an
    /// old player could look like a new one.
    /// </summary>
    private static bool IsSaveTrustworthy =>
        !SaveSystem.WritesDisabled
        && (ExternalServices.Instance.Server == "" || WebServiceController.Instance.ServerPullCompleted);

    private void StartNewEloSystemPlayerData(EloSystem config, int variant, bool saveOnline) =>
        PlayerData.StartNewVersion(config.Version, DefaultStartingElo, variant).Save(saveOnline);

    /// <summary>
    /// Starts the record of a new player, sets their energy to 0 (the first levels cost none) and rebuilds the map,
    /// which has other chapters for them.
    /// </summary>
    private void EnrolNewPlayer(EloSystem config)
    {
        StartNewEloSystemPlayerData(config, EloSystemPlayerData.VariantNew, saveOnline: true);
        Player.Currencies.Reset(Consumable.Energy, "elo_system_onboarding");
        Player.CreateChapterModelCache();
        Player.Chapters.Chapters = Player.Chapters.RebuildChaptersList(null);
    }

    /// <summary>Sets the player's rating from their answer to how well they know such puzzles.</summary>
    public void SetStartingSkill(EloStartingSkill skill) => SafeRun(() =>
    {
        if (!IsActive) return;
        int elo = ResolveStartingElo(skill);
        if (elo <= 0)
        {
            Log.Error($"[Elo] no starting elo configured for {skill}, leaving the player where they are.");
            return;
        }
        var data = PlayerData;
        data.SetStartingSkill(skill, ClampToPool(elo));
        if (skill == EloStartingSkill.Beginner && WarmupCount > 0) data.BeginWarmup();
        PickAndStore();
        data.CommitChanges();
        FirstEnterEvent.SendChosenElo(data.PlayerElo);
        Game.SnapshotReset();
        DebugLogger.Log(LoggingTopic.GamePlay, $"[Elo] starting skill {skill} chosen - elo set to {elo}, now serving " +
            $"Level{data.ServedLevel} (elo {data.ServedLevelElo}).");
    }, "could not apply the starting skill.");
}
