namespace Zimoweave;

/// <summary>
/// Counts the shells, bees, worms and slimes that the player frees in a level, and the jars of honey. Each flies here.
/// </summary>
public sealed class BonusElementUi : Box
{
    /// <summary>By picture.</summary>
    private readonly Dictionary<string, IconWithText> counters = [];

    /// <summary>Something was freed: from where it flies, and what happens when it is here.</summary>
    public static Signal<Node, Action?, LevelFeatures> BonusElementEvent =>
        Events<BonusElementUi>.Get<Signal<Node, Action?, LevelFeatures>>();
    /// <summary>
    /// From a live event: where one flies from (nowhere: they were here before), its picture, and how many there are now.
    /// </summary>
    public static Signal<Node?, string, int> EventBonus => Events<BonusElementUi>.Get<Signal<Node?, string, int>>();
    /// <summary>A level goes on that was left: what was freed before is shown again.</summary>
    public static Signal UpdateStats => Events<BonusElementUi>.Get<Signal>();

    public BonusElementUi()
    {
        this.MakePill(84);
        (Padding, Layout, Opacity) = ((24, 0), Layout.Row(22), 0);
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
        if (Game.IsTutorial || !start.Shown)
        {
            onEnd?.Invoke();
            return;
        }
        Fly(start, SetUiIcon(PictureOf(feature)), null, onEnd);
    }

    /// <param name="count">None: one more than there are when it arrives.</param>
    private void Fly(Node start, IconWithText counter, int? count, Action? onEnd = null) =>
        Flights.Instance.Fly(counter.iconImage.Picture, start.Center, counter.iconImage, () =>
        {
            Show(counter, count ?? counter.count + 1);
            counter.Tween(.3f, t => counter.Scale = 1 + .3f * t, Ease.Punch(1));
            onEnd?.Invoke();
        });

    private static string PictureOf(LevelFeatures feature) => GameConstants.GetFeatureImage(feature) ?? "coin";

    /// <summary>The counter of this kind. It takes its place before the first one arrives.</summary>
    private IconWithText SetUiIcon(string picture) => counters.TryGetValue(picture, out var counter)
        ? counter : counters[picture] = Add(new IconWithText(picture, 64) { Opacity = 0 });

    private void Show(IconWithText counter, int count)
    {
        counter.SetText(count);
        counter.Opacity = 1;
        if (Opacity == 0) this.FadeIn(.25f);
    }

    private void Refresh()
    {
        foreach (var (kind, count, _) in Game.levelStats.Extras) Show(SetUiIcon(PictureOf(kind)), count);
    }
}
