/*
 * Gives testers buttons that start the duel event, record wins and losses without a match, and
 * show its bubble and start popup.
 */
namespace Zimoweave;

public sealed class ZimoClashTesters : TestersRows
{
    private static ZimoClashEventPlayerData Data => EventsManager.Get<ZimoClashEventController>().PlayerData;

    public override void Fill(TestersPages pages)
    {
        pages.LiveOps.Button(58, "Enable Zimo Clash", TestRuns.Start<ZimoClash>);
        pages.Dev.Button(38, "Win Match", () => Data.MatchWon(new() { name = "Tester", avatar = 2 }));
        pages.Dev.Button(39, "Lost Match", () => Data.MatchLost());
        // Shows nothing while BubbleTextKey is null or the event's button is hidden.
        pages.Dev.Button(40, "Run clash bubble interaction", () => new InteractionZimoClashIconBubble().Run());
        pages.Dev.Button(53, "show zimo clash start popup", () => Open(PopupType.ZimoClashEventStart));
    }
}
