/*
 * Chooses the timed level to offer and previews it from a model of its own, so the game's current
 * model stays as it is until a button is pressed. Play and Skip both clear the waiting number
 * through LevelStarted, so the next offer draws a new level.
 */
namespace Zimoweave;

/// <summary>
/// The popup that offers a timed level. The player can play it for its rewards, or go on with the campaign. The same
/// level is offered again until the player decides.
/// </summary>
public sealed class TimedLevelPlayPopup : PopupBase, ILevelStartPopup
{
    public LevelModel Level { get; } = new();

    private static TimedLevelsSave Save => Player.TimedLevels;

    protected override Node Build()
    {
        // Has to run before GetUnplayedLevel, which returns a waiting number without checking its
        // file; a number whose file is gone would end in the exception below.
        Save.CheckTimedLevelValidity();
        int number = Save.GetUnplayedLevel();
        var file = TimedLevelsSave.LoadFile(number)
            ?? throw new InvalidOperationException($"There is no timed level {number}");
        Level.Setup(file, GameMode.Timed);
        return new PopupCard(Text.Features("timed_level"))
        {
            Ribbon = { Tone = LevelPlayPopup.ToneOf(Level) },
            Children =
            [
                new SceneryWindow(CosmeticLoader.TimedScenery, 480,
                    new Zimo(330, ZimoPose.Cheer) { Anchor = Place.Left, Offset = new(40, 10) },
                    new RewardBoxSkin(360) { Offset = new(120, 0) },
                    new StandingIcon("stopwatch", 170) { Anchor = Place.Right, Offset = new(-30, 110) }),
                new Label(Text.Features("timed_level_text")) { FontSize = 54, MaxLines = 0, Width = 760 },
                new Label(LevelPlayPopup.Describe(Level)) { FontSize = 56 },
                new Node
                {
                    Width = Length.Fill, Layout = Layout.Wrap(LevelPlayPopup.TileGap),
                    Children = [.. LevelPlayPopup.MakeFeatureTiles(Level, except: LevelFeatures.Bomb)],
                },
                new BigButton(Text.Misc("play"), () => RunWhenSynced(Play))
                {
                    Name = "play", soundOnClick = AudioType.Play_button,
                },
                new QuietButton(Text.Features("timed_level_skip"), Skip) { Name = "skip" },
            ],
        };
    }

    private void Play()
    {
        // Loads by lastLevelPlayed, which GetUnplayedLevel set when it chose the level, and also
        // resets the counter.
        Game.LoadTimedLevelModel();
        Game.ClearMapInteractions();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Save.LevelStarted();
        Close(true);
    }

    private void Skip()
    {
        // With the counter at 0, TimeForATimedLevel stays false until at least one more level is
        // counted, so the campaign goes on.
        Save.ResetTimedCounter();
        Game.CancelTimedLevel();
        Game.LoadNextLevelModel();
        ChapterObject.refreshExternalUi.Raise();
        Save.LevelStarted();
        Close(true);
    }
}
