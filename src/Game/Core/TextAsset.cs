namespace Zimoweave;

/// <summary>A text of the game's own, found by its path below the assets and without its ending.</summary>
public sealed record TextAsset(string Name, string Text)
{
    /// <summary>Reads "path.json"; null when there is none.</summary>
    public static TextAsset? Load(string path) =>
        App.Current.Assets.Text(path + ".json") is { } text ? new TextAsset(path, text) : null;

    /// <summary>Reads the texts "folder/1", "folder/2" and so on, as far as they go.</summary>
    public static IEnumerable<TextAsset> LoadNumbered(string folder)
    {
        for (int i = 1; Load($"{folder}/{i}") is { } asset; i++) yield return asset;
    }
}
