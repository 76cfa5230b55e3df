namespace Zimoweave;

/// <summary>The kind of game of an attempt. Saved data contains the numbers.</summary>
public enum GameMode
{
    None = 0,
    Regular = 1,
    NonStopZimo = 2,
    ChampionsLottery = 3,
    Zimodoku = 4,
    ZimoClash = 5,
    Timed = 6,
    Tutorial = 7,
}

/// <summary>What a touch does to a cell.</summary>
public enum InputMode { Fill = 0, Cross = 1 }
