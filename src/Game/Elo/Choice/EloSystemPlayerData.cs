namespace Zimoweave;

/// <summary>What the player answered when asked how well they know such puzzles.</summary>
public enum EloStartingSkill { Unanswered = 0, Beginner = 1, Intermediate = 2, Expert = 3 }

/// <summary>
/// The player's rating and the level that was chosen for them. Most methods don't save their changes: call
/// <see cref="CommitChanges"/> after the last one, so that a result is saved completely or not at all. A change of
/// version is saved at once.
/// </summary>
[Stored("EloSystem")]
public sealed class EloSystemPlayerData : PlayerEventData
{
    public const int PermanentlyExcludedVersion = -1;
    /// <summary>
    /// The tests that a player can be in: with new players, with existing players, or the spike test.
    /// </summary>
    public const int VariantUnset = 0, VariantNew = 1, VariantExisting = 2, VariantSpike = 3;

    /// <summary>
    /// The version of the configuration with which the player takes part; 0 if they never joined, −1 if they never
    /// will.
    /// </summary>
    public int Version;
    public int Variant;

    // ---- rating and results
    public int PlayerElo, Wins, Losses;
    /// <summary>The current streaks of faultless wins and of losses.</summary>
    public int PerfectMatchesCount, LoseStreakCount;
    public EloStartingSkill StartingSkill;
    /// <summary>True if the player had progress before joining, and got a starting rating for it.</summary>
    public bool HasBeenSeeded;
    /// <summary>True if analytics has received the rating that the player had after the newcomer's levels.</summary>
    public bool CalculatedEloReported;

    // ---- the level that comes next
    /// <summary>The number of the chosen level; 0 if the usual order applies.</summary>
    public int ServedLevel;
    /// <summary>The level's rating, the bit mask of its ingredients, and the length of its board's side.</summary>
    public int ServedLevelElo, ServedLevelType, ServedLevelGrid;
    public bool ServedLevelIntroducedIngredient;

    // ---- limits for the next choice
    /// <summary>
    /// The type and board size that the next level should have after a loss. Without a loss: −1 and 0.
    /// </summary>
    public int RepeatLevelType = EloLevelIngredients.NoRequirement, RepeatGridSize;
    /// <summary>The index of the current step in the configured difficulty flow.</summary>
    public int CurrentFlowIndex;
    /// <summary>The recently played levels, the latest at the end.</summary>
    public List<int> LevelExcludeList = [];
    /// <summary>For each ingredient, the number of wins until it may appear again.</summary>
    public Dictionary<string, int> IngredientCooldowns = [];
    public int WinsUntilNextNewIngredient;
    /// <summary>The bit mask of the formats, such as layers, that the player has met.</summary>
    public int SeenFormatIngredients;

    // ---- warm-up levels
    /// <summary>The number of warm-up levels that the player has passed.</summary>
    public int WarmupIndex;
    public bool WarmupPending;

    // ---- the spike: a level that replaces the next one in the usual order
    /// <summary>The number of the level that is replaced; 0 if none is. ServedLevel holds the replacement.</summary>
    public int SpikeLevel;
    /// <summary>The spike's <see cref="EloSpikeType"/>, and how far it is rated above the player.</summary>
    public int SpikeType, SpikeOffset;
    /// <summary>
    /// The numbers of the levels that were played as spikes, not of those that they replaced. The latest is at the end.
    /// </summary>
    public List<int> SpikesServed = [];

    internal override bool IsTimed => false;
    internal override bool ReplacesOlderRuns => true;
    internal override long RunProgress => Wins + Losses;

    internal override void MergeServerCopy(string text)
    {
        base.MergeServerCopy(text);
        var current = SaveSystem.GetData<EloSystemPlayerData>();
        if (current != this)
            DebugLogger.Log(LoggingTopic.Backend, $"EloSystem restored from database: version {current.Version}, "
                + $"elo {current.PlayerElo}, wins {current.Wins}, served level {current.ServedLevel}");
        else if (RecordText.Read(text, GetType()) == null)
            Log.Error("[Elo] the database copy of EloSystem deserialized to null, keeping the local one.");
    }

