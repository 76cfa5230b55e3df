/*
 * Adds developer controls that open the hot streak popup and change the saved streak through
 * StreakController, so its listeners are told as well.
 */
namespace Zimoweave;

public sealed class StreakDebugRows : DebugRows
{
    private static StreakController Streak => StreakController.Instance;

    public override void Fill(DebugPages pages)
    {
        pages.Dev.Button(72, "show HS popup", () => Open(PopupType.HotStreak));
        pages.Dev.Button(89, "Reset Streak", () => Streak.ForceResetStreak(LevelOverContext.Unknown));
        pages.Dev.Number(90, "Force Set Streak", wins =>
        {
            // Stops a negative count before it is saved; zero is accepted.
            ArgumentOutOfRangeException.ThrowIfNegative(wins);
            Streak.ForceSetStreak(wins, LevelOverContext.Unknown);
        }, ignores: IsEmpty);
    }
}
