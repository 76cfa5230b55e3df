using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A kind of achievement: what it counts, from which level on, and how much each rank needs.</summary>
public sealed record AchievementModel(
    AchievementType type, CustomStat stat, int unlockLevel, string icon, int[] goals)
{
    /// <summary>Returns the count that a rank needs in all. The count isn't reset between ranks.</summary>
    public int GetMaxScore(AchievementRank rank) => goals.Take((int)rank).Sum();
}

/// <summary>All achievements that can be earned, in the order in which they begin.</summary>
public sealed class AchievementsSettings
{
    /// <param name="rewards">The rewards for each rank, from bronze to gold.</param>
    internal sealed record Table(List<Reward>[] rewards, AchievementModel[] Achievements);

    private readonly Table table =
        JsonConvert.DeserializeObject<Table>(TextAsset.Load("Achievements/AchievementsSettings")?.Text ?? "{}")!;

    public static AchievementsSettings Instance => App.Get<AchievementsSettings>();

    public IReadOnlyList<AchievementModel> Achievements => table.Achievements ?? [];
    public AchievementModel? Find(AchievementType type) => Achievements.FirstOrDefault(model => model.type == type);
    public AchievementType? GetTypeByStat(CustomStat stat) =>
        Achievements.FirstOrDefault(model => model.stat == stat)?.type;
    public List<Reward> GetRewards(AchievementRank rank) => table.rewards[(int)rank - 1];
}
