namespace Zimoweave;

/// <summary>Which old level is up, and how it is turned.</summary>
public sealed class ChampionsLotteryPlayerData : SaveData<ChampionsLotteryPlayerData>
{
    /// <summary>The number of the level; 0 when none is drawn yet.</summary>
    public int CurrentLevel;
    /// <summary>Goes on by one with every won level, round and round the list of difficulties.</summary>
    public int CurrentDifficultyIndex = -1;
    /// <summary>Quarter turns.</summary>
    public int CurrentRotation = -1;
    /// <summary>From an older kind of raffle; it may come back from the server.</summary>
    public int Score;
    /// <summary>The player has levels of the campaign to play.</summary>
    public bool Ended = true;

    /// <summary>The server only knows whether it runs.</summary>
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
