/*
 * Brings the honey harvest into a chosen state, in a level or in a popup, and runs it to the
 * moment to be shown. Level scenes call Open, then usually LightLine, and then solve cells through
 * the same input a player uses. Popup scenes go through PlayPopup, which writes scores straight
 * into the player's data instead of playing. Both work on the global game, event and popup
 * managers, so the order of the steps matters.
 */
namespace Zimoweave.Gallery;

/// <summary>The honey harvest: in a level, and in its popups.</summary>
public sealed class Honey : Page
{
    private static readonly DateTime tuesday = new(2026, 2, 24, 12, 0, 0, DateTimeKind.Utc);

    private static RadizIvadureController Event => EventsManager.Get<RadizIvadureController>();
    /// <summary>
    /// Needs a loaded level with exactly one honey object on its board; Single throws otherwise.
    /// </summary>
    private static RadizIvadureTileController HoneyOnBoard =>
        Game.tileManager!.EventObjects.OfType<RadizIvadureTileController>().Single();

    public Honey()
    {
        Play("honey begins", host =>
        {
            Open(host);
            host.Run(.4f);
        });
        Play("honey a line is lit", host =>
        {
            Open(host);
            LightLine(host);
        });
        Play("honey a line is lit and another locked", host =>
        {
            Open(host);
            LightLine(host);
            Game.tileManager!.OnPairHolderTapped(Game.tileManager.PairHolders[3]);
            host.Run(1);
        });
        Play("honey is brought", host =>
        {
            Open(host);
            LightLine(host);
            SolveLitCell(host);
            SolveLitCell(host);
            host.Run(.2f);
        });
        Play("honey a jar is full", host =>
        {
            Open(host);
            LightLine(host);
            // Solves 24 cells at .3 s each, about 7 s in the event, before the last second runs.
            for (int i = 0; i < 24; i++) SolveLitCell(host);
            host.Run(1);
        });
        Play("honey a shovel fills a jar", host =>
        {
            Open(host);
            host.Run(2);
            // Gives the player a shovel first, so that there is one to use on the next line.
            Player.Currencies.Increase(Consumable.BoosterShovel, 1, "gallery", "gallery");
            Game.tileManager!.UseShovelBooster(new(5, 5));
            host.Run(1);
        });
        foreach (var obstacle in Events.ObstaclesBesideEvents)
            Play($"honey beside {obstacle}", host =>
            {
                Open(host, obstacle);
                LightLine(host);
                SolveLitCell(host);
                host.Run(1.5f);
            });
        Play("honey at stake", host =>
        {
            CollectHoney(host);
            host.Run(1);
            PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
            host.Run(1);
        });
        Play("honey level won", host =>
        {
            CollectHoney(host);
            WinLevel(host);
        });
        PlayTutorial("honey", TutorialType.RadizIvadure, steps: 3, host => Events.BeginAt(host, tuesday, level: 72));
        PlayPopup("start", PopupType.RadizIvadureStart, seconds: 3);
        PlayPopup("start, too late", PopupType.RadizIvadureStart, score: 0, days: 5);
        PlayPopup("info", PopupType.RadizIvadureInfo);
        PlayPopup("pantry", PopupType.RadizIvadure);
        PlayPopup("pantry, jars are poured", PopupType.RadizIvadure, seconds: 2.6f);
        PlayPopup("pantry at first", PopupType.RadizIvadure, score: 0);
        PlayPopup("pantry closes", PopupType.RadizIvadure, score: 1, days: 5);
        PlayPopup("pantry closes with a prize", PopupType.RadizIvadure, score: 2000, days: 5, seconds: 3.5f);
        PlayPopup("ranking of ten players", PopupType.RadizIvadure, players: 10);
        PlayPopup("ranking of ten players closes", PopupType.RadizIvadure, score: 2000, days: 5, players: 10);
        PlayPopup("pantry, offline", PopupType.RadizIvadure, isOnline: false);
        foreach (var season in new[] { ActiveSeasonality.Halloween, ActiveSeasonality.Christmas,
            ActiveSeasonality.Valentines, ActiveSeasonality.Easter, ActiveSeasonality.Bday })
        {
            PlayPopup($"pantry, {season}", PopupType.RadizIvadure, season: season);
            PlayPopup($"start, {season}", PopupType.RadizIvadureStart, season: season, seconds: 2);
            Play($"honey in a level, {season}", host =>
            {
                // The season is set before the level opens, so that the board is built with its
                // look.
                SkinableResourceProvider.ActiveSeasonality = season;
                Open(host);
                LightLine(host);
                SolveLitCell(host);
            });
        }
    }

