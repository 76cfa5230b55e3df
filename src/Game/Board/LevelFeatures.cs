namespace Zimoweave;

public static partial class Util
{
    /// <summary>What makes a level special, as statistics and the level-start popup name it.</summary>
    public enum LevelFeatures
    {
        None, Bubble, Hedge, HedgeBoss, Frost, Slime, Shell, Bee, Bomb, Worm, Hard, Multilayer,
        SpiderBoss, Soap, TwoLives, IceBoss,
    }
}
