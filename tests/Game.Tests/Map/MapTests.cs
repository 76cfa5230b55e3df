using Engine;
using Xunit;
using Zimoweave;

public class MapTests
{
    private readonly HeadlessHost host = new(new App(Files.FindAssets(), seed: 1));
    private static GameManager Game => GameManager.Instance;
    private PlayLevelButtonUi Play => host.App.Root.Find<PlayLevelButtonUi>()!;

    private void Visit(int nextLevel, bool ready = false)
    {
        Game.playerInfo.SetLevelAndChapter(nextLevel, ready);
        Game.playerInfo.Settings.claimedInstagramFollowReward = true;       // nobody asks for it meanwhile
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(1);
    }

    /// <summary>Waits for the popup, and taps its button as soon as that answers.</summary>
    private void Continue(PopupType popup)
    {
        ZimoButton? Button() => PopupManager.Instance.RetrievePopupBaseByType(popup)?.Find<ZimoButton>("continue");
        bool Answers() => Button() is { Shown: true } && !host.App.Input.Blocks.Any();
        Assert.True(host.RunUntil(Answers, 15), $"{popup} never came");
        host.Run(.5f);
        host.Tap(Button()!);
        Assert.True(host.RunUntil(() => !PopupManager.Instance.IsPopupOpened(popup), 5), $"{popup} stays");
    }

    [Fact]
    public void The_last_mission_comes_alive_pays_once_and_Zimo_sails_on()
    {
        Visit(32, ready: true);
        Assert.Equal(SelectLevelState.ChapterAnimations, Game.mapState);
        int coins = Game.playerInfo.Currencies.Get(Consumable.Coin);
        host.Tap(Play);
        host.Tap(Play);
        Assert.Equal(coins + 300, Game.playerInfo.Currencies.Get(Consumable.Coin));
        Continue(PopupType.MissionCompleted);
        Continue(PopupType.Reward);
        for (int i = 0; i < 500 && Game.mapState != SelectLevelState.Player; i++)
        {
            host.Run(.1f);
            Thread.Sleep(5);                // the next island is painted meanwhile, on other threads
        }
        host.Run(3);
        var map = LevelsController.Instance!;
        Assert.Equal((2, 25), (map.currentChapter!.ChapterNumber, map.Find<Island>()!.Levels));
        Assert.Single(map.All<Island>());
        Assert.Empty(host.App.Input.Blocks);
        Assert.Equal(coins + 300, Game.playerInfo.Currencies.Get(Consumable.Coin));
    }

    [Fact]
    public void A_mission_that_is_ready_can_be_solved_from_another_island()
    {
        Visit(37, ready: true);
        LevelsController.Instance!.GoToChapter(1);
        host.Run(.5f);
        host.Tap(Play);
        host.Run(.5f);
        Assert.Equal((2, true), (LevelsController.Instance.currentChapter!.ChapterNumber,
            Game.playerInfo.Chapters.GetChapter(2)!.missions[0].solved));
    }

    [Fact]
    public void Leaving_in_the_middle_of_the_show_loses_nothing_and_blocks_nothing()
    {
        Visit(12, ready: true);
        host.Tap(Play);
        host.Run(1);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(1);
        Assert.Empty(host.App.Input.Blocks);
        Assert.Equal((1, SelectLevelState.Player), (Game.playerInfo.Chapters.GetCurrentMissionNumber(), Game.mapState));
    }
}
