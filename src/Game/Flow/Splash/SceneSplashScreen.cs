namespace Zimoweave;

/// <summary>The first scene: it runs the steps of the start-up, and then lets the player into the game.</summary>
public sealed class SceneSplashScreen : SceneBase
{
    private readonly LoadingInteractionQueue interactions;
    private readonly LoadingBar progressBar = new();
    private readonly Label caption = new()
    {
        Height = 50, FontSize = 44, Color = Palette.Paper, Outline = Palette.Shade, OutlineWidth = 5,
    };
    private readonly Node foot;
    private int maxInteractions;

    public SceneSplashScreen()
    {
        interactions = new LoadingInteractionQueue(() => Start(Next()));
        foot = new Node { Layout = Layout.Column(16), Children = [caption, progressBar] };
        Children = [new SplashPicture { Foot = foot }];
    }

    protected override void BeforeStart() => ZimoSceneManager.Instance.ResetFader();

    /// <summary>While the player is asked something, nothing loads, and no bar looks out from under the card.</summary>
    protected override void AfterStart()
    {
        Listen(PopupManager.OnPopupFocusChanged, (_, isIn, _) => foot.FadeTo(isIn ? 0 : 1));
        Start(Begin());
    }

    /// <summary>The picture is on the screen before anything is read.</summary>
    private Steps Begin()
    {
        yield return null;
        progressBar.ShiftProgressSmooth(.5f);
        var player = Player;
        if (!App.Current.HasTime) yield return null;
        SessionManager.isFirstSession = !player.TCAccepted;
        ZimoLoadingInteraction.TryInit(() => LanguageController.Instance.Init);     // for the captions
        ZimoLoadingInteraction.TryInit(() => player.CheckAppVersion);
        foreach (var step in StartUp.LoadingSteps()) interactions.AddInteraction(step);
        maxInteractions = interactions.Count;
        Log.Guard(SplashLoadTracker.ReportAbandonedFromLastLaunch, this);
        Start(Next());
    }

    /// <summary>No frame does more than it has time for: the bar moves meanwhile.</summary>
    private Steps Next()
    {
        if (!App.Current.HasTime) yield return null;
        TryNextInteraction();
    }

    private void TryNextInteraction()
    {
        // It may run ahead by half: what was loaded meanwhile isn't waited for a second time.
        progressBar.ShiftProgressSmooth(1 - interactions.Count / (2f * maxInteractions));
        if (interactions.PeekNext() is ZimoLoadingInteraction { text.Length: > 0 } next)
            caption.Text = Text.Misc(next.text);
        SplashLoadTracker.Instance.OnNextStep(interactions.PeekNext());
        if (interactions.RunNext()) return;
        SplashLoadTracker.Instance.OnSplashFinished();
        Start(AdvanceWhenBarFull());
    }

    private Steps AdvanceWhenBarFull()
    {
        caption.Text = Text.Misc("loading_ready");
        progressBar.ShiftProgressSmooth(1);
        // Started anew, the game may be ready before this scene is uncovered: until then no other can follow.
        yield return Wait.Until(() =>
            progressBar.FillProgress >= 0.99f && !ZimoSceneManager.Instance.SceneChangeInProgress);
        var next = Scenes.LevelSelect;
        Log.Guard(() => next = StartUp.Destination(), this);            // who can't go on with a level has the map
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(next);
        var settings = Player.Settings;
        settings.firstInstallTriggered = false;
        settings.Save();
    }
}
