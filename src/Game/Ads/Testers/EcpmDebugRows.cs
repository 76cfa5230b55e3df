/*
 * Lets testers replace the eCPM of the first rewarded ad and switch two interstitial tests to a
 * locally built group B. A change of the override is stored in DebugSave, then the A/B enrollment
 * is checked again, and only then is the resulting state logged. The two toggles work differently:
 * they write the config of the test class directly and do not check the enrollment.
 */
using System.Globalization;

namespace Zimoweave;

/// <summary>
/// The rows of the debug menu about the eCPM of the player's first rewarded ad, and about the tests that depend on it.
/// </summary>
public sealed class EcpmDebugRows : DebugRows
{
    private static DebugSave DebugData => DebugTool.Instance.PersistentData;

    public override void Fill(DebugPages pages)
    {
        var page = pages.AdTests;
        page.Button(2, "Show ECPM And Ad Tests", () =>
            DebugTool.Instance.ShowDebugPopup("ECPM & Ad Tests", EcpmReport.AdTestsStateText()), stays: true);
        page.Text(3, "Set first ECPM override ($)", typed =>
        {
            // A comma is read as a decimal point, so "1,5" gives 1.5, while "1,234.5" becomes
            // "1.234.5" and fails to parse. The range check rejects zero, negative numbers, NaN
            // and infinity. Rejected text changes nothing, and an earlier override stays.
            if (float.TryParse(typed.Replace(',', '.'), CultureInfo.InvariantCulture, out float ecpm)
                && ecpm is > 0 and <= float.MaxValue)
                SetFirstEcpmOverride(new() { ECPM = ecpm, Network = "debug" });
        }, stays: true);
        page.Button(4, "Override First ECPM As None", () => SetFirstEcpmOverride(null), stays: true);
        // Removes the override itself. The row above instead keeps an override active whose value
        // is "no ad seen".
        page.Button(5, "Use Real First ECPM", () =>
        {
            DebugData.ClearFirstRewardedEcpmOverride();
            ReportOverride("removed");
        }, stays: true);
        // The row counts as on whenever a config is set, whoever set it. Switching it off sets
        // null and so drops that config too.
        page.Toggle(6, "IAA Pacing Test Group B", InterstitialIaaPacingTest.IaaInterstitials != null, isOn =>
        {
            InterstitialIaaPacingTest.IaaInterstitials = isOn ? new() { Configs = [DebugGroupBInterstitials()] } : null;
            Log.Error($"[AdTests] IAA pacing group B config {(isOn ? "on" : "off")}");
        }, stays: true);
        page.Toggle(7, "Hybrid ECPM Test Group B", InterstitialHybridEcpmTest.HybridInterstitials != null, isOn =>
        {
            InterstitialHybridEcpmTest.HybridInterstitials = isOn ? MakeHybridTestConfig() : null;
            Log.Error($"[AdTests] Hybrid eCPM group B config {(isOn ? "on" : "off")}");
        }, stays: true);
    }

    /// <param name="firstEcpm">The eCPM to use instead of the real one. Null if the player should count as having
    /// seen no ad.</param>
    private static void SetFirstEcpmOverride(ECPMRecord? firstEcpm)
    {
        DebugData.SetFirstRewardedEcpmOverride(firstEcpm);
        ReportOverride("set");
    }

    private static void ReportOverride(string change)
    {
        // Has to follow the change of the override and come before the log, so that enrollment is
        // judged by the new eCPM and the line shows the outcome.
        ABTestController.Instance.RecheckEnrollment();
        Log.Error($"[eCPM] override {change} | {EcpmReport.EcpmStateLine()}");
    }

    /// <summary>
    /// Builds new objects on each call, so MakeHybridTestConfig can change its copy without
    /// affecting the pacing test.
    /// </summary>
    private static InterstitialEcpmRange DebugGroupBInterstitials() => new()
    {
        MinLevel = 8, MinSecondsInGame = 600, SessionResumeGraceSeconds = 300, CooldownAfterRewarded = 180,
        DayZeroFirstSession = new() { DailyCap = 2, SessionCap = 2, Cooldown = 300 },
        DayZeroOtherSessions = new() { DailyCap = 5, Cooldown = 180 },
        DayOnePlusSessions = new() { DailyCap = 15, Cooldown = 180 },
    };

    /// <summary>Players with the highest eCPM get no interstitials in the first hours.</summary>
    private static InterstitialTestConfig MakeHybridTestConfig()
    {
        // Starts from the values of the pacing test and changes two: the grace after a resumed
        // session goes from 300 to 0 seconds, and the cooldown of the first session from 300 to
        // 180.
        var otherPlayers = DebugGroupBInterstitials();
        otherPlayers.SessionResumeGraceSeconds = 0;
        otherPlayers.DayZeroFirstSession!.Cooldown = 180;
        return new() { Configs = [new() { BlockInterstitials = true, MinEcpm = 250, ActiveHours = 5 }, otherPlayers] };
    }
}
