namespace Zimoweave;

/// <summary>A text file of the game's assets. Its name is the path below the assets, without the ending.</summary>
public sealed record TextAsset(string Name, string Text)
{
    /// <summary>Reads "path.json". Returns null if there is no such file.</summary>
    public static TextAsset? Load(string path) =>
        App.Current.Assets.ReadText(path + ".json") is { } text ? new TextAsset(path, text) : null;

    /// <summary>Reads the texts "folder/1", "folder/2" and so on, as far as they go.</summary>
    public static IEnumerable<TextAsset> LoadNumbered(string folder)
    {
        for (int i = 1; Load($"{folder}/{i}") is { } asset; i++) yield return asset;
    }
}
