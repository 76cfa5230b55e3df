/// <summary>From the tap on the button to the prize at its counter.</summary>
public class AdRoadTests : GameTest
{
    public AdRoadTests()
    {
        Player.AcceptTC();
        Player.EventConfigData.Init();
        AdsController.Instance.Init();
    }

    private Button? Button(string name) => App.Root.Find<Button>(name);
    private AdButton Watch() => App.Root.Find<AdButton>()!;
    private FilmTheatre? Theatre => App.Root.Find<FilmTheatre>();

    private void Lose(int level)
    {
        Player.Levels.currentLevel = level - 1;
        Game.StartLevel(level - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
        Assert.True(Host.RunUntil(() => Button("continue") != null));
        Host.Run(1);
    }

    [Fact]
    public void A_lost_level_goes_on_for_a_film_once()
    {
        Lose(60);
        Host.Tap(Watch());
        Assert.NotNull(Theatre);
        Assert.True(Host.RunUntil(() => Theatre == null, 20));
        Host.Run(2);
        Assert.Equal((1, 1), (Game.livesCount, Game.levelStats.extraLivesAd));
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Game.LoseLife(new(0, 0));
        Assert.True(Host.RunUntil(() => Button("continue") != null));
        Assert.False(App.Root.Find<AdButton>() is { Shown: true });
    }
}
