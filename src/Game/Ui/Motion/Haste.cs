namespace Zimoweave;

/// <summary>
/// Who is in a hurry taps, or presses a key: until this ends, everything that moves goes many times as fast. Nothing is
/// left out and nothing changes its place, so whoever writes a show need not know of it:
/// <c>using var haste = new Haste(this);</c>
/// </summary>
public sealed class Haste : Owner, IDisposable
{
    private readonly Node? show;
    private readonly float times;
    private readonly double began = App.Current.RealTime;
    private bool isHurried;

    /// <param name="show">With it this ends at the latest.</param>
    public Haste(Owner show, float times = 10)
    {
        (this.show, this.times) = (show as Node, times);
        Pace.Instance.Follow(this);
        show.Own(this);
    }

    /// <summary>A key hurries something now.</summary>
    public static bool IsPossible => Pace.Instance.IsFollowing;

    /// <summary>What comes over it, as a gift does, goes at its own pace: touches there are meant for that.</summary>
    private bool IsSeen => show is { Lift: > 0 } || PopupManager.Instance.popupStack.ShowsInFront(show);

    public void Dispose() => End();

    protected override void OnEnd()
    {
        Pace.Instance.Leave(this);
        base.OnEnd();
    }

    /// <summary>
    /// How fast the game goes. Of the shows that are seen the latest says it: it begins at its own pace, however much
    /// another one was hurried.
    /// </summary>
    private sealed class Pace : Owner
    {
        private readonly List<Haste> shows = [];
        private float times = 1;
        /// <summary>The last click, or key, had followed another at once.</summary>
        private bool goesOn;

        public static Pace Instance => App.One<Pace>();

        public Pace()
        {
            Listen(App.Current.Input.AnyPress, _ => Hurry());
            Listen(App.Current.Input.KeyPressed, _ => Hurry());
            Listen(PopupManager.OnPopupFocusChanged, (_, _, _) =>
            {
                foreach (var show in shows) show.isHurried &= show.IsSeen;      // also what follows is looked at
                Set();
            });
        }

        public bool IsFollowing => shows.Exists(show => show.IsSeen);

        public void Follow(Haste show)
        {
            shows.Add(show);
            Set();
        }

        public void Leave(Haste show)
        {
            shows.Remove(show);
            Set();
        }

        /// <summary>
        /// Of a double click the second hurries nothing that the first has begun. Who clicks on and on is in a hurry.
        /// </summary>
        private void Hurry()
        {
            double? first = App.Current.Input.JustBefore;
            bool isSecond = first != null && !goesOn;
            foreach (var show in shows) show.isHurried |= show.IsSeen && !(isSecond && show.began >= first);
            goesOn = first != null;
            Set();
        }

        /// <summary>While nobody hurries, or ceases to, the speed that testers have set lasts.</summary>
        private void Set()
        {
            float now = shows.FindLast(show => show.IsSeen) is { isHurried: true } last ? last.times : 1;
            if (now != times) App.Current.TimeScale = times = now;
        }
    }
}
