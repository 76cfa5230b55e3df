/*
 * Adds a button and a number field to the debug menu that start a timed level through Begin,
 * without the popup that normally offers it.
 */
namespace Zimoweave;

/// <summary>The buttons for timed levels in the debug menu.</summary>
public sealed class TimedDebugRows : DebugRows
{
    private static TimedLevelsSave Timed => Player.TimedLevels;

    public override void Fill(DebugPages pages)
    {
        pages.Dev.Button(62, "StartTimed Level", Begin);
        pages.Dev.Number(67, "Load custom timed level", level =>
        {
            _ = Require(TimedLevelsSave.LoadFile(level));
            // GetUnplayedLevel returns a waiting number above 0 without setting lastLevelPlayed,
            // which LoadTimedLevelModel reads.
            Timed.lastLevelPlayed = Timed.lastLevelLoadedBeforePlaying = level;
            Begin();
        });
    }

    internal static void Begin()
    {
        Timed.ForceTimedLevelLoad();
        Timed.GetUnplayedLevel();
        Game.LoadTimedLevelModel();
        Timed.LevelStarted();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
    }
}
