namespace Zimoweave;

/// <summary>
/// A button in the corner that is only visible on the title screen. Holding it for a second opens the debug menu. It
/// blinks after an exception.
/// </summary>
internal sealed class HiddenDebugTool : Box
{
    private const float holdTime = 1, MovedAwayTime = 3.5f, VisibleOpacity = .5f;

    private bool isHolding;

    public HiddenDebugTool()
    {
        Name = "testers";
        Size = 110;
        Radius = 24;
        Fill = Palette.Ink;
        BlocksTouches = true;
        OverlayOrder = ScreenLayers.DebugTools;
        Anchor = Place.TopLeft;
        IgnoresLayout = true;
        ChangeOpacity();
    }

    private static bool IsTitle => ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen);
    public void ChangeOpacity() => Opacity = IsTitle ? VisibleOpacity : 0;

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Press) Start(HoldToOpen());
        isHolding = touch.Phase is TouchPhase.Press or TouchPhase.Drag;
        return true;
    }

    private Steps HoldToOpen()
    {
        if (IsTitle)
        {
            Opacity = 0;
            DebugTool.Instance.PersistentData.LoadingBlocked = true;
        }
        isHolding = true;
        for (float heldTime = 0; isHolding; heldTime += App.Current.Delta)
        {
            if (heldTime >= holdTime)
            {
                DebugTool.Instance.ToggleTestingTools();
                yield break;
            }
            yield return null;
        }
        // Moves away for a few seconds, so that the tester can touch what lies beneath.
        Translation = new(-400, 0);
        yield return Wait.Seconds(MovedAwayTime);
        Translation = default;
    }

    public void ShowAlert() => Start(Blink());

    private Steps Blink()
    {
        for (int i = 0; i < 5; i++)
        {
            Opacity = VisibleOpacity;
            yield return Wait.Seconds(.2f);
            Opacity = 0;
            yield return Wait.Seconds(.2f);
        }
    }
}
