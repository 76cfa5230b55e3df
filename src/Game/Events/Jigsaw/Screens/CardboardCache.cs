namespace Zimoweave;

/// <summary>
/// Keeps the printed and cut picture of the present run. All screens of the jigsaw share it, so it is printed only
/// once.
/// </summary>
public sealed class CardboardCache
{
    private (int Version, int BoardId, int BoardWidth, int Seed) key;
    private Cardboard? cached;

    public static Cardboard Current => App.Get<CardboardCache>().GetOrMake(EventsManager.Get<JigsawEventController>());

    private Cardboard GetOrMake(JigsawEventController jigsaw)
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
