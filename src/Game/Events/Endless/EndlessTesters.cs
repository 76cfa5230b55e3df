/*
 * Gives testers buttons that start the endless event or a run, open the start popup, and pass a
 * sample config to TestRuns.Tell.
 */
namespace Zimoweave;

public sealed class EndlessTesters : TestersRows
{
    public override void Fill(TestersPages pages)
    {
        pages.LiveOps.Button(33, "Start Endless Event", TestRuns.Start<NonStop>, stays: true);
        // Takes no tickets, as StartRun isn't called; without an event, the defaults in NonStop
        // apply.
        pages.LiveOps.Button(48, "Start Endless level",
            () => Game.StartEndlessLevel(EventsManager.Get<EndlessEventController>().EventData));
        pages.LiveOps.Button(49, "Show Endless level START", () => Open(PopupType.EndlessEventStart));
        pages.Dev.Button(68, "Log nonstop event", () =>
        {
            var sample = TestRuns.Sample<NonStop>(fromLevel: 30, mark: "");
            sample.CategoryConditions = null;
            TestRuns.Tell(sample, "Nonstop: ");
        }, stays: true);
    }
}
