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
            using var together = SaveSystem.DelaySaving(Event, "a tester's climb");
            Data.Progress = wins;
            if (Event.EventData != null) Event.ClaimReachedMilestones();
            Data.Save();
        });
        pages.Dev.Button(4, "Rocket reset progress", () =>
        {
            var data = Data;
            (data.Progress, data.ShownProgress, data.LastMilestoneStep, data.ClaimedMilestones) = (0, 0, 0, 0);
            (data.justActivated, data.HasSeenGrandRewardPreview) = (true, false);
            data.Save();
        });
    }
}
