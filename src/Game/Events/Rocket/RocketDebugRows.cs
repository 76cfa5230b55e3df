/*
 * Gives testers two controls on the Dev page that write straight into the rocket event's saved
 * player data, one to set the wins and one to begin the climb anew.
 */
namespace Zimoweave;

public sealed class RocketDebugRows : DebugRows
{
    private static ZoruzaDoduEventController Event => EventsManager.Get<ZoruzaDoduEventController>();
    private static ZoruzaDoduPlayerData Data => Event.PlayerData;

    public override void Fill(DebugPages pages)
    {
        pages.Dev.Number(3, "Rocket set progress", wins =>
        {
            ArgumentOutOfRangeException.ThrowIfNegative(wins);
            using var savingDelay = SaveSystem.DelaySaving(Event, "a tester's climb");
            Data.Progress = wins;
            // Without event data the number is stored and no safe is claimed.
            if (Event.EventData != null) Event.ClaimReachedMilestones();
            Data.Save();
        });
        pages.Dev.Button(4, "Rocket reset progress", () =>
        {
            var data = Data;
            data.Progress = 0;
            // If this stayed above Progress, the progress popup would take the reset for a fall.
            data.ShownProgress = 0;
            data.LastMilestoneStep = 0;
            data.ClaimedMilestones = 0;
            data.justActivated = true;
            data.HasSeenGrandRewardPreview = false;
            data.Save();
        });
    }
}
