namespace Zimoweave.Gallery;

/// <summary>What only testers see.</summary>
internal sealed class Testers : Page
{
    public Testers()
    {
        Play("testers sections", host => Open(host, 0));
        Play("testers liveops", host => Open(host, 3));
        Play("testers in level", host =>
        {
            Open(host, 0);
            DebugTool.Instance.ToggleShowLevelStats();
            DebugTool.Instance.ToggleShowFps();
            host.Run(1);
        });
    }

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
