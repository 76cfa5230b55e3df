using Engine;
using Xunit;
using Zimoweave;

public class BoardTests
{
    private readonly HeadlessHost host = new(new App(Files.FindAssets(), seed: 1));
    private static GameManager Game => GameManager.Instance;

    [Theory, InlineData(1), InlineData(30), InlineData(200)]
    public void A_level_is_won_by_filling_its_runs(int level)
    {
        var hand = RobotHand.Play(host, level);
        int coins = Game.playerInfo.Currencies.Get(Consumable.Coin);
        hand.Solve();
        Assert.True(host.RunUntil(() => Game.currentLevel == level));
        Assert.True(Game.levelStats.passed);
        Assert.Equal(3, Game.livesCount);
        Assert.Equal(0, Game.levelStats.mistakesMade);
        Assert.True(Game.playerInfo.Currencies.Get(Consumable.Coin) > coins);
    }
}
