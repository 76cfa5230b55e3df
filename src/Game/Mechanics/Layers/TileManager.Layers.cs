namespace Zimoweave;

/// <summary>
/// The layers of the board. In a level with several layers, the first one that isn't solved is played.
/// </summary>
public sealed partial class TileManager
{
    public MultilayerComponent? multilayerComponent { get; private set; }

    public bool levelIsMultilayer =>
        multilayerComponent is { HasLayers: true } && !Player.PlaysWithoutLayers;

    /// <summary>True if another layer follows when this board is solved.</summary>
    public bool HasNextLayer => levelIsMultilayer && multilayerComponent!.HasMoreLayers;

    /// <summary>
    /// Loads the layer that is to be played. If the server has turned layers off, the level's own board is played.
    /// </summary>
    private void SetLayers()
    {
        var level = loadedLevel;
        if (Player.PlaysWithoutLayers && level.levelType == LevelType.Multilayered)
        {
            level.levelType = level.GetWormsCount() > 0 ? LevelType.Worm : LevelType.Regular;
            Game.isLevelAltered = true;
        }
        if (level.levelType == LevelType.Multilayered)
            multilayerComponent ??= Own(new MultilayerComponent(this, IsResumed));
        if (levelIsMultilayer) loadedLevel = multilayerComponent!.levelLayers[0];
    }

    /// <summary>Replaces a solved layer with the next one. Returns false if there is none.</summary>
    public bool GoToNextLayer()
    {
        if (!HasNextLayer) return false;
        Game.LevelEnd = LevelEnd.Over;  // the rest of a drag must not end the layer a second time
        CatchTrappedBees();
        multilayerComponent!.SolvedLayerSlideOut();
        return true;
    }
}
