/*
 * Runs the game from its start with a robot player through three levels and checks coins, energy
 * and the return to the map. The host advances the game until the awaited state comes or the limit
 * is over.
 */
using Engine;
using Xunit;
using Zimoweave;

/// <summary>The game as a player meets it: from the icon to the board and back.</summary>
public class LoopTests
{
    private readonly HeadlessHost host = new(new App(Files.FindAssets(), seed: 1));

    private static GameManager Game => GameManager.Instance;
    private static int Coins => Game.playerInfo.Currencies.Get(Consumable.Coin);
    /// <summary>
    /// Names the place where the game got stuck. It is evaluated after RunUntil returns, so it
    /// shows the final state.
    /// </summary>
    private string Where => $"{ZimoSceneManager.Instance.GetActiveScene()}, level {Game.currentLevel + 1}, "
        + $"popup {PopupManager.Instance.GetCurrentPopupType()}, blocks: {string.Join(", ", host.App.Input.Blocks)}";

    [Fact]
    public void A_new_player_wins_the_first_levels_and_meets_the_map_between_them()
    {
        ZimoweaveGame.Start(host.App);
        var robot = App.One<RobotPlayer>();
        robot.Play();
        Assert.True(host.RunUntil(() => Game.currentLevel == 1 && ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect), 60), Where);
        Assert.Equal(3, Coins);
        // Read after the first win, so only levels two and three count below: two level costs, and
        // 3 + 2 * 3 = 9 coins.
        int energy = Game.playerInfo.Currencies.EnergyLevel;
        Assert.True(host.RunUntil(() => Game.currentLevel == 3 && ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect), 120), Where);
        Assert.Equal((9, energy - 2 * Game.GetLevelCost()), (Coins, Game.playerInfo.Currencies.EnergyLevel));
        Assert.Equal(3, robot.LevelsWon);
    }
}
