using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

/// <summary>
/// The strip beside the pet's button, with all tasks that the last levels have advanced. The ring of each task fills
/// up.
/// </summary>
public sealed class PetTaskStrip : Box
{
    private const float FillTime = .8f;
    private const int IconsPerRing = 8;
    private readonly (CircleProgressBar Ring, string Goal, float To)[] rings;
    private readonly float hiddenOffset;

    public PetTaskStrip(Care[] moved, bool onTheLeft)
    {
        var data = EventsManager.Get<RavudadeController>().PlayerData;
        this.MakePill(120);
        Loose = true;
        Padding = (14, 0);
        Layout = Layout.Row(12);
        Touchable = false;
        Order = -1;
        Anchor = onTheLeft ? Place.Left : Place.Right;
        Pivot = onTheLeft ? Place.Right : Place.Left;
        Offset = new(onTheLeft ? -24 : 24, 0);
        hiddenOffset = onTheLeft ? 60 : -60;
        rings = [.. moved.Select(care =>
        {
            var ring = new CircleProgressBar(94)
            {
                Thickness = 11, Children = [new Icon(data.GoalIcon(care), 50)],
            };
            ring.SetProgres(data.PreviousProgressOf(care));
            return (ring, data.GoalIcon(care), data.ProgressOf(care));
        })];
        foreach (var (ring, _, _) in rings) Add(ring);
    }

    public Steps FillUp()
    {
        yield return Tween(.3f, t =>
            (Translation, Opacity) = (new(hiddenOffset * (1 - t), 0), MathF.Min(1, t)), Ease.OutBack);
        foreach (var (ring, goal, to) in rings)
        {
            AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
            ring.ShiftProgress(to, duration: FillTime);
            Start(SprayIcons(ring, goal));
            yield return Wait.Seconds(FillTime + .05f);
            if (to >= 1) ring.Tween(.3f, t => ring.Scale = 1 + .2f * t, Ease.Punch(1));
        }
        yield return Wait.Seconds(.2f);
        yield return Tween(.25f, t => (Translation, Opacity) = (new(hiddenOffset * t, 0), 1 - t), Ease.In);
    }

    /// <summary>Lets small icons spray out of a ring while it fills.</summary>
    private static Steps SprayIcons(Node ring, string goal)
    {
        for (int i = 0; i < IconsPerRing; i++)
        {
            var bit = ring.Add(new Icon(goal, 36) { Loose = true, Touchable = false });
            var (up, aside) = MathF.SinCos(i * 2.4f);
            bit.Tween(.5f, t =>
            {
                bit.Translation = new Vector2(aside, up) * 84 * t;
                bit.Opacity = MathF.Min(1, 3 * (1 - t));
                if (t >= 1) bit.Remove();
            }, Ease.Out);
            yield return Wait.Seconds((FillTime - .5f) / IconsPerRing);
        }
    }
}
