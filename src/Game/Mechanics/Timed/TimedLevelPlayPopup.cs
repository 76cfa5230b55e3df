namespace Zimoweave;

/// <summary>
/// A timed level is due: play it for its box, or go on with the campaign. The same one waits until the player decides.
/// </summary>
public sealed class TimedLevelPlayPopup : PopupBase
{
    private static TimedLevelsSave Save => Game.playerInfo.TimedLevels;

    protected override Node Build()
    {
        Save.CheckTimedLevelValidity();
        int number = Save.GetUnplayedLevel();
        var level = new LevelModel();
        var file = TimedLevelsSave.File(number)
            ?? throw new InvalidOperationException($"There is no timed level {number}");
        level.Setup(file, GameMode.Timed);
        return new PopupCard(Text.Features("timed_level"))
        {
            Ribbon = { Tone = LevelPlayPopup.ToneOf(level) },
            Children =
            [
                new Node
                {
                    Width = Length.Fill, Height = 400,
                    Children =
                    [
                        new Zimo(330, Pose.Cheer) { Anchor = Place.Left, Offset = new(20, 10) },
                        new RewardBoxSkin(360) { Offset = new(120, 0) },
                        new Icon("stopwatch", 170) { Anchor = Place.Right, Offset = new(-10, 90) },
                    ],
                },
                new Label(Text.Features("timed_level_text")) { FontSize = 54, Lines = 0, Width = 760 },
                new Label(LevelPlayPopup.Describe(level)) { FontSize = 56 },
                .. LevelPlayPopup.FeatureTiles(level, except: LevelFeatures.Bomb),
                new BigButton(Text.Misc("play"), Play) { Name = "play", soundOnClick = AudioType.Play_button },
                new QuietButton(Text.Features("timed_level_skip"), Skip) { Name = "skip" },
            ],
        };
    }

    private void Play()
    {
        Game.LoadTimedLevelModel();
        Game.ClearMapInteractions();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Save.LevelStarted();
        Close(true);
    }

    private void Skip()
    {
        Save.ResetTimedCounter();
        Game.CancelTimedLevel();
        Game.LoadNextLevelModel();
        ChapterObject.refreshExternalUi.Raise();
        Save.LevelStarted();
        Close(true);
    }
}

/// <summary>Was it the time that ran out, or the lives?</summary>
public sealed record TimedLevelQuitParam(bool timeIsUp);

/// <summary>A timed level is lost. The way leads to the map.</summary>
public sealed class TimedLevelQuitPopup : PopupBase<TimedLevelQuitParam>
{
    public TimedLevelQuitPopup() => canBeClosed = false;

    protected override Node Build() => new PopupCard(Text.Features("timed_level_lost"), closes: false)
    {
        Ribbon = { Tone = Tone.Red },
        Children =
        [
            new Node
            {
                Width = Length.Fill, Height = 360,
                Children =
                [
                    new Zimo(340, Pose.Sorry) { Offset = new(-130, 0) },
                    new Icon(Param.timeIsUp ? "alarm-clock" : "broken-heart", 260) { Offset = new(170, 10) },
                ],
            },
            new Label(Text.Features(Param.timeIsUp ? "timed_level_lost_on_time" : "timed_level_lost_on_lives"))
            {
                FontSize = 54, Lines = 0, Width = 760,
            },
            new BigButton(Text.Misc("to_the_map"), BackButtonClose) { Name = "quit" },
        ],
    };

    public override void BackButtonClose()
    {
        var game = GameManager.Instance;
        game.levelStats.failReason = "time_is_up";
        game.EndGame(false, () => ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect));
        Close(true);
    }
}
