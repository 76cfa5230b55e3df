namespace Zimoweave;

/// <summary>
/// Lets the player speed up an animation: <c>using var fast = new FastForward(this);</c>. After a tap or a key,
/// everything moves many times faster until this object ends. Nothing is skipped, so the animation itself needs no code
/// for it.
/// </summary>
public sealed class FastForward : Owner, IDisposable
{
    private readonly Node? show;
    private readonly float speedFactor;
    private readonly double startTime = App.Current.RealTime;
    private bool isHurried;

    /// <param name="show">The owner of the animation. This object ends with it at the latest.</param>
    public FastForward(Owner show, float times = 10)
    {
        this.show = show as Node;
        this.speedFactor = times;
        GameSpeed.Instance.Register(this);
        show.Own(this);
    }

    /// <summary>True if a tap or a key would speed up an animation now.</summary>
    public static bool IsPossible => GameSpeed.Instance.CanSpeedUp;

    /// <summary>
    /// True while no popup covers the animation. A popup over it, such as a gift, has its own speed and gets the
    /// touches.
    /// </summary>
    private bool IsUncovered => show is { OverlayOrder: > 0 } || PopupManager.Instance.popupStack.IsUncovered(show);

    public void Dispose() => End();

    protected override void OnEnd()
    {
        GameSpeed.Instance.Unregister(this);
        base.OnEnd();
    }

    /// <summary>
    /// Sets the speed of the game. The latest visible animation decides: it begins at normal speed, even if an earlier
    /// one was sped up.
    /// </summary>
    private sealed class GameSpeed : Owner
    {
        private readonly List<FastForward> animations = [];
        private float currentFactor = 1;
        /// <summary>True if the last click or key followed another one immediately.</summary>
        private bool wasQuickInput;

        public static GameSpeed Instance => App.Get<GameSpeed>();

        public GameSpeed()
        {
            Listen(App.Current.Input.AnyPress, _ => SpeedUp());
            Listen(App.Current.Input.KeyPressed, _ => SpeedUp());
            Listen(PopupManager.OnPopupFocusChanged, (_, _, _) =>
            {
                // an animation that a popup covers goes on at normal speed
                foreach (var show in animations) show.isHurried &= show.IsUncovered;
                Set();
            });
        }

        public bool CanSpeedUp => animations.Exists(show => show.IsUncovered);

        public void Register(FastForward show)
        {
            animations.Add(show);
            Set();
        }

        public void Unregister(FastForward show)
        {
            animations.Remove(show);
            Set();
        }

        /// <summary>
        /// Speeds up the visible animations. The second click of a double click doesn't speed up what the first one has
        /// started, but further clicks do.
        /// </summary>
        private void SpeedUp()
        {
            double? first = App.Current.Input.PreviousPressTime;
            bool isSecond = first != null && !wasQuickInput;
            foreach (var show in animations)
                show.isHurried |= show.IsUncovered && !(isSecond && show.startTime >= first);
            wasQuickInput = first != null;
            Set();
        }

        /// <summary>
        /// Changes the speed only if it has to be another one. Otherwise a speed that testers have set stays.
        /// </summary>
        private void Set()
        {
            var newest = animations.FindLast(show => show.IsUncovered);
            float factor = newest is { isHurried: true } ? newest.speedFactor : 1;
            if (factor == currentFactor) return;
            currentFactor = factor;
            App.Current.TimeScale = factor;
        }
    }
}
