namespace Zimoweave.Gallery;

/// <summary>The event with the block puzzle, from the first day on.</summary>
public sealed class ZimodokuPage : Page
{
    private static readonly DateTime friday = new(2026, 3, 13, 12, 0, 0, DateTimeKind.Utc);
    private static ZimodokuEventController Event => EventsManager.Get<ZimodokuEventController>();

    public ZimodokuPage()
    {
        Play("zimodoku first look", host => Look(host, 0, isNew: true, seconds: 3));
        Play("zimodoku on its way", host => Look(host, 0, jello: 4, seen: 1640));
        Play("zimodoku film for jello", host =>
        {
            EnableVideoAds();
            Look(host, 0, seen: 240);
        });
        Play("zimodoku no jello", host =>
        {
            Look(host, 0, seen: 240);
            host.Tap(host.App.Root.Find<BigButton>("play")!);
            host.Run(1);
        });
        foreach (int films in (int[])[1, 2])
            Play($"zimodoku jello after {films} films", host =>
            {
                Events.At(host, friday);
                Player.EventConfigData.Init();
                AdsController.Instance.Init();
                var offer = AdsController.Instance.GetAdPlacement<AdFreeZimodokuJello>()!;
                (offer.dailyAdsShown, offer.lastAdWatchedDate) = (films, Player.GetServerTime());
                Look(host, 0, seen: 240);
            });
        Play("zimodoku new points", host => Look(host, 640, jello: 1, seconds: 1));
        Play("zimodoku is over", host => Look(host, 0, seen: 640, over: true));
        Play("zimodoku last prize", host =>
        {
            Look(host, 3400, seen: 2700, seconds: 1);
            BigButton? GoOn() => host.App.Root.Find<RewardPopup>()?.Find<BigButton>("continue");
            while (host.RunUntil(() => GoOn() is { IsVisible: true }, 5))
            {
                host.Run(1);
                host.Tap(GoOn()!);
                host.Run(1);
            }
        });
        Play("zimodoku on the map", host => Events.Map(host, friday, 60));
        foreach (int step in Enumerable.Range(1, 4))
            Play($"zimodoku lesson {step}", host =>
            {
                var game = Begin(host, isNew: true);
                for (int i = 1; i < step; i++)
                {
                    PlayOn(host, game, until: game => game.Board.Shapes.activeShapes.Count == 0);
                    host.RunUntil(() => game.Board.Shapes.activeShapes.Count > 0);
                    host.Run(1);
                }
                host.Run(step * .5f);
            });
        Play("zimodoku game begins", host => Begin(host));
        Play("zimodoku game", host => PlayOn(host, Begin(host), until: game => game.Board.CurrentScore > 250));
        foreach (float seconds in new[] { .4f, 1f })
            Play($"zimodoku game praise {seconds}", host =>
            {
                PlayOn(host, Begin(host), until: game => game.Find<ZimodokuDopamineMessage>()!.Children.Count > 0);
                host.Run(seconds);
            });
        Play("zimodoku no room", host =>
        {
            EnableVideoAds();
            PlayOn(host, Begin(host), until: _ => false);
            host.Run(4);
        });
        Play("zimodoku pause", host => { Begin(host); Open(host, PopupType.ZimodokuGamePause, 2); });
        foreach (var (name, popup) in ((string, PopupType)[])
            [("free game", PopupType.ZimodokuLevelPlay), ("no free game", PopupType.ZimodokuLevelSkip)])
            Play($"zimodoku {name}", host =>
            {
                Events.Map(host, friday, 60);
                Open(host, popup, 2);
            });
    }

    private static void Look(HeadlessHost host, int score, int jello = 0, int seen = 0, bool isNew = false,
        bool over = false, float seconds = 2)
    {
        Events.At(host, friday);
        host.App.Root.Add(new Backdrop());
        var data = Event.PlayerData;
        data.score = seen + score;
        Event.lastShowedProgress = seen;
        data.justActivated = data.freeAttempt = isNew;
        for (int sum = 0; sum + Event.Prizes[data.rewardsCollected].RequiredRank <= seen; data.rewardsCollected++)
            sum += Event.Prizes[data.rewardsCollected].RequiredRank;
        Wallet.Get(Consumable.ZimodokuJello);
        Wallet.Set(Consumable.ZimodokuJello, jello);
        if (over) host.App.Clock = () => friday.AddDays(4);
        Event.Check();
        Open(host, PopupType.ZimodokuEvent, seconds);
    }

    private static CurrenciesSave Wallet => Player.Currencies;

    private static void EnableVideoAds()
    {
        Player.AcceptTC();
        Player.EventConfigData.Init();
        AdsController.Instance.Init();
    }

    private static SceneGameZimodoku Begin(HeadlessHost host, bool isNew = false)
    {
        Events.At(host, friday);
        if (!isNew) Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        Event.StartRun("");
        SceneGameZimodoku? game = null;
        host.RunUntil(() => (game = host.App.Root.Find<SceneGameZimodoku>())?.Board.Shapes.activeShapes.Count > 0);
        host.Run(1);
        return game!;
    }

    private static void PlayOn(HeadlessHost host, SceneGameZimodoku game, Func<SceneGameZimodoku, bool> until)
    {
        while (!until(game) && BlockPlayer.FindBestPlace(game.Board) is var (shape, row, column))
        {
            var move = game.Start(BlockPlayer.DragToPlace(game, shape, row, column));
            host.RunUntil(() => move.Ended);
            host.Run(.3f);
        }
    }
}
