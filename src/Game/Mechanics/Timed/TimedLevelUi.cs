namespace Zimoweave;

/// <summary>
/// The time of a timed level in the top bar, and its box: it drops onto the board, waits at the side, and opens when
/// the level is won.
/// </summary>
public sealed class TimedLevelUi(TileManager board) : ClockBar
{
    protected override void OnEnter() => Listen(board.Made, () =>
    {
        if (Game.timedLevelObject is not { } timed) return;
        Show(timed.time, 0);
        Listen(timed.Begins, () => Start(Intro()));
        Listen(timed.Ticked, () =>
        {
            Show(timed.time, (float)timed.time / timed.initTime);
            if (timed.time is > 0 and <= Hurry) AudioManager.Instance.PlaySound(AudioType.Duel_Tick);
        });
        Listen(timed.Won, () => Start(OpenBox()));
    });

    // ---- the box
    private Node Stage => Up<SceneGame>()!;
    private RewardBoxSkin? rewardBoxAnim;

    private static readonly Vector2 corner = new(-100, 250);
    /// <summary>The box waits in the corner; so far away is the board.</summary>
    private Vector2 Board => new(-corner.X - Stage.Extent.X / 2, Stage.Extent.Y / 2 + 60 - corner.Y);

    private Steps Intro()
    {
        var box = rewardBoxAnim = Stage.Add(new RewardBoxSkin(420)
        {
            Touchable = false, Anchor = Place.TopRight, Pivot = Place.Center, Offset = corner,
        });
        yield return box.Tween(TimedLevelObject.DropTime,
            t => box.Shift = Board - new Vector2(0, 1500 * (1 - t)), Ease.Settle);
        Fly(box, toBoard: false);
        yield return Wait.Seconds(TimedLevelObject.FlightTime / 2);
        for (int number = 3; number > 0; number--)
        {
            var count = Stage.Add(new Label(number.ToString())
            {
                FontSize = 460, Weight = 800, Color = Palette.Sun, Touchable = false,
                Outline = Tone.Warm.Edge, OutlineWidth = 40,
            });
            yield return count.Tween(TimedLevelObject.CountdownTime / 3, t =>
            {
                count.Scale = Ease.Back(2)(Math.Min(1, t * 3));
                count.Opacity = Math.Min(1, (1 - t) * 4);
            }, Ease.Linear);
            count.Remove();
        }
    }

    private Tween Fly(Node box, bool toBoard) => box.Tween(TimedLevelObject.FlightTime, t =>
    {
        float near = toBoard ? t : 1 - t;
        (box.Shift, box.Scale) = (Board * near, .32f + .68f * near);
    }, Ease.InOut);

    private Steps OpenBox()
    {
        this.FadeOut(.3f);
        if (rewardBoxAnim is not { Ended: false } box) yield break;
        box.SetupBoxSkin(BoxesRank.Gold);
        yield return Wait.Seconds(TimedLevelObject.OpenTime - TimedLevelObject.FlightTime - .4f);
        yield return Fly(box, toBoard: true);
        yield return box.Tween(.4f, t => box.Turn = .1f * t, Ease.Punch(4));
        box.Remove();
    }
}
