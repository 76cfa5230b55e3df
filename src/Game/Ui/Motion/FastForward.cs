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
    /// <summary>True after a tap or a key, until a popup covers the animation.</summary>
    private bool isSpedUp;

    /// <param name="owner">The owner of the animation. This object ends with it at the latest.</param>
    public FastForward(Owner owner, float speedFactor = 10)
    {
        animationOwner = owner as Node;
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
    /// Sets the speed of the game. If several animations run, the latest one that no popup covers decides: it begins at
    /// normal speed, even if an earlier one was sped up.
    /// </summary>
    private sealed class GameSpeed : Owner
    {
        /// <summary>The running animations, in the order in which they began.</summary>
        private readonly List<FastForward> animations = [];
        private float currentFactor = 1;
        /// <summary>True if the last click or key followed another one immediately.</summary>
        private bool wasQuickInput;

        public static GameSpeed Instance => App.Get<GameSpeed>();

        public GameSpeed()
        {
            Listen(App.Current.Input.AnyPress, _ => SpeedUp());
            Listen(App.Current.Input.KeyPressed, _ => SpeedUp());
            Listen(PopupManager.OnPopupFocusChanged, (_, _, _) => SlowDownCovered());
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

        private void SpeedUp()
        {
            double? firstClickTime = TakeFirstClickTime();
            foreach (var animation in animations)
            {
                bool hasJustBegun = animation.startTime >= firstClickTime;
                if (animation.IsUncovered && !hasJustBegun) animation.isSpedUp = true;
            }
            UpdateSpeed();
        }

        /// <summary>
        /// If this is the second click of a double click, returns the time of the first one. What that click has
        /// started isn't sped up by the second, but by further clicks.
        /// </summary>
        private double? TakeFirstClickTime()
        {
            double? previousTime = App.Current.Input.PreviousPressTime;  // null if it was too long ago
            bool isSecond = !wasQuickInput;
            wasQuickInput = previousTime != null;
            return isSecond ? previousTime : null;
        }

        private void SlowDownCovered()
        {
            foreach (var animation in animations) animation.isSpedUp &= animation.IsUncovered;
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
