namespace Zimoweave;

/// <summary>The counts behind the achievements, and the record's copy on the server.</summary>
public sealed partial class AchievementsSave
{
    /// <summary>What a won level adds to each count.</summary>
    private static readonly Dictionary<CustomStat, Func<LevelStats, int>> amountsFromLevel = new()
    {
        [CustomStat.RegularTiles] = s => s.movesFillMade,
        [CustomStat.CrossTiles] = s => s.movesCrossMade,
        [CustomStat.GoldEarnedTotal] = s => s.Coins,
        [CustomStat.LevelsPassedOnFirstTry] = _ => OneIf(Player.CurrentLevelTries == 1),
        [CustomStat.LevelsPassedWithoutMistake] = s => OneIf(s.mistakesMade == 0),
        [CustomStat.NoMistakeLevel] = s => OneIf(s.noMistakeLevel),
        [CustomStat.ChargerFilled] = s => OneIf(s.chargerFillAmount >= 1),
        [CustomStat.LayersSolved] = s => s.layerAmount,
        [CustomStat.HedgesSolved] = s => s.hedgesSolved,
        [CustomStat.FrostSolved] = s => s.frostLayersSolved,
        [CustomStat.SlimesSolved] = s => OneIf(s.slimeTilesInLevel > 0),
        [CustomStat.BubblesSolved] = s => s.bubblesDestroyed - s.bubblesMistakes,
        [CustomStat.ShellsSolved] = s => s.shellsSolved,
        [CustomStat.WormsSolved] = s => s.wormsInLevel,
        [CustomStat.BeeSaved] = s => Math.Max(0, s.beeSavedInLevel),
        [CustomStat.HedgeBossesKilled] = s => Math.Max(0, s.hedgeBoss),
        [CustomStat.SpiderBossesKilled] = s => Math.Max(0, s.spiderBoss),
        [CustomStat.IceBossesKilled] = s => Math.Max(0, s.iceBoss),
    };

    private static int OneIf(bool condition) => condition ? 1 : 0;

    public void AddLevelStats(LevelStats level)
    {
        if (!IsUnlocked || !level.passed) return;
        foreach (var achievement in ActiveAchievements)
            if (achievement.Model is { } model && amountsFromLevel.TryGetValue(model.stat, out var getAmount))
                PutStat(model.stat, Get(model.stat) + getAmount(level));
        Save();
    }

    /// <summary>Adds to a count, if one of the open achievements uses it.</summary>
    public void AddStat(CustomStat stat, int amount) => SetStat(stat, Get(stat) + amount);

    public void SetStat(CustomStat stat, int amount)
    {
        if (Get(stat) == amount) return;
        if (Settings.GetTypeByStat(stat) is not { } type || !IsAchievementActive(type)) return;
        PutStat(stat, amount);
        Save();
    }

    public int GetScoreByType(AchievementType type) =>
        IsUnlocked && Settings.Find(type) is { } model ? Get(model.stat) : 0;

    private int Get(CustomStat stat) => Stats.GetValueOrDefault((int)stat);
    private void PutStat(CustomStat stat, int amount) => Stats[(int)stat] = Math.Max(0, amount);

    /// <summary>
    /// Merges another device's record: keeps the higher value of each count, and every rank that was claimed on either
    /// device.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (AchievementsSave)other;
        foreach (var (stat, amount) in theirs.Stats) Stats[stat] = Math.Max(Stats.GetValueOrDefault(stat), amount);
        FinishedAchievements = [.. FinishedAchievements.UnionBy(theirs.FinishedAchievements, RankOf)];
        var unfinished = ActiveAchievements.Concat(theirs.ActiveAchievements)
            .ExceptBy(FinishedAchievements.Select(RankOf), RankOf);
        ActiveAchievements = [.. unfinished.GroupBy(achievement => achievement.type)
            .Select(sameType => sameType.MaxBy(achievement => achievement.rank)!)];

        static (AchievementType, AchievementRank) RankOf(Achievement achievement) =>
            (achievement.type, achievement.rank);
    }

    /// <summary>Returns the copy for the server, in which each value is a JSON text of its own.</summary>
    public string ToDatabaseFormat() => ServerCopy.Write(
        (nameof(ActiveAchievements), ActiveAchievements),
        (nameof(FinishedAchievements), FinishedAchievements),
        (nameof(Stats), Stats));

    /// <summary>Takes over the server's copy, after all of it could be read.</summary>
    public void FromDatabaseFormat(string json)
    {
        var copy = new ServerCopy(json);
        var active = copy.Read(nameof(ActiveAchievements), ActiveAchievements) ?? ActiveAchievements;
        var finished = copy.Read(nameof(FinishedAchievements), FinishedAchievements) ?? FinishedAchievements;
        Stats = copy.Read(nameof(Stats), Stats) ?? Stats;
        ActiveAchievements = active;
        FinishedAchievements = finished;
    }
}
