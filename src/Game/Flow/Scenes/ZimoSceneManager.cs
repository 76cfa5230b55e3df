namespace Zimoweave;

/// <summary>Changes scenes behind a transition, and knows which one is played.</summary>
public sealed partial class ZimoSceneManager : Owner
{
    public enum TransitionType { normal, continueLevel }

    private static readonly Dictionary<Scenes, string> classes = new()
    {
        [Scenes.SplashScreen] = "SceneSplashScreen",
        [Scenes.LevelSelect] = "SceneSelectLevel",
        [Scenes.GameScene] = "SceneGame",
        [Scenes.GameSceneZimodoku] = "SceneGameZimodoku",
        [Scenes.GameSceneZimoClash] = "SceneGameZimoClash",
    };

    /// <summary>So long a new scene is painted behind the cover, at most.</summary>
    private const float LongestPainting = 2;

    private SceneBase? scene;
    /// <summary>What takes longest in a level is painted while the screen is still being covered.</summary>
    private Node? ahead;
    private Scenes active;
    private ScreenTransitionFader? newFader;
    private bool isOnlyCovered;

    public static ZimoSceneManager Instance => App.One<ZimoSceneManager>();

    /// <summary>Raised by a new scene as soon as it may be seen: the transition uncovers it.</summary>
    public readonly Signal ActionFadeOut = new();

    /// <summary>Called once, when the running transition has uncovered the new scene.</summary>
    public Action? ActionFadeOutFinished;

    /// <summary>The look of the next change.</summary>
    public TransitionType transitionType;

    public bool SceneChangeInProgress { get; private set; }

    public ZimoSceneManager() => Listen(ActionFadeOut, FadeOutFlow);

    public Scenes GetActiveScene() => active;
    public string GetActiveSceneName() => active.ToString();
    public bool IsActiveScene(Scenes scene) => active == scene;
    /// <summary>For a system that tells of it.</summary>
    public static void ScreenshotDetected(string recordType) => new ScreenshotTakenEvent(recordType).Send();
    public bool IsOutOfGameScenes() => active is Scenes.LevelSelect or Scenes.SplashScreen;

    /// <summary>Covers the screen, puts the new scene in the place of the old one, and closes all popups.</summary>
    /// <param name="covered">Called when the old scene is out of sight, before the new one is made.</param>
    public void ChangeSceneWhenLoaded(Scenes scene, Action? covered = null) =>
        Start(LoadSceneAsync(scene, covered: covered));

    /// <summary>
    /// As <see cref="ChangeSceneWhenLoaded"/>, as a routine. A second change while one runs is dropped.
    /// </summary>
    public Steps LoadSceneAsync(Scenes next, Action? callback = null, Action? covered = null)
    {
        if (SceneChangeInProgress && !isOnlyCovered) yield break;
        isOnlyCovered = false;
        if (next == Scenes.GameScene) Log.Guard(PaintAhead, this);
        yield return Start(Close());
        var web = WebServiceController.Instance;
        if (next == Scenes.LevelSelect && covered == null && web.IsBehind) yield return web.Start(web.TakeNewsAlong());
        if (covered != null) Log.Guard(covered, this);
        InputBlockerController.ForceUnblock();                  // what the new scene blocks holds until it has entered
        Log.Guard(() => Load(next), this);
        PopupManager.Instance.Start(PopupManager.Instance.CloseAllPopups(null));
        callback?.Invoke();
    }

    private void PaintAhead()
    {
        ahead?.Remove();
        ahead = App.Current.Root.Add(SceneGame.PlaceAhead());
    }

    /// <summary>Covers the scene that stays, until <see cref="ActionFadeOut"/> uncovers it.</summary>
    public Steps Cover()
    {
        if (SceneChangeInProgress) yield break;
        isOnlyCovered = true;
        yield return Start(Close());
    }

    private Steps Close()
    {
        SceneChangeInProgress = true;
        newFader ??= App.Current.Root.Add(new ScreenTransitionFader(transitionType));
        if (!newFader.IsClosed) yield return newFader.ScreenTransition(ScreenState.BLOCKED);
    }

    /// <summary>
    /// Puts a scene on the screen at once, without a transition. If it can't be made, the old one stays.
    /// </summary>
    public void Load(Scenes next)
    {
        var before = active;
        active = next;
        SceneBase made;
        try
        {
            made = Templates.Instance.Make<SceneBase>(classes[next])
                ?? throw new NotSupportedException($"There is no scene {next}");
        }
        catch
        {
            active = before;
            ActionFadeOut.Raise();
            throw;
        }
        scene?.Remove();
        App.Current.Root.Add(scene = made);
        if (next != Scenes.SplashScreen) PurchaseController.Instance.StartInit();
    }

    /// <summary>Uncovers the screen if a transition was left from a restart.</summary>
    public void ResetFader() => ActionFadeOut.Raise();

    private void FadeOutFlow()
    {
        if (!SceneChangeInProgress || newFader == null) return;
        isOnlyCovered = false;
        Start(Uncover(newFader));
        newFader = null;
    }

    private Steps Uncover(ScreenTransitionFader fader)
    {
        yield return null;
        yield return null;
        double latest = App.Current.RealTime + LongestPainting;
        yield return Wait.Until(() => !App.Current.IsPainting || App.Current.RealTime > latest);
        ahead?.Remove();
        yield return fader.ScreenTransition(ScreenState.CLEAR);
        var finished = ActionFadeOutFinished;
        ActionFadeOutFinished = null;
        if (finished != null) Log.Guard(finished, this);
        SceneChangeInProgress = false;
        fader.Remove();
    }
}
