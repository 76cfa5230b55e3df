/*
 * Stages the counters for energy, coins and boosters on the map and in levels, and the card for
 * storage trouble. Visit sets the purse and loads the map, while the pictures inside a level go
 * through OpenLevel. GiveBoosters and the currency calls change the player's purse before the
 * scene is loaded, so that its counters start with the wanted values. What happens later, such as
 * a lost life or a reduced price, is played on the scene that is already open.
 */
namespace Zimoweave.Gallery;

/// <summary>The counters that show what the player owns.</summary>
public sealed class Hud : Page
{
    public Hud()
    {
        Play("hud low energy", host => Visit(host, energy: 35, coins: 1240));
        Play("hud large purse", host => Visit(host, energy: 150, coins: 987_654, level: 31));
        Play("hud full purse", host => Visit(host, energy: 150, coins: 1_234_560, level: 31));
        Play("hud reduced energy", host =>
        {
            GiveBoosters();
            Visit(host, energy: 60, coins: 0);
            // Set after Visit and before the popup, which is what shows the reduced price.
            Player.Currencies.SetEnergyReduceExpiration(18);
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(1);
        });
        Play("hud free boosters", host =>
        {
            GiveBoosters();
            Visit(host, energy: 99, coins: 80);
        });
        Play("hud level bonuses", host =>
        {
            OpenLevel(host, 61);
            foreach (var feature in new[] { LevelFeatures.Shell, LevelFeatures.Shell, LevelFeatures.Bee })
            {
                BonusElementUi.BonusElementEvent.Raise(host.App.Root.Find<BoardView>()!, null, feature);
                // Shells get .8 each to finish their flight, while the bee gets .4 and is seen in
                // the middle of it, 2 seconds after the first shell.
                host.Run(feature == LevelFeatures.Bee ? .4f : .8f);
            }
        });
        foreach (var trouble in new[] { StorageTrouble.Damaged, StorageTrouble.InUse, StorageTrouble.DiskFull })
            Play($"hud store {trouble}", host =>
            {
                // The watcher is fetched for its effect alone: it has to exist before the trouble
                // is raised, or nothing would hear it and show the card.
                App.Get<StorageErrorCard.Watcher>();
                // A full disk is shown over a level, the other two troubles over the map.
                if (trouble == StorageTrouble.DiskFull) OpenLevel(host, 61);
                else Visit(host, energy: 100, coins: 80);
                Preferences.Current.OnTrouble.Raise(trouble);
                host.Run(1);
            });
        Play("hud level with boosters", host =>
        {
            GiveBoosters();
            OpenLevel(host, 61);
            host.Run(1);
        });
        Play("hud coins in a level", host =>
        {
            // The offer is switched on before the level opens, so that the level is built with it.
            ConfigVariables.IsContextualBoosterOfferEnabled = true;
            Player.Currencies.Increase(Consumable.Coin, 123_456, "gallery", "gallery");
            OpenLevel(host, 61);
            host.Run(1);
        });
        Play("hud life lost", host =>
        {
            OpenLevel(host, 61);
            Game.LoseLife(new(1, 1));
            // Short enough to catch the heart while it is being lost.
            host.Run(.45f);
        });
    }

    private static void GiveBoosters()
    {
        foreach (var booster in new[] { Consumable.BoosterShovel, Consumable.BoosterPaint })
        {
            // Grants both boosters for a limited time, with a count of 1 and a duration of 15, so
            // the counters show a running time.
            var effect = new BoosterEffect(BoosterEffectType.TimeLimitedBooster, booster,
                new TimeLimitedBoosterEffect { count = 1, duration = 15 });
            Player.Currencies.GiveBoosterEffect(effect, "gallery", "", 0, "gallery");
        }
    }

    /// <summary>
    /// Shows the map with a given purse. Energy may be at most 150, since a larger value would make
    /// the amount to take away negative. Coins are added to what the player already owns.
    /// </summary>
    private static void Visit(HeadlessHost host, int energy, int coins, int level = 24)
    {
        var player = Player;
        player.SetLevelAndChapter(level, false);
        player.Currencies.InitializeEnergy();
        player.Currencies.Increase(Consumable.Energy, 50, "gallery", "gallery");
        // Works from a full 150, which is the starting energy plus the 50 above, so it relies on a
        // start of 100. For 35 it takes away 115, for 150 nothing.
        player.Currencies.Decrease(Consumable.Energy, 150 - energy, "gallery", "gallery");
        player.Currencies.Increase(Consumable.Coin, coins, "gallery", "gallery");
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(1.5f);
    }
}
