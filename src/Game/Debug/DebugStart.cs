namespace Zimoweave;

/// <summary>
/// Takes developers straight to a kind of level that players meet late or only during an event, or to the debug menu.
/// </summary>
public static class DebugStart
{
    private const int LevelAfterTutorials = 20;

    public static readonly IReadOnlyDictionary<string, Action> Modes = new Dictionary<string, Action>
    {
        ["nonstop"] = () => Game.StartEndlessLevel(),
        ["zimodoku"] = () => Game.StartZimodokuLevel(),
        ["timed"] = TimedDebugRows.Begin,
        ["duel"] = ZimoClashDebugRows.Begin,
        ["testers"] = DebugTool.Instance.ToggleTestingTools,
    };

    /// <summary>Opens the level once the game has started. A new player is taken past the first tutorials.</summary>
    public static void Open(string mode)
    {
        if (!Modes.TryGetValue(mode, out var open))
            throw new ArgumentException($"There is no mode {mode}, only {string.Join(" and ", Modes.Keys)}");
        if (Game.currentLevel == 0)
        {
            Player.AcceptTC();
            Player.SetLevelAndChapter(LevelAfterTutorials, false);
        }
        App.Current.Start(OpenAfterTitle(open));
    }

    /// <summary>
    /// Turns on the choice of levels by skill: for new players at once, for others after enough levels.
    /// </summary>
    public static void ChooseLevelsBySkill()
    {
        ConfigVariables.EloSystemExistingUsersEnabled = true;
        ConfigVariables.EloSystemNewUsersEnabled = true;
    }

    /// <summary>Waits for the end of the title screen, and then opens the level.</summary>
    internal static Steps OpenAfterTitle(Action open)
    {
        yield return null;
        var scenes = ZimoSceneManager.Instance;
        yield return Wait.Until(() => !scenes.IsActiveScene(Scenes.SplashScreen) && !scenes.SceneChangeInProgress);
        open();
    }
}
