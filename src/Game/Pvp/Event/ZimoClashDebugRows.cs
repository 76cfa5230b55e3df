/*
 * Adds debug buttons that start a test run of the duel event, fake match results in the player's
 * saved progress and show its popups; Begin goes straight to the opponent search, through steps
 * that first wait for a scene change to end.
 */
namespace Zimoweave;

public sealed class ZimoClashDebugRows : DebugRows
{
    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();
    private static ZimoClashEventPlayerData Data => Controller.PlayerData;

    /// <summary>Starts the search for an opponent at once, even if no duels are on today.</summary>
    public static void Begin()
    {
        if (!Controller.CanActivateInLevel) TestRuns.Start<ZimoClash>();
        Game.Start(OpenLobby());
    }

    private static Steps OpenLobby()
    {
        yield return Wait.Until(() => !ZimoSceneManager.Instance.SceneChangeInProgress);
        PopupManager.Instance.CancelAllQueues();
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashMatchLobby);
    }

    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Button(58, "Enable Zimo Clash", TestRuns.Start<ZimoClash>);
        // Changes only the saved progress: one more tower and a prize to choose. The result screen
        // and the achievement come from MatchExit, which isn't called here.
        pages.Dev.Button(38, "Win Match", () => Data.MatchWon(new() { name = "Tester", avatar = 2 }));
        pages.Dev.Button(39, "Lost Match", () => Data.MatchLost());
        pages.Dev.Button(40, "Run clash bubble interaction", () => new InteractionZimoClashIconBubble().Run());
        pages.Dev.Button(53, "show zimo clash start popup", () => Open(PopupType.ZimoClashEventStart));
    }
}
