namespace Zimoweave;

/// <summary>A level of several boards plays its first remaining layer.</summary>
public sealed partial class TileManager
{
    public MultilayerComponent? multilayerComponent { get; private set; }

    public bool levelIsMultilayer =>
        multilayerComponent is { HasLayers: true } && !Player.PlaysWithoutLayers;

    /// <summary>When this board is solved another one comes.</summary>
    public bool HasNextLayer => levelIsMultilayer && multilayerComponent!.HasMoreLayers;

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

    /// <summary>A solved layer makes way for the next one. False: it was the last, or the only one.</summary>
    public bool GoToNextLayer()
    {
        if (!HasNextLayer) return false;
        endCoroutineAlreadyCalled = true;               // what is still in the player's hand doesn't end it again
        CatchBeesInside();
        multilayerComponent!.SolvedLayerSlideOut();
        return true;
    }
}
