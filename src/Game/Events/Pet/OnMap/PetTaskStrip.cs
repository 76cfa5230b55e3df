namespace Zimoweave;

/// <summary>
/// The strip to the right of the pet's button, with all tasks that the last levels have advanced. The ring of each task
/// fills up.
/// </summary>
public sealed class PetTaskStrip : Box
{
    /// <summary>How far to the side the strip is when it appears and disappears.</summary>
    private const float HiddenOffset = -60;
    private const float FillSeconds = .8f;
    private const int IconsPerRing = 8;
    private readonly (CircleProgressBar Ring, string Icon, float Progress)[] rings;

    public PetTaskStrip(Care[] advancedTasks)
    {
        var data = EventsManager.Get<RavudadeController>().PlayerData;
        this.MakePill(120);
        IgnoresLayout = true;
        Padding = (14, 0);
        Layout = Layout.Row(12);
        Touchable = false;
        Order = -1;
        Anchor = Place.Right;
        Pivot = Place.Left;
        Offset = new(24, 0);
        rings = [.. advancedTasks.Select(care =>
        {
            var ring = new CircleProgressBar(94)
            {
                Thickness = 11, Children = [new Icon(data.GetGoalIcon(care), 50)],
            };
            ring.SetProgres(data.GetPreviousProgress(care));
            return (ring, data.GetGoalIcon(care), data.GetProgress(care));
        })];
        foreach (var (ring, _, _) in rings) Add(ring);
    }

    public Steps FillUp()
    {
        yield return Tween(.3f, t =>
        {
            Translation = new(HiddenOffset * (1 - t), 0);
            Opacity = MathF.Min(1, t);
        }, Ease.OutBack);
        foreach (var (ring, icon, progress) in rings)
        {
            AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
            ring.ShiftProgress(progress, duration: FillSeconds);
            Start(SprayIcons(ring, icon));
            yield return Wait.Seconds(FillSeconds + .05f);
            if (progress >= 1) ring.Pulse(.3f, growth: .2f);
        }
        yield return Wait.Seconds(.2f);
        yield return Tween(.25f, t =>
        {
            Translation = new(HiddenOffset * t, 0);
            Opacity = 1 - t;
        }, Ease.In);
    }

    /// <summary>Lets small icons spray out of a ring while it fills.</summary>
    private static Steps SprayIcons(Node ring, string iconName)
    {
        for (int i = 0; i < IconsPerRing; i++)
        {
            var icon = ring.Add(new Icon(iconName, 36) { IgnoresLayout = true, Touchable = false });
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            icon.Tween(.5f, t =>
            {
                icon.Translation = new Vector2(cos, sin) * 84 * t;
                icon.Opacity = MathF.Min(1, 3 * (1 - t));
                if (t >= 1) icon.Remove();
            }, Ease.Out);
            yield return Wait.Seconds((FillSeconds - .5f) / IconsPerRing);
        }
    }
}
