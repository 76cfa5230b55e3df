/*
 * Shows the weekly board, an event's board and the raffle's board in chosen situations. OpenMap
 * prepares a player with a local server and a quiet map. OpenWeeklyBoard builds on it with wins
 * and an earlier rank, and OpenRaffle with a saved list of rivals. Scenes that need an event's
 * date begin through Events instead. The popup is opened last, since it shows the ranks and scores
 * stored before it.
 */
using Zimoweave.LocalServices;

namespace Zimoweave.Gallery;

/// <summary>The leaderboards: at rest, while the player's rank changes, without a network, and at the end.</summary>
public sealed class Leaderboards : Page
{
    private static readonly DateTime monday = new(2026, 3, 2, 12, 0, 0, DateTimeKind.Utc);

    public Leaderboards()
    {
        Play("board of the week", host => OpenWeeklyBoard(host, wins: 16));
        // The wins are the same 16 as in the next scene; only the earlier rank differs, 11 here
        // and 2 there, which turns a climb into a fall.
        Play("board climbed", host => OpenWeeklyBoard(host, wins: 16, previousRank: 11, seconds: 1.6f));
        Play("board, down from the podium", host => OpenWeeklyBoard(host, wins: 16, previousRank: 2, seconds: 2.5f));
        Play("board of an event", host =>
        {
            Events.BeginAt(host, monday.AddDays(9));
            // Raised before the check for events, so that the check already sees a player of this
            // level.
            Player.LastPassedLevel = 90;
            MapChecks.CheckForEvents();
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            Open(host, PopupType.ZodedeDariduriRework, 3);
        });
        Play("board of the week, the jigsaw runs", host =>
        {
            Events.BeginAt(host, monday.AddDays(-6));
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
            for (int i = 0; i < 16; i++)
                GameManager.OnBeforeEndGameCore.Raise(new LevelStats { passed = true, gridSize = 10 });
            Open(host, PopupType.ShowLeaderboards, 3);
        });
        // Seven days later is the next Monday, when the week of the wins is over and the board
        // pays.
        Play("board paid", host => OpenWeeklyBoard(host, wins: 300, seconds: 2, days: 7));
        Play("board of the raffle", host => OpenRaffle(host, 4));
        Play("board of the raffle paid", host =>
        {
            OpenRaffle(host, 4, new() { RequiredRank = 3, Rewards = [new(Consumable.Coin, 700)] });
            host.Tap(host.App.Root.Find<BigButton>("way on")!);
            host.Run(.45f);
        });
        Play("board behind the trophy", host =>
        {
            OpenWeeklyBoard(host, wins: 16, previousRank: 11, seconds: 5);
            PopupManager.Instance.CloseAllPopups();
            host.Run(1);
            // Stored again after the visit to the board, so the rank change no longer depends on
            // what that visit left behind. The refresh below makes the map take notice.
            Player.WeeklyLeaderboard.WeeklyPlayerStats.PreviousRank = 11;
            GameManager.RefreshAttentionIndicators.Raise();
            host.Run(1);
        });
        Play("board offline", host =>
        {
            OpenMap(host);
            // Switched off after OpenMap, which needs its two requests to be answered.
            Device.Instance.IsOnline = () => false;
            Open(host, PopupType.ShowLeaderboards, 2);
        });
        Play("board introduced, a prize peeked", host =>
        {
            OpenMap(host);
            Open(host, PopupType.ShowLeaderboardsStart, 2);
            // Sends no release, so the box stays pressed while the prize is shown.
            host.App.Input.Send(TouchPhase.Press, host.App.Root.Find<RankBox>()!.Center);
            host.Run(.5f);
        });
    }

    private static void OpenMap(HeadlessHost host)
    {
        // The clock and the local server come first, because the requests below depend on both;
        // the full sync follows the one for the player's ID.
        host.App.Clock = () => monday;
        LocalServer.Open();
        Player.SetLevelAndChapter(40, false);
        WebServiceController.Instance.Request(WebServiceController.Instance.GetUniqueID());
        WebServiceController.Instance.Request(WebServiceController.Instance.SyncFullPlayer());
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(2);
        PopupManager.Instance.CloseAllPopups();
        Game.ClearMapInteractions();
        host.Run(2);
    }

    private static void OpenWeeklyBoard(HeadlessHost host, int wins, int previousRank = 0, float seconds = 3,
        int days = 3)
    {
        OpenMap(host);
        // Reports won levels without playing them, by raising the event for the end of a level.
        for (int i = 0; i < wins; i++)
            GameManager.OnBeforeEndGameCore.Raise(new LevelStats { passed = true, gridSize = 10 });
        // Written after the wins, so that they cannot change it any more. The clock moves only
        // after that, so the wins count for Monday.
        Player.WeeklyLeaderboard.WeeklyPlayerStats.PreviousRank = previousRank;
        host.Run(.2f);
        host.App.Clock = () => monday.AddDays(days);
        Open(host, PopupType.ShowLeaderboards, seconds);
    }

    private static void OpenRaffle(HeadlessHost host, float seconds, RankRewards? prize = null)
    {
        OpenMap(host);
        string[] names = ["Paloma", "Taavi", "Amara", "Isak", "Duc", "Emeka", "Adaeze", "Kasimir", "Aarav"];
        new ChampionsLotteryLeaderboardSave
        {
            // The nine rivals score 900, 810, 720 and so on down to 180. The player's 750 falls
            // between the second and the third, which makes rank 3, the rank that the prize in the
            // paid scene requires.
            bots = [.. names.Select((name, i) =>
                new LeaderboardEntry { name = name, avatar = i + 2, score = 900 - 90 * i })],
            prizeToClaim = prize,
        }.Save();
        Player.ChampionsLotteryPlayerData.Score = 750;
        PopupManager.Instance.ShowPopupNow(PopupType.ChampionsLotteryLeaderboard, true);
        host.Run(seconds);
    }
}
