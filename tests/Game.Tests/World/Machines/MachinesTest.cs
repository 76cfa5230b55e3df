/// <summary>One player on several machines, or with several accounts: nothing that was earned gets lost.</summary>
public abstract class MachinesTest : IDisposable
{
    protected readonly Machine.Shared all = new();

    protected static int Coins => Player.Currencies.Get(Consumable.Coin);
    protected static int Rockets => Player.Currencies.Get(Consumable.BoosterRocket);

    /// <summary>A machine on which somebody has come that far.</summary>
    protected Machine Play(int level, int coins)
    {
        var machine = all.Add();
        Player.SetLevelAndChapter(level, false);
        Game.LastLevelCompleted = level - 1;
        machine.Start().Earn(coins);
        return machine;
    }

    /// <summary>The same, with the live events of that day.</summary>
    protected Machine PlayEvents(DateTime now)
    {
        all.Now = now;
        var machine = Play(level: 61, coins: 300);
        (Player.Settings.onboardingCompleted, Player.Settings.installTimestamp) = (true, now.AddDays(-20).Ticks);
        Player.Settings.Save();
        WebServiceController.Instance.Request(WebServiceController.Instance.GetLiveEvents());
        all.Run(1);
        return machine;
    }

    public void Dispose() => all.Dispose();
}
