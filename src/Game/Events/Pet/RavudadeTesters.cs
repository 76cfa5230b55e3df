/*
 * Registers testers' buttons that begin the pet's next day or save fresh player data over the old.
 */
namespace Zimoweave;

public sealed class RavudadeTesters : TestersRows
{
    private static RavudadeController Event => EventsManager.Get<RavudadeController>();

    public override void Fill(TestersPages pages)
    {
        pages.LiveOps.Button(39, "Ravudade Advance Quests", () =>
        {
            Event.AdvanceQuestsDay();
            // This comes after the new day has begun, so AdvanceQuestsDay still counts hunger from
            // the old lastFed.
            Event.PlayerData.lastFed = Event.PlayerData.lastPlayedWith = PetCalendar.Now.AddDays(-1);
        });
        pages.LiveOps.Button(51, "Reset event data", () => new RavudadePlayerData().Save());
    }
}
