/*
 * Stages the block puzzle event, both its popup and the game itself. OpenEvent writes score,
 * prizes and jello into the player's data and opens the popup, while OpenGame starts a run and
 * waits for the board, which PlayOn then plays with the moves that BlockPlayer finds. What a popup
 * reads, such as the adverts on offer, has to be set up before it opens. Playing happens in the
 * running game, so a picture of a late state takes as many moves as are needed to reach it.
 */
namespace Zimoweave.Gallery;

/// <summary>The event with the block puzzle, from the first day on.</summary>
public sealed class ZimodokuPage : Page
{
    private static readonly DateTime friday = new(2026, 3, 13, 12, 0, 0, DateTimeKind.Utc);
    private static ZimodokuEventController Event => EventsManager.Get<ZimodokuEventController>();

    public ZimodokuPage()
    {
        Play("zimodoku first look", host => OpenEvent(host, 0, isNew: true, seconds: 3));
        Play("zimodoku on its way", host => OpenEvent(host, 0, jelloCount: 4, shownScore: 1640));
        Play("zimodoku film for jello", host =>
        {
            // Adverts are made ready before the popup opens, because it decides by them whether to
            // offer a film for jello.
            EnableVideoAds();
            OpenEvent(host, 0, shownScore: 240);
        });
        Play("zimodoku film for jello was watched", host =>
        {
            EnableVideoAds();
            OpenEvent(host, 0, shownScore: 240);
            Adverts.WatchAdvert(host, 3);
        });
        Play("zimodoku no jello", host =>
        {
            OpenEvent(host, 0, shownScore: 240);
            // The purse holds no jello here, as jelloCount is left at 0, so the tap on play cannot
            // start a game.
            host.Tap(host.App.Root.Find<BigButton>("play")!);
            host.Run(1);
        });
        foreach (int adCount in (int[])[1, 2])
            Play($"zimodoku jello after {adCount} films", host =>
            {
                Events.BeginAt(host, friday);
                Player.EventConfigData.Init();
                AdsController.Instance.Init();
                // Count and date are set as a pair: adCount films, the last of them watched at the
                // present server time. This must precede OpenEvent, whose popup reads the offer.
                var offer = AdsController.Instance.GetAdPlacement<AdFreeZimodokuJello>()!;
                (offer.dailyAdsShown, offer.lastAdWatchedDate) = (adCount, Player.GetServerTime());
                OpenEvent(host, 0, shownScore: 240);
            });
        Play("zimodoku new points", host => OpenEvent(host, 640, jelloCount: 1, seconds: 1));
        Play("zimodoku is over", host => OpenEvent(host, 0, shownScore: 640, isOver: true));
        Play("zimodoku last prize", host =>
        {
            // 3400 new points on top of 2700 shown make 6100, which carries the score over several
            // prizes.
            OpenEvent(host, 3400, shownScore: 2700, seconds: 1);
            // A local function, because the reward popup is replaced between prizes and has to be
            // looked up anew. It gives null while there is none.
            BigButton? GoOn() => host.App.Root.Find<RewardPopup>()?.Find<BigButton>("continue");
            // Confirms one reward after another, however many there are. The loop ends when no
            // visible button turns up within the limit of 5.
            while (host.RunUntil(() => GoOn() is { IsVisible: true }, 5))
            {
                host.Run(1);
                host.Tap(GoOn()!);
                host.Run(1);
            }
        });
        Play("zimodoku on the map", host => Events.OpenMap(host, friday, 60));
        foreach (int step in Enumerable.Range(1, 4))
            Play($"zimodoku lesson {step}", host =>
            {
                var game = OpenGame(host, isNew: true);
                // Earlier lessons are played through to reach a later one: lesson 1 plays no
                // round, lesson 3 plays two. A round ends when all active shapes are placed, and
                // the next begins when new ones arrive.
                for (int i = 1; i < step; i++)
                {
                    PlayOn(host, game, isDone: game => game.Board.Shapes.activeShapes.Count == 0);
                    host.RunUntil(() => game.Board.Shapes.activeShapes.Count > 0);
                    host.Run(1);
                }
                host.Run(step * .5f);
            });
        Play("zimodoku game begins", host => OpenGame(host));
        // The score is tested between moves, so it may end well above 250, or below it if no shape
        // fits any more.
        Play("zimodoku game", host => PlayOn(host, OpenGame(host), isDone: game => game.Board.CurrentScore > 250));
        foreach (float seconds in new[] { .4f, 1f })
            Play($"zimodoku game praise {seconds}", host =>
            {
                // Stops after the first move that leaves a message of praise on the screen.
                PlayOn(host, OpenGame(host), isDone: game => game.Find<ZimodokuDopamineMessage>()!.Children.Count > 0);
                host.Run(seconds);
            });
        Play("zimodoku no room", host =>
        {
            EnableVideoAds();
            // The test refuses to end the game, so PlayOn goes on until no shape has a place left.
            PlayOn(host, OpenGame(host), isDone: _ => false);
            host.Run(4);
        });
        Play("zimodoku pause", host => { OpenGame(host); Open(host, PopupType.ZimodokuGamePause, 2); });
        foreach (var (name, popup) in ((string, PopupType)[])
            [("free game", PopupType.ZimodokuLevelPlay), ("no free game", PopupType.ZimodokuLevelSkip)])
            Play($"zimodoku {name}", host =>
            {
                Events.OpenMap(host, friday, 60);
                Open(host, popup, 2);
            });
    }

