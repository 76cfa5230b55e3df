/*
 * Reports a screen recording together with the scene, level and lives at that moment. The public
 * constructor calls DescribeScreen once and hands the result to the private one, because the base
 * class needs three values from the same description.
 */
namespace Zimoweave;

/// <summary>The player has taken a screenshot or records the screen. Reports what was visible.</summary>
public sealed class ScreenshotTakenEvent : BaseAnalitycsEvent
{
    /// <summary>
    /// Level and Lives stay 0 except in the game scene, the one case that fills them in.
    /// </summary>
    private readonly record struct ScreenInfo(string Screen, int Level = 0, int Lives = 0);

    /// <param name="recordType">The kind of recording, as the operating system calls it.</param>
    public ScreenshotTakenEvent(string recordType) : this(recordType, DescribeScreen()) { }

    private ScreenshotTakenEvent(string recordType, ScreenInfo screen) : base("screenshot_taken",
        ("record_type", recordType), ("level", screen.Level), ("screen", screen.Screen),
        ("lives_left", screen.Lives)) { }

    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;

    private static ScreenInfo DescribeScreen()
    {
        try
        {
            // The first matching case wins, so the map with a popup must come before the plain
            // map, or the popup's name would never be reported.
            return ZimoSceneManager.Instance.GetActiveScene() switch
            {
                Scenes.SplashScreen => new("loading"),
                Scenes.LevelSelect when PopupManager.Instance.IsAnyPopupOpened() =>
                    new($"map_{PopupManager.Instance.GetCurrentPopupType()}"),
                Scenes.LevelSelect => new("map"),
                Scenes.GameScene => new("level", Game.levelStats.levelNumber, Game.livesCount),
                _ => new("Unknown"),
            };
        }
        catch (Exception e)
        {
            // A failure while looking at the scene or popup is logged and becomes the screen
            // "Error", so the event can still be created.
            Log.Error(e, "ScreenshotScreenLogic ERROR");
            return new("Error");
        }
    }
}
