using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

/// <summary>The tasks that the last levels have brought on: each fills up before the player's eyes.</summary>
public sealed class PetTaskStrip : Box
{
    private const float FillTime = .8f;
    private readonly (CircleProgressBar Ring, float To)[] rings;
    private readonly float away;

    public PetTaskStrip(Care[] moved, bool onTheLeft)
    {
        var data = EventsManager.Get<RavudadeController>().PlayerData;
        this.MakePill(120);
        (Loose, Padding, Layout, Touchable, Order) = (true, (14, 0), Layout.Row(12), false, -1);
        (Anchor, Pivot) = onTheLeft ? (Place.Left, Place.Right) : (Place.Right, Place.Left);
        Offset = new(onTheLeft ? -24 : 24, 0);
        away = onTheLeft ? 60 : -60;
        rings = [.. moved.Select(care =>
        {
            var ring = new CircleProgressBar(94)
            {
                Thick = 11, Children = [new Icon(data.Goal(care), 50)],
            };
            ring.SetProgres(data.PreviouslyDone(care));
            return (ring, data.Done(care));
        })];
        foreach (var (ring, _) in rings) Add(ring);
    }

    public Steps FillUp()
    {
        yield return Tween(.3f, t => (Shift, Opacity) = (new(away * (1 - t), 0), MathF.Min(1, t)), Ease.Settle);
        foreach (var (ring, to) in rings)
        {
            AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
            ring.ShiftProgress(to, duration: FillTime);
            yield return Wait.Seconds(FillTime + .05f);
            if (to >= 1) ring.Tween(.3f, t => ring.Scale = 1 + .2f * t, Ease.Punch(1));
        }
        yield return Wait.Seconds(.2f);
        yield return Tween(.25f, t => (Shift, Opacity) = (new(away * t, 0), 1 - t), Ease.In);
    }
}
