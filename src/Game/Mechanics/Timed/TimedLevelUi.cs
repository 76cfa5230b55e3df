namespace Zimoweave;

/// <summary>
/// Shows the time of a timed level in the top bar, and the box with its rewards. The box drops onto the board, waits at
/// the side, and opens when the level is won.
/// </summary>
public sealed class TimedLevelUi(TileManager board) : ClockBar
{
    /// <summary>The box with the rewards, while it is visible.</summary>
    private RewardBoxSkin? rewardBoxAnim;
    /// <summary>1 if the box is on the board, 0 if it is at its waiting place.</summary>
    private float boardProgress = 1;

    protected override void OnEnter() => Listen(board.Built, () =>
    {
        if (Game.timedLevelObject is not { } timed) return;
        Show(timed.time, 0);
        Listen(timed.IntroStarted, () => Start(Intro()));
        Listen(timed.Ticked, () =>
        {
            Show(timed.time, (float)timed.time / timed.initTime);
            if (timed.time is > 0 and <= HurrySeconds) AudioManager.Instance.PlaySound(AudioType.Duel_Tick);
        });
        Listen(timed.Won, () => Start(OpenBox()));
    });

    // ---- the box
    private SceneGame LevelScene => Up<SceneGame>()!;

    /// <summary>
    /// Where the box waits, measured from the upper right corner, and its scale there. In a wide window, that is the
    /// middle of the column beside the board.
    /// </summary>
    private (Vector2 Position, float Scale) WaitingPlace
    {
        get
        {
            if (LevelScene.ZimoColumnWidth == 0) return (new(-100, 250), .32f);
            return (new(GameCanvasManager.Current!.Center.X - LevelScene.ActualSize.X, 200), .45f);
        }
    }

    /// <summary>The way from the box's waiting place to the board.</summary>
    private Vector2 PathToBoard =>
        new Vector2(-LevelScene.ActualSize.X / 2, LevelScene.ActualSize.Y / 2 + 60) - WaitingPlace.Position;

    private Steps Intro()
    {
        var box = LevelScene.Add(new RewardBoxSkin(420)
        {
            Touchable = false, Anchor = Place.TopRight, Pivot = Place.Center, Offset = WaitingPlace.Position,
        });
        rewardBoxAnim = box;
        yield return box.Tween(TimedLevelObject.DropTime,
            t => box.Translation = PathToBoard - new Vector2(0, 1500 * (1 - t)), Ease.OutBack);
        Fly(box, toBoard: false);
        yield return Wait.Seconds(TimedLevelObject.FlightTime / 2);
        for (int number = 3; number > 0; number--)
        {
            AudioManager.Instance.PlaySound(AudioType.Duel_Tick);
            var digit = LevelScene.Add(new Label(number.ToString())
            {
                FontSize = 460, Weight = 800, Colour = Palette.Sun, Touchable = false,
                OutlineColour = Tone.Warm.Edge, OutlineWidth = 40,
            });
            yield return digit.Tween(TimedLevelObject.CountdownTime / 3, t =>
            {
                digit.Scale = Ease.Back(2)(Math.Min(1, t * 3));
                digit.Opacity = Math.Min(1, (1 - t) * 4);
            }, Ease.Linear);
            digit.Remove();
        }
    }

    private Tween Fly(Node box, bool toBoard) => box.Tween(TimedLevelObject.FlightTime, t =>
    {
        boardProgress = toBoard ? t : 1 - t;
        PlaceBox(box);
    }, Ease.InOut);

    private void PlaceBox(Node box)
    {
        var (position, scale) = WaitingPlace;
        box.Offset = position;
        box.Translation = PathToBoard * boardProgress;
        box.Scale = scale + (1 - scale) * boardProgress;
    }

    /// <summary>Keeps the box at its waiting place when the window changes.</summary>
    protected override void Update(float delta)
    {
        if (boardProgress == 0 && rewardBoxAnim is { Ended: false } box) PlaceBox(box);
    }

    private Steps OpenBox()
    {
        FadeOut(.3f);
        var box = rewardBoxAnim;
        if (box == null || box.Ended) yield break;
        box.SetupBoxSkin(BoxesRank.Gold);
        yield return Wait.Seconds(TimedLevelObject.OpenTime - TimedLevelObject.FlightTime - .4f);
        yield return Fly(box, toBoard: true);
        yield return box.Shake(.4f, angle: .1f);
        box.Remove();
    }
}
