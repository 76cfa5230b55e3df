using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// One rank of an achievement. Only its type, rank and status are stored; everything else comes from the settings.
/// </summary>
public sealed class Achievement
{
    public AchievementType type;
    public AchievementRank rank;
    public AchievementStatus status;

    [JsonIgnore] public AchievementModel? Model => AchievementsSettings.Instance.Find(type);
    [JsonIgnore] public int MaxScore => Model?.GetMaxScore(rank) ?? int.MaxValue;
    [JsonIgnore]
    public int Score
    {
        get
        {
            if (status != AchievementStatus.Active) return MaxScore;
            return Math.Min(Player.Achievements.GetScoreByType(type), MaxScore);
        }
    }
    /// <summary>The progress as a fraction. It is above 1 if the count has gone on after the goal.</summary>
    [JsonIgnore] public float Percentage => Player.Achievements.GetScoreByType(type) / (float)MaxScore;
    [JsonIgnore] public List<Reward> Rewards => AchievementsSettings.Instance.GetRewards(rank);
}
