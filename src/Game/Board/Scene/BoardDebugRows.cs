/*
 * Adds developer buttons that refill or reset the helpers, trigger one, or set up the board view
 * again.
 */
namespace Zimoweave;

/// <summary>Test buttons for hints and for the look of the current board.</summary>
public sealed class BoardDebugRows : DebugRows
{
    private const int DebugHelpersPerDay = 1000;

    /// <summary>
    /// Searched for on each use, so a button acts on the view present when it is pressed, not when
    /// the page was filled.
    /// </summary>
    private static BoardView View => Require(App.Current.Root.Find<BoardView>());

    public override void Fill(DebugPages pages)
    {
        var page = pages.Dev;
        page.Button(75, "1000 Helpers Per Day", () =>
        {
            Player.Levels.HardLevelHelpersLeft = DebugHelpersPerDay;
            Player.Levels.OtherLevelHelpersLeft = DebugHelpersPerDay;
        }, stays: true);
        page.Button(76, "Reset Helpers", Game.CheckResetHelper, stays: true);
        page.Button(84, "Activate Helper", () => Require(Game.tileManager?.helper).ActivateHelper());
        page.Button(86, "Reconfigure Camera", () => View.Reconfigure());
        page.Button(87, "Test bubble Render", () => View.Reconfigure());  // repaints the bubbles, too
    }
}
