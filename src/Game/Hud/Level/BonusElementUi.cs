namespace Zimoweave;

/// <summary>
/// Counters for the shells, bees, worms and slimes that the player frees in a level, and for jars of honey. Each
/// collected item flies to its counter.
/// </summary>
public sealed class BonusElementUi : Box
{
    /// <summary>The counters, by the name of their picture.</summary>
    private readonly Dictionary<string, IconWithText> counters = [];

    /// <summary>
    /// Raised when something on the board was freed, with the node from which it flies, an action to run when it has
    /// arrived, and its kind.
    /// </summary>
    public static Signal<Node, Action?, LevelFeatures> BonusElementEvent =>
        Events<BonusElementUi>.Get<Signal<Node, Action?, LevelFeatures>>();
    /// <summary>
    /// Raised when a live event collects an item in the level, with the node from which it flies (null: only show the
    /// count), its picture, and the new total.
    /// </summary>
    public static Signal<Node?, string, int> EventBonus => Events<BonusElementUi>.Get<Signal<Node?, string, int>>();
    /// <summary>Raised when a stored level is resumed: the items that were collected before are shown again.</summary>
    public static Signal UpdateStats => Events<BonusElementUi>.Get<Signal>();

    public BonusElementUi()
    {
        this.MakePill(84);
        Padding = (24, 0);
        Layout = Layout.Row(22);
        Opacity = 0;
    }

    protected override void OnEnter()
    {
        Listen(BonusElementEvent, PlayMidGameBonus);
        Listen(EventBonus, (start, picture, count) =>
        {
            if (start == null) Show(SetUiIcon(picture), count);
            else Fly(start, SetUiIcon(picture), count);
        });
        Listen(UpdateStats, Refresh);
    }

    private void PlayMidGameBonus(Node start, Action? onEnd, LevelFeatures feature)
    {
        if (Game.IsTutorial || !start.IsVisible)
        {
            onEnd?.Invoke();
            return;
        }
        Fly(start, SetUiIcon(PictureOf(feature)), null, onEnd);
    }

    /// <param name="count">The new total; null adds 1 when the item arrives.</param>
    private void Fly(Node start, IconWithText counter, int? count, Action? onEnd = null) =>
        WalletFlights.Instance.Fly(counter.iconImage.IconName, start.Center, counter.iconImage, () =>
        {
            Show(counter, count ?? counter.count + 1);
            counter.Pulse(.3f, growth: .3f);
            onEnd?.Invoke();
        });

    private static string PictureOf(LevelFeatures feature) => GameConstants.GetFeatureImage(feature) ?? "coin";

    /// <summary>
    /// Returns the counter for this picture. A new counter is added invisibly, so that it has its place in the row
    /// before the first item arrives.
    /// </summary>
    private IconWithText SetUiIcon(string picture)
    {
        if (counters.TryGetValue(picture, out var known)) return known;
        var counter = Add(new IconWithText(picture, 64) { Opacity = 0 });
        counters[picture] = counter;
        return counter;
    }

    private void Show(IconWithText counter, int count)
    {
        counter.SetText(count);
        counter.Opacity = 1;
        if (Opacity == 0) FadeIn(.25f);
    }

    private void Refresh()
    {
        foreach (var (kind, count, _) in Game.levelStats.Extras) Show(SetUiIcon(PictureOf(kind)), count);
    }
}
