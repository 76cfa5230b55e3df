namespace Zimoweave;

/// <summary>The player's progress in the dice game.</summary>
[Stored("Vedarudo")]
public sealed class VedarudoPlayerData : EventBaseDataLeaderboard
{
    /// <summary>The banked points. Only these count in the ranking.</summary>
    public int SubmittedScore;
    /// <summary>The points of the present run. A lost level takes them, unless they are banked first.</summary>
    public int CurrentScore;
    public int CurrentTileIndex;
    /// <summary>The number of the current lap; the first one is 1.</summary>
    public int LapCount = 1;
    /// <summary>The number of throws that the player has left.</summary>
    public int DiceRolls;

    /// <summary>How far the run has come: all that a lost level would take.</summary>
    internal override long RunProgress => CurrentScore + DiceRolls;

    internal override void AddGainsFrom(SaveData other)
    {
        base.AddGainsFrom(other);
        SubmittedScore = Math.Max(SubmittedScore, ((VedarudoPlayerData)other).SubmittedScore);
    }

    public bool HasMoreThanBanked => CurrentScore > SubmittedScore;

    /// <summary>Puts the token back at the start, and takes the points that aren't banked. The dice stay.</summary>
    public void ResetRun()
    {
        CurrentScore = 0;
        CurrentTileIndex = 0;
        LapCount = 1;
    }
}
