namespace Zimoweave;

/// <summary>
/// The map and the record disagree: levels and chapters are set to the current level and the scene starts again.
/// Once a run; should that not have helped, the map stays as it is.
/// </summary>
public sealed class MapRestart
{
    private bool tried;

    public static bool Try() => App.One<MapRestart>().TryOnce();

    private bool TryOnce()
    {
        Log.Warn("RESTARTING SCENE");
        if (tried) return false;
        tried = true;
        var player = GameManager.Instance.playerInfo;
        player.DebugSetLevels(player.Levels.currentLevel + 1);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(ZimoSceneManager.Instance.GetActiveScene());
        return true;
    }
}
