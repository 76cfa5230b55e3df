namespace Zimoweave;

public enum RushHourBotType { SlowAndSteady = 0, Adaptive = 1 }

/// <summary>One of those who play against the player. Their levels follow from their seed.</summary>
public sealed class RushHourBotEntry
{
    public string Name = "";
    public int AvatarId;
    /// <summary>Seconds of the round after which it is seen.</summary>
    public float JoinDelay;
    public RushHourBotType BotType;
    public int Seed;
    /// <summary>What the popup showed last.</summary>
    public int ScoreBeforePopup;
    public int Score;
    /// <summary>Seconds of the round.</summary>
    public float ScoreReachedAt;
    public int CurrentLevelIndex;
    public float TimeOnCurrentLevel, CurrentCompletionTime;
    /// <summary>Up to here it has played.</summary>
    public float LastUpdateTime;
}
