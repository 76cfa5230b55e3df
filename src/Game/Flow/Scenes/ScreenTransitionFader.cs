namespace Zimoweave;

/// <summary>
/// The transition between scenes: cells grow from one corner to the other until they cover the screen, and uncover it
/// the same way. If the next scene doesn't appear within 5 seconds, the player gets a button that reports the error and
/// uncovers the screen.
/// </summary>
public sealed class ScreenTransitionFader : Node
{
    private const int Columns = 8;
    /// <summary>
    /// The delay between the first cell and the last, as a multiple of the time that a cell takes to grow; and the time
    /// after which the change of scenes counts as stuck.
    /// </summary>
    private const float WaveSpread = 1.6f, SecondsUntilStuck = 5;
    private const string Blocker = "scene_transition";

    private readonly Color[] cellColours;
    private readonly BigButton BugReportButton = new(Text.Misc("transition_stuck"))
    {
        Tone = Tone.Blue, Width = 640, Anchor = Place.Bottom, Offset = new(0, -160), Active = false,
    };
    private Routine? stuckWatch;
    /// <summary>How far the cells cover the screen, from 0 to 1.</summary>
    private float coverage;
    private bool isUncovering;

    public static Signal TransitionStarted => Events<ScreenTransitionFader>.Get<Signal>();
    public static Signal TransitionFinished => Events<ScreenTransitionFader>.Get<Signal>();

    public ScreenTransitionFader(ZimoSceneManager.TransitionType type)
    {
        Size = Length.Fill;
        BlocksTouches = true;
        OverlayOrder = ScreenLayers.Transition;
        cellColours = type == ZimoSceneManager.TransitionType.continueLevel
            ? [new(0xFFFFCE6B), new(0xFFFFC658), new(0xFFFFD47D)]
            : [new(0xFF6CC4F5), new(0xFF62BDF2), new(0xFF78CBF8)];
        Add(BugReportButton).SetOnClickEvent(() => Start(ReportErrorAndUncover()));
    }

    /// <summary>True if the screen is completely covered and nothing moves.</summary>
    public bool CoversScreen => coverage >= 1;

    /// <summary>Covers the screen, or uncovers it.</summary>
    public Routine ScreenTransition(ScreenState state) => Start(Transition(state));

    private Steps Transition(ScreenState state)
    {
        stuckWatch ??= Start(WatchForHang());
        InputBlockerController.BlockInput(Blocker);
        TransitionStarted.Raise();
        isUncovering = state == ScreenState.CLEAR;
        // While this node uncovers the screen, it takes no touches: a click on the new scene would hit it, and the next
        // click at the same place would be ignored as a slip.
        Touchable = !isUncovering;
        if (!isUncovering) AudioManager.Instance.PlaySound(AudioType.UI_SceneChange);
        App.Current.Cover = null;
        using (new FastForward(this, 3))
            yield return Tween(.2f, t => { coverage = isUncovering ? 1 - t : t; Redraw(); }, Ease.Linear);
        App.Current.Cover = CoversScreen ? this : null;
        TransitionFinished.Raise();
        if (!isUncovering) yield break;
        stuckWatch.End();
        InputBlockerController.UnblockInput(Blocker);
    }

    private Steps WatchForHang()
    {
        yield return Wait.RealSeconds(SecondsUntilStuck);
        Log.Warn($"The change to {ZimoSceneManager.Instance.GetActiveScene()} hangs");
        InputBlockerController.ForceUnblock();
        BugReportButton.Active = true;
    }

    private Steps ReportErrorAndUncover()
    {
        BugReportButton.IsEnabled = false;
        SendErrorReport();
        yield return Wait.RealSeconds(1);
        BugReportButton.Active = false;
        ZimoSceneManager.Instance.ResetFader();
    }

    /// <summary>Sends all saved data, to help with the search for the error, and opens the support service.</summary>
    private static void SendErrorReport()
    {
        var server = WebServiceController.Instance;
        server.Request(server.SavePlayerCustomError(SaveSystem.GetAllData()));
        SupportDeskManager.Instance.OpenSupportDesk();
    }

    protected override void OnLeave()
    {
        App.Current.Cover = null;
        InputBlockerController.UnblockInput(Blocker);
    }

    protected override void Draw(Pen pen)
    {
        float cellSize = ActualSize.X / Columns;
        int rows = (int)MathF.Ceiling(ActualSize.Y / cellSize);
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < Columns; column++)
            {
                float distance = (column + row) / (float)(Columns + rows - 2);
                float delay = (isUncovering ? 1 - distance : distance) * WaveSpread;
                float growth = Math.Clamp(coverage * (1 + WaveSpread) - delay, 0, 1);
                if (growth <= 0) continue;
                float side = cellSize * Ease.Out(growth) + 1;
                float x = (column + .5f) * cellSize - side / 2, y = (row + .5f) * cellSize - side / 2;
                var box = Rect.Create(x, y, side, side);
                pen.Box(box, (1 - growth) * cellSize / 3, cellColours[(column * 7 + row * 5) % cellColours.Length]);
            }
    }
}
