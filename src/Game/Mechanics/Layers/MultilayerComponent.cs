namespace Zimoweave;

/// <summary>
/// Plays the boards of a level that has several layers, one after the other: a solved board slides away, and the next
/// one comes in. Lives and statistics go on, and the last board ends the level. <see cref="LayerSlides"/> shows the
/// motion.
/// </summary>
public sealed class MultilayerComponent : Owner
{
    private const string Folder = "Levels/Islands/MultilayeredLevels/";

    /// <summary>
    /// In seconds: the look at each layer before the first move, and the times in which a board slides out and in.
    /// </summary>
    public const float LookTimePerLayer = .52f, SlideOutTime = .5f, SlideInTime = .3f;

    private readonly TileManager board;
    private Routine? layerChange;

    /// <summary>The layers still to be played. The first one is on the board.</summary>
    public readonly List<LevelModel> levelLayers;
    /// <summary>The number of layers that the level has, with those that are solved.</summary>
    public int maxNumberOfLayers { get; }
    /// <summary>True when the player has seen all layers pass by.</summary>
    public bool allLayersLoaded { get; private set; }

    public readonly Signal PreviewStarted = new(), SlideOutStarted = new(), SlideInStarted = new();
    /// <summary>Raised when another layer becomes the current one.</summary>
    public readonly Signal Changed = new();

    public bool HasLayers => levelLayers.Count > 0;
    public bool HasMoreLayers => levelLayers.Count > 1;
    /// <summary>The index of the layer that is being played, which is also the number of solved layers.</summary>
    public int CurrentLayer => maxNumberOfLayers - levelLayers.Count;

    public MultilayerComponent(TileManager board, bool isResumed)
    {
        this.board = board;
        levelLayers = LoadLayers(Game.CurrentContentLevel);
        maxNumberOfLayers = levelLayers.Count;
        if (!isResumed) return;
        int completed = Math.Clamp(board.RegularSnapshot.layersCompleted, 0, Math.Max(0, maxNumberOfLayers - 1));
        levelLayers.RemoveRange(0, completed);
        allLayersLoaded = true;  // even if the player left before the layers had passed by
    }

    /// <summary>
    /// Loads the layers of a level, in the order of their numbers. Returns none if files are missing or damaged; then
    /// the level is played as a single board.
    /// </summary>
    internal static List<LevelModel> LoadLayers(int level)
    {
        List<LevelModel> layers = [];
        try
        {
            foreach (var file in TextAsset.LoadNumbered(Folder + level))
            {
                var layer = new LevelModel();
                layer.Setup(file, GameMode.Regular);
                if (Game.IsLotteryActive)
                    layer.RandomlyRotateElements(Player.ChampionsLotteryPlayerData.CurrentRotation);
                layers.Add(layer);
            }
        }
        catch (LevelFileException e)
        {
            Log.Error(e, nameof(MultilayerComponent));
            return [];
        }
        if (layers.Count == 0)
            Log.Error($"[Multilayer] Level {level} is marked Multilayered but no layer assets exist at "
                + $"Resources/{Folder}{level}. The level will be played as a single board instead.");
        return layers;
    }

    public Steps Enter() => allLayersLoaded ? NewLayerSlideIn() : MultlayerEntry();

    /// <summary>Slides the next layer in.</summary>
    private Steps NewLayerSlideIn()
    {
        SlideInStarted.Raise();
        Changed.Raise();
        yield return Wait.Seconds(SlideInTime);
    }

    /// <summary>Lets all layers pass by before the first move, the last one first.</summary>
    private Steps MultlayerEntry()
    {
        using var inputBlock = BlockInput("layers");
        using var fastForward = new FastForward(this);
        board.RegularSnapshot.allMllLayersLoaded = true;
        allLayersLoaded = true;
        SaveSystem.GetData<SnapshotSave>().Save();
        PreviewStarted.Raise();
        yield return Wait.Seconds(levelLayers.Count * LookTimePerLayer);
        Changed.Raise();
    }

    /// <summary>Replaces a solved layer with the next one.</summary>
    public void SolvedLayerSlideOut()
    {
        if (!layerChange.IsRunning) layerChange = Start(ChangeLayer());
    }

    private Steps ChangeLayer()
    {
        yield return Wait.Until(() => !Game.isGamePaused);
        using var inputBlock = BlockInput("next layer");
        using var fastForward = new FastForward(this);
        yield return board.Start(board.WaitForPicture());
        SlideOutStarted.Raise();
        yield return Wait.Seconds(SlideOutTime);
        LoadNextMultilayerLevel();
        yield return Wait.Until(() => TileManager.boardReadyToPlay);
    }

    public void LoadNextMultilayerLevel()
    {
        if (!HasMoreLayers) return;
        levelLayers.RemoveAt(0);
        SaveSystem.GetData<SnapshotSave>()
            .OverrideRegularSnapshot(new() { layersCompleted = CurrentLayer, allMllLayersLoaded = true });
        board.RemakeBoard();
    }
}
