namespace Zimoweave;

/// <summary>The player's place on the board, and what was won there.</summary>
[Stored("Vedarudo")]
public sealed class VedarudoPlayerData : EventBaseDataLeaderboard
{
    /// <summary>In the bank: only this counts among rivals.</summary>
    public int SubmittedScore;
    /// <summary>Won since then, and lost with the next lost level.</summary>
    public int CurrentScore;
    public int CurrentTileIndex;
    public int LapCount = 1;
    public int DiceRolls;

    /// <summary>All that a lost level would take.</summary>
    internal override long Reached => CurrentScore + DiceRolls;

    internal override void Unite(SaveData other)
    {
        base.Unite(other);
        SubmittedScore = Math.Max(SubmittedScore, ((VedarudoPlayerData)other).SubmittedScore);
    }

    public bool HasMoreThanBanked => CurrentScore > SubmittedScore;

    /// <summary>Back at the start, with nothing in the pouch.</summary>
    public void ResetRun() => (CurrentScore, CurrentTileIndex, LapCount) = (0, 0, 1);
}
