namespace Zimoweave;

public enum PopupDirection { None, Top, Bottom, Left, Right, Fade, FadeOverlay }

/// <summary>The transitions of a popup, and how much it darkens what is behind it.</summary>
public sealed class Popuper(PopupBase popup)
{
    /// <summary>The most frames to wait until the popup has been painted. A hidden window never paints it.</summary>
    private const int MaxPreparingFrames = 15;
    public const float SecondsIn = .24f, SecondsOut = .16f;
    private const float OneFrame = .001f;

    private Routine? transition;
    private Lease? mapCover;
    private bool isOpen;
    private double openSince;
    /// <summary>
    /// True if the popup and another one that also fills the screen follow each other. Then it fades and doesn't slide.
    /// </summary>
    private bool staysInPlace;

    public PopupDirection popupIn = PopupDirection.Bottom, popupOut = PopupDirection.Bottom;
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
    public readonly Signal OnEntryTransition = new(), OnExitTransition = new();

    public bool IsTransitioning { get; private set; }
    /// <summary>
    /// True if the popup hasn't been visible yet, because it is about to move in or waits for something.
    /// </summary>
    internal bool IsUnseen { get; private set; } = true;
    /// <summary>True if the popup has stood still for this many seconds.</summary>
    internal bool IsOpenFor(float seconds) => isOpen && App.Current.RealTime >= openSince + seconds;
    internal bool LeavesFaderInPlace => slideOverPopup || popupOut == PopupDirection.FadeOverlay;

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

    public void DoTransitionIn()
    {
        ChooseTransition();
        Begin(popupIn, isIn: true, SecondsIn);
    }

    /// <summary>
    /// Starts the transition out. A popup that fills the screen disappears at once; its picture stays until it is known
    /// what follows (see <see cref="PopupSnapshot" />).
    /// </summary>
    public void DoTransitionOut()
    {
        ChooseTransition();
        bool leavesTrace = isOpen && fillsScreen && popupOut == PopupDirection.Bottom && !staysInPlace
            && PopupSnapshot.Take(popup);
        Begin(IsUnseen ? PopupDirection.None : popupOut, isIn: false, leavesTrace ? OneFrame : SecondsOut);
    }

    private void Begin(PopupDirection way, bool isIn, float seconds)
    {
        transition?.End();
        isOpen = false;
        CoverMap();
        IsTransitioning = way != PopupDirection.None;
        if (IsTransitioning) transition = popup.Start(Move(way, isIn, seconds));
        else FinishTransition(way, isIn);
    }

    private Steps Move(PopupDirection way, bool isIn, float seconds)
    {
        // a fade also runs while the game's time stands still
        bool usesRealTime = isIn && way == PopupDirection.Fade;
        float time = 0;
        while (time < seconds)
        {
            // no swing beyond its place, which would show what is behind it
            var arrive = fillsScreen ? Ease.Out : Ease.OutBack;
            ApplyTransition(way, isIn ? arrive(time / seconds) : 1 - Ease.In(time / seconds));
            yield return null;
            for (int i = 0; isIn && popup.IsPreparing && i < MaxPreparingFrames; i++) yield return null;
            float delta = usesRealTime ? App.Current.RealDelta : App.Current.Delta;
            time += MathF.Min(delta, 1 / 30f);                       // a slow first frame must not skip the animation
        }
        IsTransitioning = false;
        FinishTransition(way, isIn);
    }

    private void FinishTransition(PopupDirection way, bool isIn)
    {
        ApplyTransition(way, isIn ? 1 : 0);
        isOpen = isIn;
        openSince = App.Current.RealTime;
        CoverMap();
        if (isIn) PopupSnapshot.Clear(popup);
        (isIn ? OnEntryTransition : OnExitTransition).Raise();
    }

    private void CoverMap()
    {
        mapCover?.End();
        mapCover = isOpen && fillsScreen ? LevelsController.Instance?.HideBehind(popup) : null;
    }

    /// <summary>
    /// Puts the popup where it belongs at this part of a transition, from 0 (out of sight) to 1 (in its place).
    /// </summary>
    private void ApplyTransition(PopupDirection way, float at)
    {
        IsUnseen = at <= 0;
        bool fades = way is PopupDirection.Fade or PopupDirection.FadeOverlay;
        popup.Translation = staysInPlace ? default : CalculateCoordinates(way) * (1 - at);
        popup.Scale = fades ? 0.8f + 0.2f * at : 1;
        popup.Opacity = fades || staysInPlace || way == PopupDirection.None ? Math.Clamp(at, 0, 1) : 1;
    }

    private Vector2 CalculateCoordinates(PopupDirection way)
    {
        var screen = popup.Parent!.ActualSize;
        return way switch
        {
            PopupDirection.Top => new(0, -screen.Y),
            PopupDirection.Bottom => new(0, screen.Y),
            PopupDirection.Left => new(-screen.X, 0),
            PopupDirection.Right => new(screen.X, 0),
            _ => default,
        };
    }
}
