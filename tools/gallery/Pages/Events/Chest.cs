/*
 * Builds each chest scene from a fresh start of the event, then lets the host run for the given
 * seconds so that the popup stands at a chosen moment. Begin shows and closes the start popup and
 * picks the mode; OpenAlone and OpenTeam add wins and move the clock before they open the main
 * popup. They share one controller, looked up through EventsManager, so the order of wins, clock
 * changes and updates decides what a scene shows.
 */
namespace Zimoweave.Gallery;

/// <summary>The treasure chests, alone and in a team, from the first day to the last.</summary>
public sealed class Chest : Page
{
    private static readonly DateTime wednesday = new(2026, 3, 11, 12, 0, 0, DateTimeKind.Utc);

    private static TreasureChestController Chests => EventsManager.Get<TreasureChestController>();

    public Chest()
    {
        Play("chest begins", host => OpenPopup(host, PopupType.TreasureChestStart, 2));
        Play("chest alone, day 1", host => OpenAlone(host, 0, 2, 3));
        Play("chest alone, full", host => OpenAlone(host, 0, 4, 1.25f));
        Play("chest alone, rewards", host => OpenAlone(host, 0, 4, 5));
        Play("chest alone, opened", host =>
        {
            OpenAlone(host, 0, 4, 5);
            TakeRewards(host);
        });
        Play("chest alone, day 2", host => OpenAlone(host, 1, 5, 3));
        Play("chest alone, the last", host =>
        {
            OpenAlone(host, 2, 12, 5, openedChests: 2);
            TakeRewards(host);
        });
        Play("chest time is up", host => OpenAlone(host, 4, 0, 3));
        Play("chest team, not yet in", host => OpenTeam(host, 0, 2, hasQualified: false));
        Play("chest team, wakes up", host => OpenTeam(host, 1, 1.6f, hasQualified: false));
        Play("chest team, points fly", host => OpenTeam(host, 2, 1.3f));
        Play("chest team", host => OpenTeam(host, 2, 6));
        Play("chest team, time is up", host => OpenTeam(host, 2, 3, days: 4));
        Play("chest team, never woke up", host => OpenTeam(host, 0, 3, hasQualified: false, days: 4));
        Play("chest offline", host =>
        {
            Begin(host, isSolo: true);
            Device.Instance.IsOnline = () => false;
            OpenPopup(host, PopupType.TreasureChest, 3);
        });
    }

    /// <summary>
    /// Starts the event and adds the backdrop only while the event is inactive. Begin already comes
    /// through here, so the later call for the main popup keeps the progress made in between.
    /// </summary>
    private static void OpenPopup(HeadlessHost host, PopupType popup, float seconds)
    {
        if (!Chests.isEventActive)
        {
            Events.BeginAt(host, wednesday);
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        }
        Open(host, popup, seconds);
    }

    private static void Begin(HeadlessHost host, bool isSolo)
    {
        OpenPopup(host, PopupType.TreasureChestStart, 1);
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
        Chests.ChooseMode(isSolo);
    }

    /// <summary>
    /// Raises the end-of-level event once per win, without a board; zero wins raise nothing.
    /// </summary>
    private static void WinLevels(int wins)
    {
        for (int i = 0; i < wins; i++) GameManager.OnBeforeEndGameFeatures.Raise(new LevelStats { passed = true });
    }

    /// <param name="openedChests">The number of chests that the player has filled and opened on the first days.</param>
    private static void OpenAlone(HeadlessHost host, int days, int wins, float seconds, int openedChests = 0)
    {
        Begin(host, isSolo: true);
        // With openedChests 2, chest 0 is filled on day 0 and chest 1 on day 1, each with as many
        // wins as its RequiredRank.
        for (int chest = 0; chest < openedChests; chest++)
        {
            SetTime(host, chest);
            WinLevels(Chests.Chests[chest].RequiredRank);
            Chests.HandleRewards();
            Chests.OpenNext();
        }
        // These four wins come before the clock moves, so they fall on the first day and the wins
        // below on the second.
        if (days == 1) WinLevels(4);
        SetTime(host, days);
        WinLevels(wins);
        OpenPopup(host, PopupType.TreasureChest, seconds);
    }

    /// <summary>
    /// Sets a clock that stands still at 13:00 UTC on the given day; UpdateRun then lets the
    /// controller act on the new time.
    /// </summary>
    private static void SetTime(HeadlessHost host, int days)
    {
        var time = wednesday.AddDays(days).AddHours(1);
        host.App.Clock = () => time;
        Chests.UpdateRun();
    }

    private static void OpenTeam(HeadlessHost host, int wins, float seconds, bool hasQualified = true, int days = 0)
    {
        Begin(host, isSolo: false);
        WinLevels(wins);
        // Written after the wins, so it replaces whatever they did to this flag.
        Chests.PlayerData.qualifyingPassed = hasQualified;
        host.Run(1);
        var later = wednesday.AddDays(days).AddHours(7);
        host.App.Clock = () => later;
        Chests.UpdateRun();
        OpenPopup(host, PopupType.TreasureChest, seconds);
    }

    private static void TakeRewards(HeadlessHost host)
    {
        host.Tap(host.App.Root.Find<RewardPopup>()!.Find<BigButton>()!);
        host.Run(4);
    }
}
