namespace Zimoweave;

/// <summary>
/// Keeps the printed and cut picture of the present run. All screens of the jigsaw share it, so it is printed only
/// once.
/// </summary>
public sealed class CardboardCache
{
    private (int, int, int, int) key;
    private Cardboard? made;

    public static Cardboard Current => App.Get<CardboardCache>().Make(EventsManager.Get<JigsawEventController>());

    private Cardboard Make(JigsawEventController jigsaw)
    {
        var (config, seed) = (jigsaw.EventData!, jigsaw.PlayerData.seedForRandomization);
        var now = (config.Version, config.jigsawBoardId, config.BoardWidth, seed);
        if (made != null && now == key) return made;
        key = now;
        if (config.jigsawBoardId is < 1 or > JigsawPicture.Count)
            Log.Warn($"Jigsaw board {config.jigsawBoardId} not found, falling back to Board1.");
        return made = new(JigsawPicture.Of(config.jigsawBoardId), config.BoardWidth, seed)
            { Golden = jigsaw.goldenPieces };
    }
}