    /// <summary>
    /// Begins the event a day early, fills in the player's data, then moves the clock to Tuesday
    /// plus the given days and checks the events again. With days 5 the check happens on Sunday,
    /// six days after the start, which gives the scenes that come too late or close the event.
    /// </summary>
    private void PlayPopup(string name, PopupType type, int score = 90, double days = 0, float seconds = 5,
        bool isOnline = true, ActiveSeasonality season = ActiveSeasonality.Standard,
        int players = 5) => Play("honey " + name, host =>
    {
        // Set for the standard season too, so the look does not depend on what was active before.
        SkinableResourceProvider.ActiveSeasonality = season;
        Events.BeginAt(host, tuesday.AddDays(-1), level: 72);
        Event.EventData!.MaxPlayersInLeaderboard = players;
        Event.PlayerData.score = score;
        // Half the score counts as seen before, so the popup has a gain to show: 90 gives 45.
        // Integer division makes a score of 1 give 0, and a score of 0 leaves no gain.
        Event.PlayerData.collectedJarsBeforePopup = score / 2;
        // Keeps the tier between 0 and 3: score 0 gives 0, 1 gives 1, and 90 gives 3.
        Event.PlayerData.multiplierTier = Math.Min(3, score);
        // Requested after the score is set and while the clock still stands on the first day; the
        // short run after it gives the request time.
        WebServiceController.Instance.Request(Event.Leaderboard.UpdateLeaderboard());
        host.Run(.2f);
        host.App.Clock = () => tuesday.AddDays(days);
        MapChecks.CheckForEvents();
        Event.EventData!.MaxPlayersInLeaderboard = players;  // the check has loaded the usual settings again
        // Goes offline only now, because the leaderboard request above should still be made
        // online.
        if (!isOnline) Device.Instance.IsOnline = () => false;
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        PopupManager.Instance.ShowPopupNow(type);
        host.Run(seconds);
    });

    private static void Open(HeadlessHost host, LevelFeatures obstacle = LevelFeatures.None) =>
        Events.OpenEventLevel(host, tuesday, obstacle);

    private static void CollectHoney(HeadlessHost host)
    {
        Open(host);
        // Set before the first cell is solved, so that the honey of the whole scene is collected
        // at tier 3.
        Event.PlayerData.multiplierTier = 3;
        LightLine(host);
        for (int i = 0; i < 30; i++) SolveLitCell(host);
    }

    private static void LightLine(HeadlessHost host)
    {
        host.Run(2);
        // Solves the first open cell until a line is lit, and gives up after 60 cells. Lit may
        // then still be null, which SolveLitCell copes with. First throws if the board runs out of
        // open cells.
        for (int i = 0; i < 60 && HoneyOnBoard.Lit == null; i++) SolveCell(host, Game.tileManager!.Cells.First(IsOpen));
        host.Run(1.5f);
    }

    /// <summary>Solves a cell of the lit line, or any other open cell if there is none.</summary>
    private static void SolveLitCell(HeadlessHost host)
    {
        var litCell = HoneyOnBoard.Lit?.GetMyTileStacks().FirstOrDefault(IsOpen);
        // The lit line can be missing or have no open cell left; both give null and fall back to
        // the first open cell on the board.
        SolveCell(host, litCell ?? Game.tileManager!.Cells.First(IsOpen));
    }

    private static bool IsOpen(TileStack cell) => !cell.IsSolved() && cell.IsDefaultBasedType();

    private static void SolveCell(HeadlessHost host, TileStack cell)
    {
        var input = Game.tileManager!.playerInput;
        // Makes the right move for the cell: one that should be filled is filled, and another gets
        // a cross. The release below ends the stroke before the next cell is pressed.
        input.PressCell(cell.TileIndex, !cell.ShouldBeFilled);
        input.MouseRelesed();
        host.Run(.3f);
    }
}
