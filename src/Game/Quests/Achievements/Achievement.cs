using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// A rank of an achievement. Only what it is and how it stands is stored; the rest stands in the settings.
/// </summary>
public sealed class Achievement
{
    public AchievementType type;
    public AchievementRank rank;
    public AchievementStatus status;

    [JsonIgnore] public AchievementModel? Model => AchievementsSettings.Instance.Of(type);
    [JsonIgnore] public int MaxScore => Model?.GetMaxScore(rank) ?? int.MaxValue;
    [JsonIgnore] public int Score => status == AchievementStatus.Active
        ? Math.Min(Player.Achievements.GetScoreByType(type), MaxScore) : MaxScore;
    /// <summary>Beyond 1 when it is reached and the count has gone on.</summary>
    [JsonIgnore] public float Percentage => Player.Achievements.GetScoreByType(type) / (float)MaxScore;
    [JsonIgnore] public List<Reward> Rewards => AchievementsSettings.Instance.GetRewards(rank);
}
