/*
 * Adds debug buttons that start the endless event or a run, open the start popup, and log a sample
 * config.
 */
namespace Zimoweave;

public sealed class EndlessDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Button(33, "Start Endless Event", TestRuns.Start<NonStop>, stays: true);
        // Goes past the controller's StartRun, which takes the tickets, so a run begun here costs
        // none.
        pages.LiveOps.Button(48, "Start Endless level",
            () => Game.StartEndlessLevel(EventsManager.Get<EndlessEventController>().EventData));
        pages.LiveOps.Button(49, "Show Endless level START", () => Open(PopupType.EndlessEventStart));
        pages.Dev.Button(68, "Log nonstop event", () =>
        {
            var sample = TestRuns.Sample<NonStop>(fromLevel: 30, mark: "");
            sample.CategoryConditions = null;
            TestRuns.LogConfig(sample, "Nonstop: ");
        }, stays: true);
    }
}
