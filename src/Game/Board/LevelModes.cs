namespace Zimoweave;

/// <summary>What kind of board a level has.</summary>
public enum LevelType { Regular, Worm, Endless, Multilayered, Zimodoku, ZimoClash }

/// <summary>What a level is played for.</summary>
public enum GameMode { None, Regular, NonStopZimo, ChampionsLottery, Zimodoku, ZimoClash, Timed, Tutorial }
