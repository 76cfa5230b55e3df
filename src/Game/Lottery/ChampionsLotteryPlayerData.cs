namespace Zimoweave;

/// <summary>Stores the raffle's current level, and how it is rotated.</summary>
public sealed class ChampionsLotteryPlayerData : SaveData<ChampionsLotteryPlayerData>
{
    /// <summary>The number of the level; 0 when none is drawn yet.</summary>
    public int CurrentLevel;
    /// <summary>Rises by one with every won level. The list of difficulties starts again after its end.</summary>
    public int CurrentDifficultyIndex = -1;
    /// <summary>The rotation of the level, in quarter turns. Before the first level it is -1.</summary>
    public int CurrentRotation = -1;
    /// <summary>The score of an older kind of raffle. The server may still send it.</summary>
    public int Score;
    /// <summary>
    /// True if the raffle isn't running: the map has levels for the player, or the server has turned the raffle off.
    /// </summary>
    public bool Ended = true;

    /// <summary>Returns the values for the server, which only stores whether the raffle is running.</summary>
    internal (string, string?)[] ToDatabaseFormat() => [("ended", Ended ? "1" : "0")];

    internal void FromDatabaseFormat(IReadOnlyDictionary<string, string> reply)
    {
        Ended = reply["ended"] != "0";
        Save();
    }

    public void SaveOnline()
    {
        var web = WebServiceController.Instance;
        web.Request(web.SyncLotteryData());
        Save();
    }
}
