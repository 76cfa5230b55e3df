namespace Zimoweave;

/// <summary>
/// Keeps the printed and cut picture of the present run. All screens of the jigsaw share it, so it is printed only
/// once.
/// </summary>
public sealed class JigsawCardboardCache
{
    private (int Version, int BoardId, int BoardWidth, int Seed) key;
    private JigsawCardboard? cached;

    public static JigsawCardboard Current =>
        App.Get<JigsawCardboardCache>().GetOrMake(EventsManager.Get<JigsawEventController>());

    private JigsawCardboard GetOrMake(JigsawEventController jigsaw)
    {
        var config = jigsaw.EventData!;
        int seed = jigsaw.PlayerData.seedForRandomization;
        var currentKey = (config.Version, config.jigsawBoardId, config.BoardWidth, seed);
        if (cached != null && currentKey == key) return cached;
        key = currentKey;
        if (config.jigsawBoardId is < 1 or > JigsawPicture.Count)
            Log.Warn($"Jigsaw board {config.jigsawBoardId} not found, falling back to Board1.");
        cached = new(JigsawPicture.Of(config.jigsawBoardId), config.BoardWidth, seed)
            { GoldenPieces = jigsaw.goldenPieces };
        return cached;
    }
}
