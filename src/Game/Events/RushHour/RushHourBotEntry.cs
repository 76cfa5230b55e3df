namespace Zimoweave;

public enum RushHourBotType { SlowAndSteady = 0, Adaptive = 1 }

/// <summary>A bot that plays against the player. Its seed decides which levels it plays.</summary>
public sealed class RushHourBotEntry
{
    public string Name = "";
    public int AvatarId;
    /// <summary>When the bot joins, in seconds since the start of the round.</summary>
    public float JoinDelay;
    public RushHourBotType BotType;
    public int Seed;
    /// <summary>The score that the popup showed last.</summary>
    public int ScoreBeforePopup;
    public int Score;
    /// <summary>When the bot got its last points, in seconds since the start of the round.</summary>
    public float ScoreReachedAt;
    public int CurrentLevelIndex;
    /// <summary>
    /// How long the bot has played its current level, and how long it takes for the whole level, in seconds.
    /// </summary>
    public float TimeOnCurrentLevel, CurrentCompletionTime;
    /// <summary>Up to when the bot's play was calculated, in seconds since the start of the round.</summary>
    public float LastUpdateTime;
}