    /// <summary>
    /// Score is what was gained since the last visit, and shownScore what the player has already
    /// seen. A score of 640 with nothing shown makes the popup count up from 0 to 640.
    /// </summary>
    private static void OpenEvent(HeadlessHost host, int score, int jelloCount = 0, int shownScore = 0,
        bool isNew = false, bool isOver = false, float seconds = 2)
    {
        Events.BeginAt(host, friday);
        host.App.Root.Add(new Backdrop());
        var data = Event.PlayerData;
        data.score = shownScore + score;
        Event.lastShowedProgress = shownScore;
        data.justActivated = data.freeAttempt = isNew;
        // Skips the prizes that the shown score has already paid for. RequiredRank counts from the
        // prize before: with ranks of 100 and 200 and 240 points shown, the first is passed, and
        // the second would need 300, so one counts as collected. The sum starts at 0, so
        // rewardsCollected must too, and shownScore must stay below the ranks of all prizes
        // together, or the index leaves the list.
        for (int sum = 0; sum + Event.Prizes[data.rewardsCollected].RequiredRank <= shownScore; data.rewardsCollected++)
            sum += Event.Prizes[data.rewardsCollected].RequiredRank;
        Wallet.Get(Consumable.ZimodokuJello);
        Wallet.Set(Consumable.ZimodokuJello, jelloCount);
        if (isOver) host.App.Clock = () => friday.AddDays(4);
        Event.UpdateRun();
        Open(host, PopupType.ZimodokuEvent, seconds);
    }

    private static CurrenciesSave Wallet => Player.Currencies;

    private static void EnableVideoAds()
    {
        Player.AcceptTC();
        Player.EventConfigData.Init();
        AdsController.Instance.Init();
    }

    private static SceneGameZimodoku OpenGame(HeadlessHost host, bool isNew = false)
    {
        Events.BeginAt(host, friday);
        // Unless the lessons are wanted, all tutorials count as completed, so that they do not
        // interrupt the play.
        if (!isNew) Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        Event.StartRun("");
        SceneGameZimodoku? game = null;
        // The condition stores the scene it finds. While there is no scene the comparison with
        // null is false, so a condition that is met means game is set.
        host.RunUntil(() => (game = host.App.Root.Find<SceneGameZimodoku>())?.Board.Shapes.activeShapes.Count > 0);
        host.Run(1);
        return game!;
    }

    /// <summary>
    /// Plays move by move until isDone holds or FindBestPlace returns null, which does not match
    /// the pattern. Both are checked before a move, so a game that is already done stays untouched.
    /// A drag has to end before the next is sought, since it changes the board.
    /// </summary>
    private static void PlayOn(HeadlessHost host, SceneGameZimodoku game, Func<SceneGameZimodoku, bool> isDone)
    {
        while (!isDone(game) && BlockPlayer.FindBestPlace(game.Board) is var (shape, row, column))
        {
            var move = game.Start(BlockPlayer.DragToPlace(game, shape, row, column));
            host.RunUntil(() => move.Ended);
            host.Run(.3f);
        }
    }
}
