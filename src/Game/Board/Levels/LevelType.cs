namespace Zimoweave;

/// <summary>How a level is built and won. Level files contain the numbers.</summary>
public enum LevelType { Regular = 0, Worm = 1, Endless = 2, Multilayered = 3, Zimodoku = 4, ZimoClash = 5 }
