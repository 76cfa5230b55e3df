namespace Zimoweave;

/// <summary>
/// Lets the player speed up an animation: <c>using var fast = new FastForward(this);</c>. After a tap or a key,
/// everything moves many times faster until this object ends. Nothing is skipped, so the animation itself needs no code
/// for it.
/// </summary>
public sealed class FastForward : Owner, IDisposable
{
    private readonly Node? show;
    private readonly float factor;
    private readonly double began = App.Current.RealTime;
    private bool isHurried;

    /// <param name="show">The owner of the animation. This object ends with it at the latest.</param>
    public FastForward(Owner show, float times = 10)
    {
        this.show = show as Node;
        this.factor = times;
        Pace.Instance.Follow(this);
        show.Own(this);
    }

    /// <summary>True if a tap or a key would speed up an animation now.</summary>
    public static bool IsPossible => Pace.Instance.IsFollowing;

    /// <summary>
    /// True while no popup covers the animation. A popup over it, such as a gift, has its own speed and gets the
    /// touches.
    /// </summary>
    private bool IsUncovered => show is { OverlayOrder: > 0 } || PopupManager.Instance.popupStack.IsUncovered(show);

    public void Dispose() => End();

    protected override void OnEnd()
    {
        Pace.Instance.Leave(this);
        base.OnEnd();
    }

    /// <summary>
    /// Sets the speed of the game. The latest visible animation decides: it begins at normal speed, even if an earlier
    /// one was sped up.
    /// </summary>
    private sealed class Pace : Owner
    {
        private readonly List<FastForward> shows = [];
        private float times = 1;
        /// <summary>True if the last click or key followed another one immediately.</summary>
        private bool goesOn;

        public static Pace Instance => App.Get<Pace>();

        public Pace()
        {
            Listen(App.Current.Input.AnyPress, _ => Hurry());
            Listen(App.Current.Input.KeyPressed, _ => Hurry());
            Listen(PopupManager.OnPopupFocusChanged, (_, _, _) =>
            {
                // an animation that a popup covers goes on at normal speed
                foreach (var show in shows) show.isHurried &= show.IsUncovered;
                Set();
            });
        }

        public bool IsFollowing => shows.Exists(show => show.IsUncovered);

        public void Follow(FastForward show)
        {
            shows.Add(show);
            Set();
        }

        public void Leave(FastForward show)
        {
            shows.Remove(show);
            Set();
        }

        /// <summary>
        /// Speeds up the visible animations. The second click of a double click doesn't speed up what the first one has
        /// started, but further clicks do.
        /// </summary>
        private void Hurry()
        {
            double? first = App.Current.Input.PreviousPressTime;
            bool isSecond = first != null && !goesOn;
            foreach (var show in shows) show.isHurried |= show.IsUncovered && !(isSecond && show.began >= first);
            goesOn = first != null;
            Set();
        }

        /// <summary>
        /// Changes the speed only if it has to be another one. Otherwise a speed that testers have set stays.
        /// </summary>
        private void Set()
        {
            float now = shows.FindLast(show => show.IsUncovered) is { isHurried: true } last ? last.factor : 1;
            if (now != times) App.Current.TimeScale = times = now;
        }
    }
}
