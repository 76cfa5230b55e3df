/*
 * Registers debug buttons that act on the pet event's controller and its player data, or build a
 * sample configuration for the log.
 */
namespace Zimoweave;

/// <summary>Lets testers start the pet event, and skip to the next day.</summary>
public sealed class RavudadeDebugRows : DebugRows
{
    private static RavudadeController Event => EventsManager.Get<RavudadeController>();

    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Button(38, "Start Ravudade Event", TestRuns.StartAfterRestart<Ravudade>, stays: true);
        pages.LiveOps.Button(39, "Ravudade Advance Quests", () =>
        {
            Event.AdvanceQuestsDay();
            // Yesterday is one night ago, and hearts are lost only from two nights without food
            // on, so pressing again the same day costs none.
            var yesterday = PetCalendar.Now.AddDays(-1);
            Event.PlayerData.lastFed = yesterday;
            Event.PlayerData.lastPlayedWith = yesterday;
        }, stays: true);
        pages.LiveOps.Button(51, "Reset event data", () => new RavudadePlayerData().Save());
        pages.Dev.Button(65, "Log Ravudade event", () =>
        {
            var sample = TestRuns.Sample<Ravudade>(fromLevel: 1, end: TestRuns.InThreeDays, mark: "");
            // The sample's first day needs a Play task: otherwise GetQuest returns a new one
            // outside the list, and the log misses these changes.
            var playTask = sample.questsPerMilestone[0].GetQuest(RavudadeQuestType.Play).RequiredType;
            playTask.RequiredScore = 120;
            playTask.IconType = QuestIcon.Energy;
            TestRuns.LogConfig(sample);
        }, stays: true);
        pages.Dev.Button(44, "test ui zimobyte quests", () =>
        {
            var button = Require(App.Current.Root.Find<RavudadeButton>());
            // Ends at once if no task has advanced, and a second press shows nothing until a score
            // rises again.
            button.Start(button.ShowTasks());
        });
    }
}
