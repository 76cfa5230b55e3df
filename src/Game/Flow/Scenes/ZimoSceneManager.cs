namespace Zimoweave;

/// <summary>Changes scenes behind a transition, and knows which one is active.</summary>
public sealed partial class ZimoSceneManager : Owner
{
    public enum TransitionType { normal, continueLevel }

    private static readonly Dictionary<Scenes, string> sceneClasses = new()
    {
        [Scenes.SplashScreen] = "SceneSplashScreen",
        [Scenes.LevelSelect] = "SceneSelectLevel",
        [Scenes.GameScene] = "SceneGame",
        [Scenes.GameSceneZimodoku] = "SceneGameZimodoku",
        [Scenes.GameSceneZimoClash] = "SceneGameZimoClash",
    };

    /// <summary>The longest time that a new scene may be painted behind the transition, in seconds.</summary>
    private const float MaxPaintingSeconds = 2;

    private SceneBase? currentScene;
    /// <summary>
    /// The scenery of the next level. It takes longest to paint, so this begins while the screen is still being
    /// covered.
    /// </summary>
    private Node? preloadedScenery;
    private Scenes activeScene;
    /// <summary>The transition that covers the screen now.</summary>
    private ScreenTransitionFader? newFader;
    /// <summary>True while <see cref="Cover"/> hides the scene and no other scene is on its way.</summary>
    private bool isOnlyCovered;

    public static ZimoSceneManager Instance => App.Get<ZimoSceneManager>();

    /// <summary>Raised by a new scene when it is ready to be seen. The transition then uncovers it.</summary>
    public readonly Signal ActionFadeOut = new();

    /// <summary>Called once, when the running transition has uncovered the new scene.</summary>
    public Action? ActionFadeOutFinished;

    /// <summary>The look of the next transition.</summary>
    public TransitionType transitionType;

    public bool SceneChangeInProgress { get; private set; }
    /// <summary>
    /// True from the beginning of a transition until it uncovers the new scene. At the start of the game, this is
    /// already true when loading has ended, just before the transition.
    /// </summary>
    public bool IsLeavingScene => newFader != null || currentScene is SceneSplashScreen { loadingFinished: true };

    public ZimoSceneManager() => Listen(ActionFadeOut, FadeOutFlow);

    public Scenes GetActiveScene() => activeScene;
    public string GetActiveSceneName() => activeScene.ToString();
    public bool IsActiveScene(Scenes scene) => activeScene == scene;
    public bool IsOutOfGameScenes() => activeScene is Scenes.LevelSelect or Scenes.SplashScreen;

    /// <summary>Reports a screenshot. For systems that can detect one.</summary>
    public static void ScreenshotDetected(string recordType) => new ScreenshotTakenEvent(recordType).Send();

    /// <summary>Covers the screen, replaces the old scene with the new one, and closes all popups.</summary>
    /// <param name="covered">Called when the old scene is covered, before the new one is created.</param>
    public void ChangeSceneWhenLoaded(Scenes scene, Action? covered = null) =>
        Start(LoadSceneAsync(scene, covered: covered));

    /// <summary>
    /// Like <see cref="ChangeSceneWhenLoaded"/>, but as a routine. Does nothing while another change is running.
    /// </summary>
    /// <param name="callback">Called when the new scene exists, still behind the transition.</param>
    /// <param name="covered">Called when the old scene is covered, before the new one is created.</param>
    public Steps LoadSceneAsync(Scenes next, Action? callback = null, Action? covered = null)
    {
        if (SceneChangeInProgress && !isOnlyCovered) yield break;
        isOnlyCovered = false;
        if (next == Scenes.GameScene) Log.Guard(PreloadScenery, this);
        yield return Start(CoverScreen());
        var server = WebServiceController.Instance;
        // Callers that pass an action replace the data themselves.
        if (next == Scenes.LevelSelect && covered == null && server.HasNewerData)
            yield return server.Start(server.PullBehindTransition());
        if (covered != null) Log.Guard(covered, this);
        // This comes before the new scene is created, because the scene's own blocks must last until it has entered.
        InputBlockerController.ForceUnblock();
        Log.Guard(() => Load(next), this);
        PopupManager.Instance.Start(PopupManager.Instance.CloseAllPopups(null));
        callback?.Invoke();
    }

    private void PreloadScenery()
    {
        preloadedScenery?.Remove();
        preloadedScenery = App.Current.Root.Add(SceneGame.CreateNextBackdrop());
    }

    /// <summary>Covers the current scene until <see cref="ActionFadeOut"/> uncovers it again.</summary>
    public Steps Cover()
    {
        if (SceneChangeInProgress) yield break;
        isOnlyCovered = true;
        yield return Start(CoverScreen());
    }

    private Steps CoverScreen()
    {
        SceneChangeInProgress = true;
        newFader ??= App.Current.Root.Add(new ScreenTransitionFader(transitionType));
        if (!newFader.CoversScreen) yield return newFader.ScreenTransition(ScreenState.BLOCKED);
    }

    /// <summary>
    /// Replaces the scene at once, without a transition. If the new one can't be created, the old one stays.
    /// </summary>
    public void Load(Scenes next)
    {
        var oldScene = activeScene;
        activeScene = next;
        SceneBase newScene;
        try
        {
            newScene = NodeFactory.Instance.Create<SceneBase>(sceneClasses[next])
                ?? throw new NotSupportedException($"There is no scene {next}");
        }
        catch
        {
            activeScene = oldScene;
            ActionFadeOut.Raise();
            throw;
        }
        currentScene?.Remove();
        currentScene = newScene;
        App.Current.Root.Add(newScene);
        if (next != Scenes.SplashScreen) PurchaseController.Instance.StartInit();
    }

    /// <summary>Uncovers the screen if a transition still covers it, as after a restart.</summary>
    public void ResetFader() => ActionFadeOut.Raise();

    /// <summary>Uncovers the new scene when it is ready.</summary>
    private void FadeOutFlow()
    {
        if (!SceneChangeInProgress || newFader == null) return;
        isOnlyCovered = false;
        Start(Uncover(newFader));
        newFader = null;
    }

    private Steps Uncover(ScreenTransitionFader fader)
    {
        yield return null;  // two frames, in which the new scene is arranged and begins to paint
        yield return null;
        yield return Wait.Until(() => !App.Current.HasPendingImages, MaxPaintingSeconds);
        preloadedScenery?.Remove();
        yield return fader.ScreenTransition(ScreenState.CLEAR);
        var finished = ActionFadeOutFinished;
        ActionFadeOutFinished = null;
        if (finished != null) Log.Guard(finished, this);
        SceneChangeInProgress = false;
        fader.Remove();
    }
}
