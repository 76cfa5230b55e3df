namespace Zimoweave;

/// <summary>
/// Lists what running events would get from the level that is about to start. Each event adds its own line once.
/// </summary>
public sealed class LevelProspects : Lines<BonusFeatures, LevelBonus>
{
    public static LevelProspects Instance => App.One<LevelProspects>();

    /// <summary>The list as a text, to be added to the description of the level.</summary>
    public string Written =>
        string.Concat(Now().Select(one => $" · +{Numbers.Written(one.amount)} <icon={one.icon}>"));
}
