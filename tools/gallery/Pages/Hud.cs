namespace Zimoweave.Gallery;

/// <summary>What the player owns, as the counters show it.</summary>
public sealed class Hud : Page
{
    public Hud()
    {
        Play("hud low energy", host => Visit(host, energy: 35, coins: 1240));
        Play("hud full purse", host => Visit(host, energy: 150, coins: 1_234_560));
    }

    private static void Visit(HeadlessHost host, int energy, int coins)
    {
        var player = GameManager.Instance.playerInfo;
        player.SetLevelAndChapter(24, false);
        player.Currencies.InitializeEnergy();
        player.Currencies.Increase(Consumable.Energy, 50, "gallery", "gallery");
        player.Currencies.Decrease(Consumable.Energy, 150 - energy, "gallery", "gallery");
        player.Currencies.Increase(Consumable.Coin, coins, "gallery", "gallery");
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(1.5f);
    }
}
