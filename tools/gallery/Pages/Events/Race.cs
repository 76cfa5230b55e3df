/*
 * Stages the race event for the gallery at chosen numbers of wins and days. Open starts the event
 * on a Thursday noon, wins the levels, moves the clock, refreshes run and leaderboard, and then
 * shows the popup. Lose builds on it to show a streak before and after a lost level.
 */
namespace Zimoweave.Gallery;

/// <summary>The race: on its way, after a lost level, and on the podium.</summary>
public sealed class Race : Page
{
    private static readonly DateTime thursday = new(2026, 3, 12, 12, 0, 0, DateTimeKind.Utc);
    private static readonly string[] longNames =
        ["Maximilian", "Wilhelmina Rose", "Konstantinopel 3", "Bartholomeus1234", "WilhelminaWillow"];
    private static RaceEventController Event => EventsManager.Get<RaceEventController>();

    public Race()
    {
        Play("race begins", host => Open(host, PopupType.RaceEventStart, 0, 0));
        Play("race first day", host => Open(host, PopupType.RaceEvent, 3, .3));
        Play("race behind", host => Open(host, PopupType.RaceEvent, 3, 1.2, 3));
        Play("race last day", host => Open(host, PopupType.RaceEvent, 9, 1.7));
        // Both scenes show the same loss, 1.1 and 2.9 seconds after the popup opens again, as Lose
        // adds half a second.
        Play("race streak rolls back", host => Lose(host, .6f));
        Play("race streak lost", host => Lose(host, 2.4f));
        Show("race long names", () => new Backdrop
        {
            Children =
                [new PictureWindow(RaceTrack.FullHeight,
                    new RaceTrack([.. longNames.Select(MakeRacer)], .4f, _ => null))],
        });
        Play("race is over", host => Open(host, PopupType.RaceEvent, 2, 2.5));
        Play("race podium", host => Open(host, PopupType.RaceEventRankings, 14, 2.5));
    }

    /// <summary>
    /// Scores fall by two per place: 8, 6, 4, 2, 0 for the five names. A sixth name would get -2.
    /// </summary>
    private static RaceLeaderboardEntry MakeRacer(string name, int i) =>
        new() { name = name, avatar = i + 1, currentScore = 8 - 2 * i, highScore = 8 - 2 * i };

    private static void Open(HeadlessHost host, PopupType popup, int wins, double days, float seconds = 2.5f)
    {
        Events.BeginAt(host, thursday);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        // The wins are made before the clock moves, so they all fall on the starting day; 1.2 days
        // then means 28.8 hours later.
        for (int i = 0; i < wins; i++) EndLevel(passed: true);
        host.Run(.2f);
        host.App.Clock = () => thursday.AddDays(days);
        Event.UpdateRun();
        WebServiceController.Instance.Request(Event.Leaderboard.UpdateLeaderboard());
        host.Run(.2f);
        // With three arguments this cannot be the method itself, which also needs wins and days;
        // it calls the inherited Open.
        Open(host, popup, seconds);
    }

    private static void Lose(HeadlessHost host, float seconds)
    {
        Open(host, PopupType.RaceEvent, 8, 1);
        // The popup is closed before the loss and shown anew after it, so it has seen the eight
        // wins before it meets the lost streak.
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
        EndLevel(passed: false);
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        host.Run(.5f + seconds);
    }
}
