/*
 * Registers one state for each tester section, and three more that go on from an opened section.
 * Each state calls Open first and then takes its own steps in the same host.
 */
namespace Zimoweave.Gallery;

/// <summary>The screens that only testers can open.</summary>
internal sealed class Testers : Page
{
    /// <summary>
    /// The position of a name is the section number that Open receives: "sections" is 0 and "ads"
    /// is 12, the number the report state uses. A name put in between shifts all later ones.
    /// </summary>
    private static readonly string[] pages =
    [
        "sections", "currencies", "utility", "liveops", "leaderboard", "achievements", "quests", "daily gift", "dev",
        "matchmaking", "elo", "collection", "ads",
    ];

    public Testers()
    {
        foreach (var (i, name) in pages.Index()) Play("testers " + name, host => Open(host, i));
        Play("testers typed", host =>
        {
            Open(host, 0);
            foreach (var key in (Key[])[Key.R, Key.A, Key.C, Key.E]) host.App.Input.Press(key);
            host.Run(.5f);
        });
        Play("testers report", host =>
        {
            Open(host, 12);
            host.App.Root.Find<Button>("Show ECPM And Ad Tests")!.OnTap!();
            host.Run(.5f);
        });
        Play("testers in level", host =>
        {
            Open(host, 0);
            DebugTool.Instance.ToggleShowLevelStats();
            DebugTool.Instance.ToggleShowFps();
            host.Run(1);
        });
    }

    /// <summary>
    /// The warning is logged before "Log" is tapped, so it already exists by then.
    /// </summary>
    private static void Open(HeadlessHost host, int section)
    {
        (DebugLogger.GetDebugSettings().Unlocked, DebugLogger.GetDebugSettings().IsDebugActive) = (true, true);
        host.App.Root.Add(new Backdrop());
        DebugTool.Instance.ToggleTestingTools();
        Log.Warn("A warning");
        DebugTool.Instance.LoadTestMethods(section);
        host.App.Root.Find<Button>("Log")!.OnTap!();
        host.Run(.5f);
    }
}
