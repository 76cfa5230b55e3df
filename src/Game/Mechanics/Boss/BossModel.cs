namespace Zimoweave;

public enum BossType { None, HedgeBoss, SpiderBoss, IceBoss }

public enum BossAbility { None, ThrowHedge, ThrowFrost, ThrowWeb }

/// <summary>
/// One boss of a level, as the level's file describes it. A trigger with the range −1, −1 is turned off.
/// </summary>
public sealed class BossModel
{
    public BossType bossType;
    public int lives = 1;
    public float[] castAbilityOnTime = [-1, -1];
    public int[] castAbilityOnMove = [-1, -1];
    public int[] castAbilityOnTileSolved = [-1, -1];
    public List<BossAbility> abilities = [];
    public bool castRandomAbility;
    public int initialFrostCount = 3;
    public int tilesToFreeze = 1;
    public int upgradeChance;
}
