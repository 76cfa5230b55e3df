/// <summary>
/// The base of tests with one player on several machines, or with several accounts. Nothing that was earned may get
/// lost.
/// </summary>
public abstract class MachinesTestBase : IDisposable
{
    protected readonly Machine.MachineGroup machines = new();

    protected static int Coins => Player.Currencies.Get(Consumable.Coin);
    protected static int Rockets => Player.Currencies.Get(Consumable.BoosterRocket);

    /// <summary>Starts a machine with a new account that has come to this level and earned these coins.</summary>
    protected Machine StartAccount(int level, int coins)
    {
        var machine = machines.Add();
        Player.SetLevelAndChapter(level, false);
        Game.LastLevelCompleted = level - 1;
        machine.Start().Earn(coins);
        return machine;
    }

    /// <summary>Starts a machine with a new account, and with the live events of that day.</summary>
    protected Machine StartWithEvents(DateTime now)
    {
        machines.Now = now;
        var machine = StartAccount(level: 61, coins: 300);
        (Player.Settings.onboardingCompleted, Player.Settings.installTimestamp) = (true, now.AddDays(-20).Ticks);
        Player.Settings.Save();
        WebServiceController.Instance.Request(WebServiceController.Instance.GetLiveEvents());
        machines.Run(1);
        return machine;
    }

    public void Dispose() => machines.Dispose();
}
