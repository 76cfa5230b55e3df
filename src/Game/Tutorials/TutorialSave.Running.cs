namespace Zimoweave;

/// <summary>
/// The tutorials of the running level. Some come before the level, on boards of their own; others run over the level's
/// board.
/// </summary>
public sealed partial class TutorialSave
{
    /// <summary>
    /// The tutorials that are due before the level and over its board. The first list is null while a tutorial is
    /// played again, because that records nothing.
    /// </summary>
    private List<TutorialModel>? currentTutorials = [], ingameCurrentTutorials = [];
    private Tutorial? currentTutorial, ingameCurrentTutorial;
    /// <summary>
    /// A tutorial that has no <see cref="TutorialType"/>. It follows another tutorial, and runs over the board of the
    /// next level.
    /// </summary>
    private Tutorial? tutorialOverrideInstance;
    private readonly List<TutorialObject> activeTutorialObjects = [];

    private static bool AreTutorialsSkipped => DebugLogger.IsDebugActive && DebugLogger.SkipTutorials;

    /// <summary>True if a tutorial comes before the level, or is played again.</summary>
    public bool HasTutorial =>
        currentTutorials is not { Count: 0 } && !AreTutorialsSkipped && Game.Mode.HasTutorials;
    /// <summary>True if a tutorial runs over the level's board.</summary>
    public bool HasIngameTutorial => ingameCurrentTutorials is not { Count: 0 } && !AreTutorialsSkipped;

    /// <summary>Returns the tutorial before the level. If none is running, loads the first one that is due.</summary>
    public Tutorial? GetCurrentTutorial()
    {
        currentTutorial = GetIfRunning(currentTutorial) ?? LoadFirst(currentTutorials);
        return currentTutorial;
    }

    /// <summary>
    /// Returns the tutorial over the level's board. If none is running, loads the first one that is due.
    /// </summary>
    public Tutorial? GetCurrentIngameTutorial()
    {
        ingameCurrentTutorial = GetIfRunning(ingameCurrentTutorial) ?? LoadFirst(ingameCurrentTutorials);
        return ingameCurrentTutorial;
    }

    /// <summary>The tutorial that is on the screen, if any.</summary>
    public Tutorial? Showing =>
        new[] { currentTutorial, ingameCurrentTutorial, tutorialOverrideInstance }
            .FirstOrDefault(tutorial => GetIfRunning(tutorial) is { isShowing: true });
    /// <summary>True if the tutorial before the level is made of actions instead of steps.</summary>
    public bool HasTutorialOverride => GetIfRunning(currentTutorial) is { Override: true };

    private static Tutorial? GetIfRunning(Tutorial? tutorial) => tutorial.IsRunning ? tutorial : null;
    private static Tutorial? LoadFirst(List<TutorialModel>? queue) =>
        queue is [var first, ..] ? Tutorial.Load(first.tutorialType) : null;

    public TutorialType GetCurrentTutorialType() =>
        (GetIfRunning(currentTutorial) ?? GetIfRunning(ingameCurrentTutorial))?.tutorialType ?? TutorialType.None;

    // ---- running
    public void RunCurrentTutorial() => Run(GetCurrentTutorial(), TutorialFinished);

    public void RunCurrentIngameTutorial()
    {
        var tutorial = GetCurrentIngameTutorial();
        DebugLogger.LogError(LoggingTopic.GamePlay, $"RunCurrentIngameTutorial {tutorial?.tutorialType}");
        Run(tutorial, TutorialIngameFinished);
    }

    /// <summary>Loads a tutorial that has no type. It will run over the board of the next level.</summary>
    public void SetInstance(string name) => tutorialOverrideInstance ??= Tutorial.Load("Tutorials/Tutorial" + name);

    /// <summary>
    /// Begins the tutorial that runs over the board, when the board has entered. Only one runs at a time.
    /// </summary>
    public void RunIngameTutorials(TileManager board)
    {
        if (HasIngameTutorial) RunCurrentIngameTutorial();
        else tutorialOverrideInstance?.Show(board, EndOverride);
    }

    private void EndOverride()
    {
        tutorialOverrideInstance?.End();
        tutorialOverrideInstance = null;
    }

    private static void Run(Tutorial? tutorial, Action onFinished)
    {
        if (tutorial is not { isShowing: false } || Game.tileManager is not { } board) return;
        SaveSystem.GetData<FunnelsSave>().AddTutorial(tutorial.tutorialType);
        new TutorialStartEvent(tutorial.tutorialType, Game.currentLevel + 1).Send();
        tutorial.Show(board, onFinished);
    }

    // ---- the end
    /// <summary>
    /// Records that the player has finished a tutorial. This comes before its end is shown, because the game may be
    /// closed meanwhile. Returns false if it isn't the first time.
    /// </summary>
    public bool MarkFinished(Tutorial tutorial)
    {
        var type = tutorial.tutorialType;
        var dueTutorials = (currentTutorials ?? []).Concat(ingameCurrentTutorials ?? []);
        bool isNew = dueTutorials.Any(entry => entry.tutorialType == type) && !IsTutorialFinished(type);
        if (isNew) Complete(type);
        return isNew;
    }

    public void Complete(TutorialType type)
    {
        if (IsTutorialFinished(type)) return;
        AddFinishedTutorialType(type);
        RefreshAvailableTutorials();
        SaveAndUpload();
    }

    /// <summary>Ends the tutorial before the level, and removes it from the list of those that are due.</summary>
    public void TutorialFinished()
    {
        FinishFirst(currentTutorials, ref currentTutorial);
        currentTutorials ??= [];  // null after a tutorial that was played again
    }

    public void TutorialIngameFinished() => FinishFirst(ingameCurrentTutorials, ref ingameCurrentTutorial);

    private void FinishFirst(List<TutorialModel>? queue, ref Tutorial? tutorial)
    {
        if (tutorial != null) MarkFinished(tutorial);
        if (queue is [_, ..]) queue.RemoveAt(0);
        tutorial?.End();
        tutorial = null;
    }

    /// <summary>
    /// Ends all tutorials, because the player leaves the level. Those that aren't finished will come again.
    /// </summary>
    public void QuitTutorials()
    {
        GetIfRunning(currentTutorial)?.QuitTutorial();
        GetIfRunning(ingameCurrentTutorial)?.QuitTutorial();
        tutorialOverrideInstance?.QuitTutorial();
        EndOverride();
        ResetCurrentTutorials();
    }

    private void ResetCurrentTutorials()
    {
        currentTutorials = [];
        ingameCurrentTutorials = [];
        currentTutorial = null;
        ingameCurrentTutorial = null;
    }

    /// <summary>Plays a tutorial again, at the next start of the game scene.</summary>
    public void ForceLoadCustomTutorial(Tutorial tutorial)
    {
        ResetCurrentTutorials();
        currentTutorials = null;
        currentTutorial = tutorial;
        tutorial.IsReplay = true;
    }

    // ---- what tutorials point at
    public void AddTutorialObject(TutorialObject tutorialObject)
    {
        if (!activeTutorialObjects.Contains(tutorialObject)) activeTutorialObjects.Add(tutorialObject);
    }

    public void RemoveTutorialObject(TutorialObject tutorialObject) => activeTutorialObjects.Remove(tutorialObject);
    public TutorialObject? GetTutorialObject(TutorialSceneObjectId id) =>
        activeTutorialObjects.Find(tutorialObject => tutorialObject.Id == id);
}
