namespace Zimoweave;

/// <summary>
/// What running events would get from the level that is about to be played. Each event adds its line once.
/// </summary>
public sealed class LevelProspects : Lines<BonusFeatures, LevelBonus>
{
    public static LevelProspects Instance => App.One<LevelProspects>();

    /// <summary>To be put behind what is said of the level.</summary>
    public string Written =>
        string.Concat(Now().Select(one => $" · +{Numbers.Written(one.amount)} <icon={one.icon}>"));
}
