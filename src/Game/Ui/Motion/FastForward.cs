namespace Zimoweave;

/// <summary>
/// Lets the player speed up an animation: <c>using var fast = new FastForward(this);</c>. After a tap or a key,
/// everything moves many times faster until this object ends. Nothing is skipped, so the animation itself needs no code
/// for it.
/// </summary>
public sealed class FastForward : Owner, IDisposable
{
    private readonly Node? animationOwner;
    private readonly float speedFactor;
    private readonly double startTime = App.Current.RealTime;
    private bool isSpedUp;

    /// <param name="owner">The owner of the animation. This object ends with it at the latest.</param>
    public FastForward(Owner owner, float speedFactor = 10)
    {
        this.animationOwner = owner as Node;
        this.speedFactor = speedFactor;
        GameSpeed.Instance.Register(this);
        owner.Own(this);
    }

    /// <summary>True if a tap or a key would speed up an animation now.</summary>
    public static bool IsPossible => GameSpeed.Instance.CanSpeedUp;

    /// <summary>
    /// True while no popup covers the animation. Nodes with an OverlayOrder lie above all popups. A popup over the
    /// animation, such as a gift, has its own speed and gets the touches.
    /// </summary>
    private bool IsUncovered => animationOwner is { OverlayOrder: > 0 }
        || PopupManager.Instance.popupStack.IsUncovered(animationOwner);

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
                foreach (var animation in animations)
                    if (!animation.IsUncovered) animation.isSpedUp = false;
                UpdateSpeed();
            });
        }

        public bool CanSpeedUp => animations.Exists(animation => animation.IsUncovered);

        public void Register(FastForward animation)
        {
            animations.Add(animation);
            UpdateSpeed();
        }

        public void Unregister(FastForward animation)
        {
            animations.Remove(animation);
            UpdateSpeed();
        }

        /// <summary>
        /// Speeds up the visible animations. The second click of a double click doesn't speed up what the first one has
        /// started, but further clicks do.
        /// </summary>
        private void SpeedUp()
        {
            double? previousPressTime = App.Current.Input.PreviousPressTime;
            bool isSecond = previousPressTime != null && !wasQuickInput;
            foreach (var animation in animations)
            {
                bool startedByFirst = isSecond && animation.startTime >= previousPressTime;
                if (animation.IsUncovered && !startedByFirst) animation.isSpedUp = true;
            }
            wasQuickInput = previousPressTime != null;
            UpdateSpeed();
        }

        /// <summary>
        /// Changes the speed only if it has to be another one, so that a speed that testers have set stays.
        /// </summary>
        private void UpdateSpeed()
        {
            var newest = animations.FindLast(animation => animation.IsUncovered);
            float factor = newest is { isSpedUp: true } ? newest.speedFactor : 1;
            if (factor == currentFactor) return;
            currentFactor = factor;
            App.Current.TimeScale = factor;
        }
    }
}
