namespace Zimoweave;

/// <summary>
/// Lists what running events would get from the level that is about to start. Each event adds its own line once.
/// </summary>
public sealed class LevelProspects : PopupLines<BonusFeatures, LevelBonus>
{
    public static LevelProspects Instance => App.Get<LevelProspects>();
}
