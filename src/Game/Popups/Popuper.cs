namespace Zimoweave;

/// <summary>
/// How a popup appears or disappears: at once, from or to one side, or by fading. FadeOverlay leaves the veil in place.
/// </summary>
public enum PopupDirection { None, Top, Bottom, Left, Right, Fade, FadeOverlay }

/// <summary>The transitions of a popup, and how much it darkens what is behind it.</summary>
public sealed class Popuper(PopupBase popup)
{
    /// <summary>The most frames to wait until the popup has been painted. A hidden window never paints it.</summary>
    private const int MaxPreparingFrames = 15;
    public const float SecondsOut = .16f;
    private const float SecondsIn = .24f, OneFrame = .001f;

    private Routine? transition;
    private Lease? mapCover;
    private bool isOpen;
    private double openedAt;
    /// <summary>
    /// True if the popup and another one that also fills the screen follow each other. Then it fades and doesn't slide.
    /// </summary>
    private bool staysInPlace;

    /// <summary>From where the popup moves in, and to where it moves out.</summary>
    public PopupDirection popupIn = PopupDirection.Bottom, popupOut = PopupDirection.Bottom;
    /// <summary>The opacity of the veil behind the popup; 0 for none.</summary>
    public float faderTransparency = 0.63f;
    /// <summary>The colour of the veil behind the popup.</summary>
    public Color veilColour = CardColours.Standard.Veil;
    /// <summary>True if the popup slides over another one and leaves the veil where it is.</summary>
    public bool slideOverPopup;
    /// <summary>
    /// True if the popup hides everything behind it. The map isn't drawn then, and no veil is needed.
    /// </summary>
    public bool fillsScreen
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsUnseen && popup.IsInTree) ChooseTransition();
            CoverMap();
            if (popup.IsInFront) PopupManager.Instance.Dim(popup);
        }
    }
    /// <summary>Raised when the popup has moved in, and when it has moved out.</summary>
    public readonly Signal OnEntryTransition = new(), OnExitTransition = new();

    public bool IsTransitioning { get; private set; }
    /// <summary>
    /// True if the popup hasn't been visible yet, because it is about to move in or waits for something.
    /// </summary>
    internal bool IsUnseen { get; private set; } = true;
    /// <summary>True if the popup has stood still for this many seconds.</summary>
    internal bool IsOpenFor(float duration) => isOpen && App.Current.RealTime >= openedAt + duration;
    internal bool LeavesFaderInPlace => slideOverPopup || popupOut == PopupDirection.FadeOverlay;

    public void DoTransitionIn()
    {
        ChooseTransition();
        Begin(popupIn, isEntering: true, SecondsIn);
    }

    /// <summary>
    /// Starts the transition out. A popup that fills the screen disappears at once; its picture stays until it is known
    /// what follows (see <see cref="PopupSnapshot" />).
    /// </summary>
    public void DoTransitionOut()
    {
        ChooseTransition();
        float duration = SecondsOut;
        bool canLeaveSnapshot = isOpen && fillsScreen && popupOut == PopupDirection.Bottom && !staysInPlace;
        if (canLeaveSnapshot && PopupSnapshot.Take(popup)) duration = OneFrame;
        Begin(IsUnseen ? PopupDirection.None : popupOut, isEntering: false, duration);
    }

    /// <summary>
    /// Decides whether the popup slides or fades. This is done just before each transition, because the popups beneath
    /// may have changed.
    /// </summary>
    private void ChooseTransition()
    {
        staysInPlace = fillsScreen
            && popup.Parent!.Children.Any(other => other.Order < popup.Order && FillsScreen(other));
        popup.WaitsForLateParts = staysInPlace;
    }

    private static bool FillsScreen(Node other) => other is PopupSnapshot { IsLeaving: false }
        or PopupBase { IsVisible: true, popuper: { isOpen: true, fillsScreen: true } };

    private void Begin(PopupDirection direction, bool isEntering, float duration)
    {
        transition?.End();
        isOpen = false;
        CoverMap();
        IsTransitioning = direction != PopupDirection.None;
        if (IsTransitioning) transition = popup.Start(Move(direction, isEntering, duration));
        else FinishTransition(direction, isEntering);
    }

    private Steps Move(PopupDirection direction, bool isEntering, float duration)
    {
        // A fade also runs while the game's time stands still.
        bool usesRealTime = isEntering && direction == PopupDirection.Fade;
        float elapsed = 0;
        while (elapsed < duration)
        {
            // A popup that fills the screen doesn't swing beyond its place, which would show what is behind it.
            var easeIn = fillsScreen ? Ease.Out : Ease.OutBack;
            ApplyTransition(direction, isEntering ? easeIn(elapsed / duration) : 1 - Ease.In(elapsed / duration));
            yield return null;
            for (int i = 0; isEntering && popup.IsPreparing && i < MaxPreparingFrames; i++) yield return null;
            float delta = usesRealTime ? App.Current.RealDelta : App.Current.Delta;
            elapsed += MathF.Min(delta, 1 / 30f);  // a slow first frame must not skip the animation
        }
        IsTransitioning = false;
        FinishTransition(direction, isEntering);
    }

    private void FinishTransition(PopupDirection direction, bool isEntering)
    {
        ApplyTransition(direction, isEntering ? 1 : 0);
        isOpen = isEntering;
        openedAt = App.Current.RealTime;
        CoverMap();
        if (isEntering)
        {
            PopupSnapshot.Clear(popup);
            OnEntryTransition.Raise();
        }
        else OnExitTransition.Raise();
    }

    private void CoverMap()
    {
        mapCover?.End();
        mapCover = isOpen && fillsScreen ? LevelsController.Instance?.HideBehind(popup) : null;
    }

    /// <summary>
    /// Puts the popup where it belongs at this part of a transition, from 0 (out of sight) to 1 (in its place).
    /// </summary>
    private void ApplyTransition(PopupDirection direction, float progress)
    {
        IsUnseen = progress <= 0;
        bool fades = direction is PopupDirection.Fade or PopupDirection.FadeOverlay;
        popup.Translation = staysInPlace ? default : CalculateCoordinates(direction) * (1 - progress);
        popup.Scale = fades ? 0.8f + 0.2f * progress : 1;
        bool isOpaque = !fades && !staysInPlace && direction != PopupDirection.None;
        popup.Opacity = isOpaque ? 1 : Math.Clamp(progress, 0, 1);
    }

    private Vector2 CalculateCoordinates(PopupDirection direction)
    {
        var screen = popup.Parent!.ActualSize;
        return direction switch
        {
            PopupDirection.Top => new(0, -screen.Y),
            PopupDirection.Bottom => new(0, screen.Y),
            PopupDirection.Left => new(-screen.X, 0),
            PopupDirection.Right => new(screen.X, 0),
            _ => default,
        };
    }
}
