/// <summary>
/// The base of tests with one player on several machines, or with several accounts. Nothing that was earned may get
/// lost.
/// </summary>
public abstract class MachinesTest : IDisposable
{
    protected readonly Machine.Shared all = new();

    protected static int Coins => Player.Currencies.Get(Consumable.Coin);
    protected static int Rockets => Player.Currencies.Get(Consumable.BoosterRocket);

    /// <summary>Starts a machine with a new account that has come to this level and earned these coins.</summary>
    protected Machine StartAccount(int level, int coins)
    {
        var machine = all.Add();
        Player.SetLevelAndChapter(level, false);
        Game.LastLevelCompleted = level - 1;
        machine.Start().Earn(coins);
        return machine;
    }

    /// <summary>Does the same, with the live events of that day.</summary>
    protected Machine StartWithEvents(DateTime now)
    {
        all.Now = now;
        var machine = StartAccount(level: 61, coins: 300);
        (Player.Settings.onboardingCompleted, Player.Settings.installTimestamp) = (true, now.AddDays(-20).Ticks);
        Player.Settings.Save();
        WebServiceController.Instance.Request(WebServiceController.Instance.GetLiveEvents());
        all.Run(1);
        return machine;
    }

    public void Dispose() => all.Dispose();
}
