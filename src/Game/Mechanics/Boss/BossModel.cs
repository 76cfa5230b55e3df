namespace Zimoweave;

public enum BossType { None, HedgeBoss, SpiderBoss, IceBoss }

public enum BossAbility { None, ThrowHedge, ThrowFrost, ThrowWeb }

/// <summary>One boss of a level, as the level's file describes it.</summary>
public sealed class BossModel
{
    public BossType bossType;
    public int lives = 1;

    // ---- when it attacks: after a random number of seconds, moves or solved cells in this range. −1 turns it off.
    public float[] castAbilityOnTime = [-1, -1];
    public int[] castAbilityOnMove = [-1, -1];
    public int[] castAbilityOnTileSolved = [-1, -1];

    // ---- stored, but without effect: each type of boss has a single ability
    public List<BossAbility> abilities = [];
    public bool castRandomAbility;

    // ---- the ice boss
    /// <summary>How many cells it freezes when it appears, and with each attack.</summary>
    public int initialFrostCount = 3, tilesToFreeze = 1;
    /// <summary>The chance that an attack prefers cells that are frozen already, in percent.</summary>
    public int upgradeChance;
}