    public void CommitChanges() => Save();

    public void MoveToVersion(int version)
    {
        Version = version;
        Save();
    }

    /// <summary>
    /// Excludes a player who had already passed too many levels when the first configuration arrived.
    /// </summary>
    public void MarkPermanentlyExcluded() => MoveToVersion(PermanentlyExcludedVersion);

    public void DebugResetForActivation()
    {
        HasBeenSeeded = false;
        MoveToVersion(0);
    }

    /// <summary>
    /// Returns a new record for a player who joins. It keeps only the seeding and the warm-up progress.
    /// </summary>
    public EloSystemPlayerData StartNewVersion(int version, int startingElo, int variant) => new()
    {
        Version = version, PlayerElo = startingElo, Variant = variant,
        HasBeenSeeded = HasBeenSeeded, WarmupIndex = WarmupIndex, WarmupPending = WarmupPending,
    };

    // ---- the next level
    public void SetServedLevel(PickedLevel level, bool introducedIngredient)
    {
        ServedLevel = level.Number;
        ServedLevelElo = level.Elo;
        ServedLevelType = level.Type;
        ServedLevelGrid = level.Grid;
        ServedLevelIntroducedIngredient = introducedIngredient;
    }

    /// <summary>After a loss, asks for a level of the same kind. After a win, any kind may follow.</summary>
    public void SetRepeatRequirement(bool won)
    {
        RepeatLevelType = won ? EloLevelIngredients.NoRequirement : ServedLevelType;
        RepeatGridSize = won ? 0 : ServedLevelGrid;
    }

    public void PushPlayed(int level, int excludeLimit)
    {
        LevelExcludeList.Remove(level);
        Remember(LevelExcludeList, level, excludeLimit);
    }

    private static void Remember(List<int> levels, int level, int limit)
    {
        if (level < 1) return;
        if (!levels.Contains(level)) levels.Add(level);
        if (limit > 0 && levels.Count > limit) levels.RemoveRange(0, levels.Count - limit);
    }

    // ---- results
    public void RegisterPerfectMatch(bool isPerfect) => PerfectMatchesCount = isPerfect ? PerfectMatchesCount + 1 : 0;
    public void RegisterLoseStreak(bool lost) => LoseStreakCount = lost ? LoseStreakCount + 1 : 0;

    public void RegisterMatchResult(int eloDelta, bool won)
    {
        if (won) Wins++;
        else Losses++;
        PlayerElo += eloDelta;
    }

    public void SetStartingSkill(EloStartingSkill skill, int elo)
    {
        StartingSkill = skill;
        PlayerElo = elo;
    }

    public void SetSeededElo(int elo)
    {
        PlayerElo = elo;
        HasBeenSeeded = true;
    }

    // ---- ingredients
    public void TickIngredientCooldowns() => IngredientCooldowns = IngredientCooldowns
        .Where(cooldown => cooldown.Value > 1).ToDictionary(cooldown => cooldown.Key, cooldown => cooldown.Value - 1);

    public void StartIngredientCooldown(string ingredient, int wins)
    {
        if (wins < 1) IngredientCooldowns.Remove(ingredient);
        else IngredientCooldowns[ingredient] = wins;
    }

    public void MarkFormatIngredientsSeen(int levelType) =>
        SeenFormatIngredients |= levelType & EloLevelIngredients.FormatMask;

    // ---- warm-up levels
    public void BeginWarmup()
    {
        WarmupIndex = 0;
        WarmupPending = true;
    }

    public void CancelWarmup()
    {
        WarmupIndex = 0;
        WarmupPending = false;
    }

    public void AdvanceWarmup(int warmupCount)
    {
        WarmupIndex++;
        if (WarmupIndex >= warmupCount) WarmupPending = false;
    }

    // ---- the spike
    public void SetSpike(int level, EloSpikeType type, int offset)
    {
        SpikeLevel = level;
        SpikeType = (int)type;
        SpikeOffset = offset;
    }

    public void ClearSpike()
    {
        SetSpike(0, default, 0);
        SetServedLevel(default, false);
    }

    public void MarkSpikeServed(int level, int limit) => Remember(SpikesServed, level, limit);
}
