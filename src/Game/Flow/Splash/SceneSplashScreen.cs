namespace Zimoweave;

/// <summary>The first scene. It runs the steps of the start-up, and then opens the game.</summary>
public sealed class SceneSplashScreen : SceneBase
{
    private readonly LoadingInteractionQueue interactions;
    private readonly LoadingBar progressBar = new();
    private readonly Label caption = new()
    {
        Height = 50, FontSize = 44, Colour = Palette.Paper, OutlineColour = Tone.Blue.Rim, OutlineWidth = 5,
    };
    /// <summary>The player's shortened id and the version, for questions to the support team.</summary>
    private readonly Label playerLabel =
        new() { Height = 34, FontSize = 28, Colour = Palette.Paper, IsPlainText = true };
    private readonly Node footer;
    private int maxInteractions;

    /// <summary>True once all steps have ended. The next scene follows as soon as the bar is full.</summary>
    public bool loadingFinished { get; private set; }

    public SceneSplashScreen()
    {
        interactions = new LoadingInteractionQueue(() => Start(RunNextStep()));
        footer = new Node { Layout = Layout.Column(16), Children = [caption, progressBar, playerLabel] };
        Children = [new SplashPicture { Footer = footer }];
    }

    protected override void BeforeStart() => ZimoSceneManager.Instance.ResetFader();

    /// <summary>Hides the loading bar while a popup is open, because nothing loads then.</summary>
    protected override void AfterStart()
    {
        Listen(PopupManager.OnPopupFocusChanged,
            (frontPopup, _, _) => footer.FadeTo(frontPopup == PopupType.None ? 1 : 0));
        Start(StartLoading());
    }

    /// <summary>Shows the picture first, and begins to load after that.</summary>
    private Steps StartLoading()
    {
        yield return null;
        var player = Player;
        string id = MyPlayer.ShortenId(player.UniqueID);
        playerLabel.Text = (id == "" ? "" : $"ID: {id}   ") + "v" + Util.GetAppVersion;
        if (!App.Current.HasTimeLeft) yield return null;
        SessionManager.isFirstSession = !player.TCAccepted;
        ZimoLoadingInteraction.TryInit(() => LanguageController.Instance.Init);  // needed for the captions
        ZimoLoadingInteraction.TryInit(() => player.CheckAppVersion);
        foreach (var step in StartUp.LoadingSteps()) interactions.AddInteraction(step);
        maxInteractions = interactions.Count;
        Log.Guard(SplashLoadTracker.ReportAbandonedFromLastLaunch, this);
        Start(RunNextStep());
    }

    /// <summary>
    /// Runs the next step, but in the next frame if this one has no time left, so that the bar keeps moving.
    /// </summary>
    private Steps RunNextStep()
    {
        if (!App.Current.HasTimeLeft) yield return null;
        TryNextInteraction();
    }

    private void TryNextInteraction()
    {
        progressBar.ShiftProgressSmooth(1 - (float)interactions.Count / maxInteractions);
        var next = interactions.PeekNext() as ZimoLoadingInteraction;
        caption.Text = next?.text is { Length: > 0 } key ? Text.Misc(key) : "";
        if (next != null) Log.Info("Loading: " + caption.Text);
        Log.Guard(() => SplashLoadTracker.Instance.OnNextStep(next), this);
        if (interactions.RunNext()) return;
        Log.Guard(SplashLoadTracker.Instance.OnSplashFinished, this);
        loadingFinished = true;
        Start(AdvanceWhenBarFull());
    }

    private Steps AdvanceWhenBarFull()
    {
        caption.Text = Text.Misc("loading_ready");
        progressBar.ShiftProgressSmooth(1);
        // After a restart, loading may end before this scene is uncovered. The next scene can't follow until then.
        yield return Wait.Until(() =>
            progressBar.FillProgress >= 0.99f && !ZimoSceneManager.Instance.SceneChangeInProgress);
        Log.Info("Loading: AdvanceToNextScene");
        var next = Scenes.LevelSelect;
        Log.Guard(() => next = StartUp.Destination(), this);  // if the level can't be continued, the map opens
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(next);
        var settings = Player.Settings;
        settings.firstInstallTriggered = false;
        settings.Save();
    }
}
