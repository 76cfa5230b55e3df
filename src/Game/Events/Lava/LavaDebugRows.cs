/*
 * Adds debug buttons that drive the lava event without playing levels. Some change the run through
 * the methods that real play uses; the others log data or open a popup whatever state the run is
 * in. Event and Data are looked up anew at each use, so a click works on the current record.
 */
using Newtonsoft.Json;

namespace Zimoweave;

public sealed class LavaDebugRows : DebugRows
{
    private static LavaEventController Event => EventsManager.Get<LavaEventController>();
    private static LavaEventPlayerData Data => Event.PlayerData;

    public override void Fill(DebugPages pages)
    {
        pages.Utility.Button(5, "Reset simulation", () =>
        {
            if (Event.EventData == null) return;
            // Stage, crowd and pause start over, but IsEventActive and PlayersInitialized stay, so
            // a run already seen goes on from stage 0 without its arrival scene.
            Data.InitializeEventValues();
            Data.ended = false;
            Data.Save();
        }, stays: true);
        pages.Utility.Button(6, "Simulation of Reduction", () =>
        {
            _ = Require(Event.EventData);
            // Counts as one won level. Between runs the stage still rises, but ReducePlayerCount
            // leaves the crowd alone.
            Data.AdvanceStage();
        }, stays: true);
        pages.LiveOps.Button(15, "End Lava Event", () =>
        {
            Require(Event.EventData?.CustomConditions).DateEnd = Util.DateUtcNow;
            Event.Finish("ended");
        });
        // In spite of its label, this button only logs sample settings of the lava event.
        pages.LiveOps.Button(40, "Start Super Sale offer", () => Log.Error(JsonConvert.SerializeObject(
            TestRuns.Sample<LavaEvent>(fromLevel: 50, end: TestRuns.InThreeDays))), stays: true);

        var page = pages.Dev;
        page.Button(35, "Log Lava Data", () => Log.Error("LAVA debug: " + RecordText.Write(Data)));
        page.Button(45, "show Lava pop", () => Open(PopupType.LavaEvent, true));
        page.Button(47, "Lava status search", () => Open(PopupType.LavaEventPlayerStatus, true));
        page.Button(48, "Lava status share", () => Open(PopupType.LavaEventPlayerStatus));
        // The intro buttons bypass ShowIntro, so JustFailedEvent keeps its value.
        page.Button(49, "Lava intro none", () => Open(PopupType.LavaEventIntro, LavaEventIntroState.None));
        page.Button(50, "Lava intro start", () => Open(PopupType.LavaEventIntro, LavaEventIntroState.Start));
        page.Button(51, "Lava intro fail", () => Open(PopupType.LavaEventIntro, LavaEventIntroState.Fail));
        page.Button(52, "Lava intro unavail", () => Open(PopupType.LavaEventIntro, LavaEventIntroState.AvailableLater));
    }
}
