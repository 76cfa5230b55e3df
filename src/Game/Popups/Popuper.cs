namespace Zimoweave;

public enum PopupDirection { None, Top, Bottom, Left, Right, Fade, FadeOverlay }

/// <summary>How a popup comes and goes, and how much it dims what lies behind.</summary>
public sealed class Popuper(PopupBase popup)
{
    /// <summary>So many frames at most for painting it: a hidden window paints nothing.</summary>
    private const int Patience = 15;
    public const float SecondsIn = .24f, SecondsOut = .16f;
    private const float OneFrame = .001f;

    private Routine? moving;
    private Lease? covering;
    private bool isThere;
    private double thereSince;
    /// <summary>It comes over a place as large, or leaves it: one turns into the other, and nothing slides.</summary>
    private bool staysInPlace;

    public PopupDirection popupIn = PopupDirection.Bottom, popupOut = PopupDirection.Bottom;
    public float faderTransparency = 0.63f;
    /// <summary>The colour in which it dims it.</summary>
    public Color veil = Livery.Usual.Veil;
    /// <summary>It slides over another popup and leaves the veil as it is.</summary>
    public bool slideOverPopup;
    /// <summary>Nothing behind it is to be seen: meanwhile the map isn't drawn, and there is nothing to dim.</summary>
    public bool fillsScreen
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsUnseen && popup.InTree) ChooseWay();
            CoverMap();
            if (popup.IsInFront) PopupManager.Instance.Dim(popup);
        }
    }
    public readonly Signal OnEntryTransition = new(), OnExitTransition = new();

    public bool IsTransitioning { get; private set; }
    /// <summary>Nobody has seen it yet: it is on its way in, or waits for something before that.</summary>
    internal bool IsUnseen { get; private set; } = true;
    /// <summary>It has stood still for so many seconds.</summary>
    internal bool StandsFor(float seconds) => isThere && App.Current.RealTime >= thereSince + seconds;
    internal bool LeavesFader => slideOverPopup || popupOut == PopupDirection.FadeOverlay;

    /// <summary>Before anybody sees it come or go: what lies beneath may change meanwhile.</summary>
    private void ChooseWay() => popup.AwaitsAll = staysInPlace =
        fillsScreen && popup.Parent!.Children.Any(other => other.Order < popup.Order && IsPlace(other));
    private static bool IsPlace(Node other) => other is PopupTrace { IsLeaving: false }
        or PopupBase { Shown: true, popuper: { isThere: true, fillsScreen: true } };

    public void DoTransitionIn()
    {
        ChooseWay();
        Begin(popupIn, isIn: true, SecondsIn);
    }

    /// <summary>What fills the screen is gone at once: its picture waits for what follows, or goes out.</summary>
    public void DoTransitionOut()
    {
        ChooseWay();
        bool leavesTrace = isThere && fillsScreen && popupOut == PopupDirection.Bottom && !staysInPlace
            && PopupTrace.Leave(popup);
        Begin(IsUnseen ? PopupDirection.None : popupOut, isIn: false, leavesTrace ? OneFrame : SecondsOut);
    }

    private void Begin(PopupDirection way, bool isIn, float seconds)
    {
        moving?.End();
        isThere = false;
        CoverMap();
        IsTransitioning = way != PopupDirection.None;
        if (IsTransitioning) moving = popup.Start(Move(way, isIn, seconds));
        else End(way, isIn);
    }

    private Steps Move(PopupDirection way, bool isIn, float seconds)
    {
        bool real = isIn && way == PopupDirection.Fade;          // it comes also while the game's time stands still
        for (float time = 0; time < seconds;)
        {
            var arrive = fillsScreen ? Ease.Out : Ease.Settle;   // beyond its place one would see what lies behind
            Put(way, isIn ? arrive(time / seconds) : 1 - Ease.In(time / seconds));
            yield return null;
            for (int i = 0; isIn && popup.IsComing && i < Patience; i++) yield return null;
            float delta = real ? App.Current.RealDelta : App.Current.Delta;
            time += MathF.Min(delta, 1 / 30f);                       // a slow first frame skips nothing
        }
        IsTransitioning = false;
        End(way, isIn);
    }

    private void End(PopupDirection way, bool isIn)
    {
        Put(way, isIn ? 1 : 0);
        (isThere, thereSince) = (isIn, App.Current.RealTime);
        CoverMap();
        if (isIn) PopupTrace.Clear(popup);
        (isIn ? OnEntryTransition : OnExitTransition).Raise();
    }

    private void CoverMap()
    {
        covering?.End();
        covering = isThere && fillsScreen ? LevelsController.Instance?.Cover(popup) : null;
    }

    /// <summary>0: out of sight, 1: in its place.</summary>
    private void Put(PopupDirection way, float at)
    {
        IsUnseen = at <= 0;
        bool fades = way is PopupDirection.Fade or PopupDirection.FadeOverlay;
        popup.Shift = staysInPlace ? default : CalculateCoordinates(way) * (1 - at);
        popup.Scale = fades ? 0.8f + 0.2f * at : 1;
        popup.Opacity = fades || staysInPlace || way == PopupDirection.None ? Math.Clamp(at, 0, 1) : 1;
    }

    private Vector2 CalculateCoordinates(PopupDirection way)
    {
        var screen = popup.Parent!.Extent;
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
