global using Engine;
global using Xunit;
global using Zimoweave;

/// <summary>A new game without a window for each test.</summary>
public abstract class GameTest : IDisposable
{
    protected readonly HeadlessHost Host = new(new App(Files.FindAssets(), seed: 1));
    protected static GameManager Game => GameManager.Instance;
    protected static CurrenciesSave Wallet => Game.playerInfo.Currencies;
    protected static int Coins => Wallet.Get(Consumable.Coin);

    public void Dispose() => Host.Dispose();
}
