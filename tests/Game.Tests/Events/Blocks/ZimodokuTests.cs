/// <summary>The event with the toy box, played by touches.</summary>
public sealed class ZimodokuTests : EventTest
{
    private static ZimodokuEventController Blocks => Event<ZimodokuEventController>();
    private static ZimodokuEventPlayerData Data => Blocks.PlayerData;
    private static int Jello => Wallet.Get(Consumable.ZimodokuJello);
    private SceneGameZimodoku? Scene => App.Root.Find<SceneGameZimodoku>();

    private void Begin(int version = 1, double hours = 50, bool free = false, params int[] prizes)
    {
        if (Now == default) Now = new(2026, 3, 6, 12, 0, 0, DateTimeKind.Utc);
        Player.SetLevelAndChapter(TenByTen - 1, false);
        Player.Settings.onboardingCompleted = true;
        Announce(EventName.Zimodoku, Config(version, hours, new
        {
            JelloCostToPlay = 3, RegularLevelJelloReward = 1, FreeAttempt = free, CoinsForRewind = 200,
            CoinsForRewindIncrement = 100, Prizes = prizes.Select(points => new
            {
                RequiredRank = points, Rewards = new[] { new { type = Coin, amount = points } },
            }),
        }));
    }

    private bool Sees<T>(float atMost = 10) where T : PopupBase =>
        Host.RunUntil(() => App.Root.Find<T>() is { popuper.IsTransitioning: false }, atMost);

    private void Tap<T>(string button) where T : PopupBase
    {
        Assert.True(Sees<T>(), $"{typeof(T).Name} isn't there");
        Host.Tap(App.Root.Find<T>()!.Find<Button>(button)!);
    }

    private void StartGame(bool knowsIt = true)
    {
        if (knowsIt) Player.Tutorials.Complete(TutorialType.Zimodoku);
        Assert.True(Host.RunUntil(() => Scene?.Board.Shapes.activeShapes.Count > 0));
        Host.Run(1);
    }

    /// <summary>A finger lays shape after shape, until nothing fits.</summary>
    private void PlayToTheEnd(Func<bool>? until = null)
    {
        while (until?.Invoke() != true && BlockPlayer.Choose(Scene!.Board, isCareful: false) is var (shape, row, column))
        {
            int before = Scene.Board.CurrentScore;
            var move = Scene.Start(BlockPlayer.Lay(Scene, shape, row, column));
            Assert.True(Host.RunUntil(() => move.Ended));
            Host.Run(.3f);
            Assert.True(Scene.Board.CurrentScore > before);
        }
    }

    [Fact]
    public void A_game_is_lost_gone_on_with_given_up_and_its_points_bring_a_prize()
    {
        Begin(prizes: [60, 5000]);
        Wallet.Increase([new(Consumable.ZimodokuJello, 4), new(Consumable.Coin, 500)], "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuEvent);
        Tap<ZimodokuEventPopup>("play");
        StartGame();
        Assert.Equal(1, Jello);
        PlayToTheEnd();
        int points = Scene!.Board.CurrentScore;
        Assert.Equal((points, points), (Data.score, Game.levelStats.score));
        int coins = Coins;
        Tap<ZimodokuLevelFailedPopup>("continue");
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        Assert.Equal((coins - 200, 1), (Coins, Game.levelStats.extraLivesPaid));
        Assert.All(Scene.Board.Shapes.activeShapes, shape => Assert.Equal(1, shape.numberOfBlocks));
        Host.Run(1);
        PlayToTheEnd();
        Assert.True(Scene.Board.CurrentScore >= points + 3);
        Assert.True(Sees<ZimodokuLevelFailedPopup>());
        Assert.Equal(300, Game.GetRewindPrice());
        Tap<ZimodokuLevelFailedPopup>("quit");
        Assert.True(Sees<RewardPopup>(20));
        Assert.Equal((coins - 200 + 60, 1), (Coins, Data.rewardsCollected));
    }
}
