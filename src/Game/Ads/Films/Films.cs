namespace Zimoweave;

/// <summary>Stores which film was shown last.</summary>
public sealed class HouseAdData : SaveData<HouseAdData>
{
    public string lastFilm = "";
}

/// <summary>All films of the game.</summary>
public static class Films
{
    public static readonly IReadOnlyDictionary<string, Func<Film>> All = new Dictionary<string, Func<Film>>
    {
        ["pearl"] = () => new PearlFilm(), ["hide"] = () => new HideFilm(), ["rain"] = () => new RainFilm(),
        ["ice"] = () => new IceFilm(), ["worm"] = () => new WormFilm(), ["launch"] = () => new LaunchFilm(),
    };

    /// <summary>Returns a random film, but never the one shown last.</summary>
    public static Film Next()
    {
        var record = SaveSystem.GetData<HouseAdData>();
        string[] others = [.. All.Keys.Where(name => name != record.lastFilm)];
        record.lastFilm = others[App.Current.Random.Next(others.Length)];
        record.Save();
        return All[record.lastFilm]();
    }
}
