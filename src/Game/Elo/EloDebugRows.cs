/*
 * Fills the rating page of the debug menu and carries out its commands. Buttons that only show
 * something pass a text from EloReports to a popup. The commands that change ratings or levels go
 * through EloSystemController and Player, and then reload by way of the splash screen. Where the
 * controller can refuse a command, a popup names the conditions instead, and nothing is reloaded.
 */
namespace Zimoweave;

/// <summary>
/// The debug page for choosing levels by skill: shows the ratings, and sets the player's rating or the next level.
/// </summary>
public sealed class EloDebugRows : DebugRows
{
    /// <summary>
    /// The number of levels in the newcomer phase, and the level at which to test existing players if none is
    /// configured.
    /// </summary>
    private const int DefaultNewcomerWins = 5, FallbackExistingUserTestLevel = 1000;
    private const string InactiveHint =
        " - the system is not active for this player.\n\nIt needs the AB test on, the kill "
        + "switch off, and the player activated (which only happens on a fresh start).";

    private static EloSystemController Elo => EloSystemController.Instance;
    private static EloSystemPlayerData Data => SaveSystem.GetData<EloSystemPlayerData>();

    public override void Fill(DebugPages pages)
    {
        var page = pages.Elo;
        page.Button(2, "SIMPLE STATS", () => ShowText("Elo Simple Stats", EloReports.EloSimpleStatsText()));
        page.Button(3, "LAST RESULT", () => ShowText("Elo Last Result", EloReports.EloLastResultText()));
        page.Number(4, "Set player elo",
            elo => ReloadIf(TrySetPlayerElo(elo), "Could not set the elo" + InactiveHint), ignores: IsNotNumber);
        page.Number(5, "Open level number",
            level => ReloadIf(Elo.DebugServeLevel(level), "Could not open that level" + InactiveHint),
                ignores: IsNotNumber);
        page.Button(6, "SKIP NEWCOMER", SkipNewcomer);
        page.Button(7, "PREPARE EXISTING USER", PrepareForExistingUserEloTest);
        page.Button(8, "EXISTING USER TEST",
            () => ShowText("Elo Existing User Test", EloReports.EloExistingUserStatusText()));
        page.Button(9, "END ONBOARDING CHAIN", OnboardingEvents.EndOnboardingEventChain);
    }

    private static void ShowText(string title, string text) => DebugTool.Instance.ShowDebugPopup(title, text);

    /// <summary>
    /// The change has already been made or refused when this runs, since C# evaluates the argument
    /// before the call.
    /// </summary>
    private static void ReloadIf(bool isDone, string errorText)
    {
        if (isDone) Reload();
        else ShowText("Elo", errorText);
    }

    private static void Reload() => ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.SplashScreen);

    private static bool TrySetPlayerElo(int elo)
    {
        if (!Elo.DebugSetPlayerElo(elo)) return false;
        // Data is read only after the controller has accepted the value, so the log shows what is
        // stored now.
        Log.Info($"[Elo] elo set to {Data.PlayerElo} - next level {Data.ServedLevel} (elo {Data.ServedLevelElo}).");
        return true;
    }

    private static void SkipNewcomer()
    {
        // The argument is the level to be on, one more than the number passed: 5 passed levels put
        // the player on level 6.
        Player.DebugSetLevels(DefaultNewcomerWins + 1);
        Elo.DebugSkipNewcomer();
        Log.Info($"[Elo] newcomer skipped - {DefaultNewcomerWins} levels passed, now on level "
            + $"{DefaultNewcomerWins + 1}.");
        Reload();
    }

    private static void PrepareForExistingUserEloTest()
    {
        DebugTool.Instance.PersistentData.SetNewUserCohortOverride(false);
        // A missing config counts as 0, and the larger number wins: a configured 300 still gives
        // 1000, while 1500 gives 1500. The level set below is one higher, so that this many count
        // as passed.
        int level = Math.Max(Elo.Config?.ExistingUserMinLevel ?? 0, FallbackExistingUserTestLevel);
        Player.DebugSetLevels(level + 1);
        OnboardingEvents.EndOnboardingEventChain();
        // Must come before the reload, because the activation that follows it seeds the rating.
        Elo.DebugClearEloProgress();
        Log.Info($"[Elo] prepared for the existing user test - new user cohort off, level {Player.GetCurrentLevel()} "
            + $"(needs {level}), onboarding chain finished, elo progress cleared. Reloading to seed on activation. The "
            + "new user cohort stays forced off until 'New User Cohort' is set back to 'Server' in the dev menu.");
        Reload();
    }
}
