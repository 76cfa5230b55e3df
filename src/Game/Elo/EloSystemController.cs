namespace Zimoweave;

/// <summary>Chooses levels by how well the player plays, instead of by their order.</summary>
public sealed class EloSystemController : PersistentSingleton<EloSystemController>
{
    [NotBuiltYet("the choice of levels by skill")] public bool IsServingLevels => false;
    [NotBuiltYet("the choice of levels by skill")] public bool IsExistingUserEloTest => false;
    /// <summary>The first levels follow each other at once, and cost no energy.</summary>
    [NotBuiltYet("the choice of levels by skill")] public bool IsOnChainedLevel => false;
    [NotBuiltYet("the choice of levels by skill")] public bool ShouldChainNextLevel => false;
    [NotBuiltYet("the choice of levels by skill")] public bool ShouldResumeChainOnLaunch => false;
    [NotBuiltYet("the choice of levels by skill")] public bool ShouldAskStartingSkill => false;
    /// <summary>The number of the level that was chosen; 0 when none was.</summary>
    [NotBuiltYet("the choice of levels by skill")] public int GetServedLevel() => 0;
    /// <summary>How hard the chosen level is, as a key of a text.</summary>
    [NotBuiltYet("the choice of levels by skill")] public string? GetServedDifficultyKey() => null;
    [NotBuiltYet("the choice of levels by skill")] public void SubmitLevelResult(bool success, LevelStats stats) { }
}
