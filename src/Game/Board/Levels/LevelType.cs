namespace Zimoweave;

/// <summary>How a level is built and won. Level files contain the numbers.</summary>
public enum LevelType { Regular = 0, Worm = 1, Endless = 2, Multilayered = 3, Zimodoku = 4, ZimoClash = 5 }

/// <summary>What makes a level special. Saved data contains the numbers.</summary>
public enum LevelFeatures
{
    None = 0, Bubble = 1, Hedge = 2, HedgeBoss = 3, Frost = 4, Slime = 5, Shell = 6, Bee = 7, Bomb = 8, Worm = 9,
    Hard = 10, Multilayer = 11, SpiderBoss = 12, Soap = 13, TwoLives = 14, IceBoss = 15,
}
