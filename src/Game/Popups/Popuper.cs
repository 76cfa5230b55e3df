namespace Zimoweave;

public enum PopupDirection { None, Top, Bottom, Left, Right, Fade, FadeOverlay }

/// <summary>How a popup comes and goes, and how much it dims what lies behind.</summary>
public sealed class Popuper(PopupBase popup)
{
    /// <summary>So many frames at most for painting it: a hidden window paints nothing.</summary>
    private const int Patience = 15;

    private Routine? moving;
    private Lease? covering;
    private bool isThere;
    private double thereSince, filledUntil;

    public PopupDirection popupIn = PopupDirection.Bottom, popupOut = PopupDirection.Bottom;
    public float faderTransparency = 0.63f, SecondsIn = 0.24f, SecondsOut = 0.16f;
    /// <summary>The colour in which it dims it.</summary>
    public Color veil = Livery.Usual.Veil;
    /// <summary>It slides over another popup and leaves the veil as it is.</summary>
    public bool slideOverPopup;
    /// <summary>Nothing behind it is to be seen: meanwhile the map isn't drawn.</summary>
    public bool fillsScreen
    {
        get;
        set
        {
            if (field && !value) filledUntil = App.Current.RealTime;
            field = value;
            CoverMap();
        }
    }
    /// <summary>By something that has gone in this very moment: what comes now takes its place.</summary>
    internal bool WasFilled => filledUntil == App.Current.RealTime;
    public readonly Signal OnEntryTransition = new(), OnExitTransition = new();

    public bool IsTransitioning { get; private set; }
    /// <summary>It is on its way in, and nobody has seen it yet.</summary>
    internal bool IsUnseen { get; private set; }
    /// <summary>It has stood still for so many seconds.</summary>
    internal bool StandsFor(float seconds) => isThere && App.Current.RealTime >= thereSince + seconds;
    internal bool LeavesFader => slideOverPopup || popupOut == PopupDirection.FadeOverlay;

    public void DoTransitionIn() => Begin(popupIn, isIn: true);
    public void DoTransitionOut() => Begin(IsUnseen ? PopupDirection.None : popupOut, isIn: false);

    private void Begin(PopupDirection way, bool isIn)
    {
        moving?.End();
        isThere = false;
        CoverMap();
        IsTransitioning = way != PopupDirection.None;
        if (IsTransitioning) moving = popup.Start(Move(way, isIn));
        else End(way, isIn);
    }

    private Steps Move(PopupDirection way, bool isIn)
    {
        bool real = isIn && way == PopupDirection.Fade;          // it comes also while the game's time stands still
        float seconds = isIn ? SecondsIn : SecondsOut;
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
        popup.Shift = CalculateCoordinates(way) * (1 - at);
        popup.Scale = fades ? 0.8f + 0.2f * at : 1;
        popup.Opacity = fades || way == PopupDirection.None ? Math.Clamp(at, 0, 1) : 1;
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
