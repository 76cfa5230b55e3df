using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The row of a player on a leaderboard, as it is saved and sent. Each event may name the fields for score and avatar
/// in its own way.
/// </summary>
public abstract class LeaderboardRow
{
    public string ID = "", name = "";
    /// <summary>True for a free place, and for a rival that the game plays itself.</summary>
    public bool fake;
    public bool me;

    [JsonIgnore] public abstract int Score { get; set; }
    [JsonIgnore] public abstract int Avatar { get; set; }
}

/// <summary>The row that most leaderboards use.</summary>
public class LeaderboardEntry : LeaderboardRow
{
    public int score, avatar;

    public override int Score { get => score; set => score = value; }
    public override int Avatar { get => avatar; set => avatar = value; }
}
