namespace Zimoweave;

/// <summary>
/// Lists what running events would get from the level that is about to start. Each event adds its own line once.
/// </summary>
public sealed class LevelProspects : PopupLines<BonusFeatures, LevelBonus>
{
    public static LevelProspects Instance => App.Get<LevelProspects>();

    /// <summary>The list as a text, to be added to the description of the level.</summary>
    public string AsText =>
        string.Concat(GetLines().Select(bonus => $" · +{Numbers.Format(bonus.amount)} <icon={bonus.icon}>"));
}
