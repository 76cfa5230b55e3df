using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A player on a board, as it is kept and as it travels. Each event names what it counts.</summary>
public abstract class LeaderboardRow
{
    public string ID = "", name = "";
    /// <summary>A free place, or somebody who was made up.</summary>
    public bool fake;
    public bool me;

    [JsonIgnore] public abstract int Score { get; set; }
    [JsonIgnore] public abstract int Avatar { get; set; }
}

/// <summary>The usual row.</summary>
public class LeaderboardEntry : LeaderboardRow
{
    public int score, avatar;

    public override int Score { get => score; set => score = value; }
    public override int Avatar { get => avatar; set => avatar = value; }
}
