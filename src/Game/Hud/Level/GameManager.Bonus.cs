namespace Zimoweave;

/// <summary>The little extras that are freed during a level: each is worth coins at its end.</summary>
public sealed partial class GameManager
{
    /// <summary>Coins by what brought them, and how many of each were freed.</summary>
    public Dictionary<LevelFeatures, int> accumulatedBonusinLevel = [], solvedBonusFeatures = [];

    public void AddBonusElementsScore(LevelFeatures feature)
    {
        int coins = feature switch
        {
            LevelFeatures.Slime => ConfigVariables.CoinsGainedPerSlimeSolved,
            LevelFeatures.Shell => ConfigVariables.CoinsGainedPerShellSolved,
            LevelFeatures.Bee => ConfigVariables.CoinsGainedPerBeeSaved,
            LevelFeatures.Worm => ConfigVariables.CoinsGainedPerWormSolved,
            _ => 0,
        };
        bonusLevelElements += coins;
        if (coins > 0) Add(accumulatedBonusinLevel, coins);
        if (feature != LevelFeatures.None) Add(solvedBonusFeatures, 1);

        void Add(Dictionary<LevelFeatures, int> tally, int more) =>
            tally[feature] = tally.GetValueOrDefault(feature) + more;
    }

    /// <summary>A worm or a bee flies to its counter; the others call their flight themselves.</summary>
    public void AddBonusElementsUi(Node start, Action? onEnd, LevelFeatures feature)
    {
        if (feature is LevelFeatures.Worm or LevelFeatures.Bee)
            BonusElementUi.BonusElementEvent.Raise(start, onEnd, feature);
    }
}
