/// <summary>
/// One player with two windows and a bad connection. The games are closed or killed at any moment. In the end both must
/// have everything that was won in either of them. In some of these lives neither window notices that the player turns
/// to the other one, and something on the way delivers calls twice.
/// </summary>
public sealed class RandomSyncTests
{
    /// <summary>The number of lives that are played. Set ZIMOWEAVE_LIVES for a long run.</summary>
    private static readonly int lives = int.Parse(Environment.GetEnvironmentVariable("ZIMOWEAVE_LIVES") ?? "3");

    [Fact]
    public void Two_windows_keep_all_winnings_through_random_outages_and_kills()
    {
        const int doubled = 9, lost = 58;  // random seeds with which coins were once doubled, or lost
        foreach (int seed in Enumerable.Range(doubled, lives).Append(lost))
            foreach (bool isHidden in (bool[])[false, true])
            {
                using var life = new Life(seed, isHidden);
                life.Run();
            }
    }

    private sealed class Life(int seed, bool isHidden) : IDisposable
    {
        private readonly Random random = new(seed);
        private readonly Machine.MachineGroup group = new();
        private readonly List<Machine> machines = [];
        private readonly HashSet<Machine> closed = [];

        // what the player must have in the end
        private int coins = 9000, rockets = 900, level = 60, points;
        private readonly List<AvatarType> avatars = [];

        private static CurrenciesSave Wallet => Player.Currencies;
        private static SeasonPassPlayerData Pass => SaveSystem.GetData<SeasonPassPlayerData>();

        internal void Run()
        {
            machines.Add(group.Add());
            Player.SetLevelAndChapter(level + 1, false);
            Game.LastLevelCompleted = level;
            machines[0].Start();
            ChangeBalance(Consumable.Coin, coins - Wallet.Get(Consumable.Coin));
            ChangeBalance(Consumable.BoosterRocket, rockets);
            group.Run(1);
            machines[0].MakeCurrent();
            machines.Add(group.Add(Player.UniqueID).Start());
            for (int visit = 0; visit < 12; visit++) Visit(machines[random.Next(2)]);
            foreach (var machine in machines.Concat(machines)) ReturnTo(machine);
            foreach (var machine in machines)
            {
                ReturnTo(machine);
                Assert.Equal((seed, coins, rockets, level), (seed, Wallet.Get(Consumable.Coin),
                    Wallet.Get(Consumable.BoosterRocket), Player.GetCurrentLevel()));
                Assert.Equal((seed, points), (seed, Pass.SeasonPassPoints));
                Assert.Empty(avatars.Except(Player.CosmeticsSave.avatarSave));
            }
        }

        private void ReturnTo(Machine machine)
        {
            foreach (var other in machines.Except(closed))
                if (!isHidden) other.App.SetFocus(false);
            machine.ReplyDelay = 0;
            machine.FaultFor = static _ => Fault.None;
            machine.IsDeliveredTwice = false;
            if (closed.Remove(machine)) machine.Open();
            else machine.SwitchTo();
        }

        private void Visit(Machine machine)
        {
            if (!isHidden || closed.Contains(machine)) ReturnTo(machine);
            else machine.MakeCurrent().App.Input.Wheel(default, 0);
            for (int actionsLeft = random.Next(1, 5); actionsLeft > 0; actionsLeft--)
            {
                string failingPath = random.Next(8) switch { 0 => "save", 1 => "load", 2 => "", _ => "nothing" };
                var fault = (Fault)random.Next(1, 4);
                machine.ReplyDelay = random.Next(3) * .6f;
                machine.FaultFor = path => path.Contains(failingPath) ? fault : Fault.None;
                machine.IsDeliveredTwice = isHidden && random.Next(4) == 0;
                machine.MakeCurrent();
                DoAction(random.Next(7));
                group.Run(random.Next(4) switch { 0 => .05f, 1 => .3f, 2 => 1, _ => 3 });
            }
            if (random.Next(3) == 0)
            {
                closed.Add(machine);
                if (random.Next(2) == 0) machine.Close();
                else machine.Kill();
            }
            group.Now = group.Now.AddMinutes(random.Next(30));  // energy comes back in both windows
            group.Run(3);
        }

        private void DoAction(int action)
        {
            int amount = random.Next(-30, 50);
            if (action == 0) Wallet.Decrease(Consumable.Energy, 5, "test", "test");
            else if (action == 1) rockets += ChangeBalance(Consumable.BoosterRocket, amount);
            else if (action == 2)
            {
                Player.SetLevelAndChapter(Player.GetCurrentLevel() + 2, false);
                level = Math.Max(level, Game.LastLevelCompleted = Player.GetCurrentLevel());
                WebServiceController.Instance.Upload(Player.Levels, Player.Chapters);
            }
            else if (action == 3)
            {
                var look = AvatarConfig.All.First(look => !Player.CosmeticsSave.avatarSave.Contains(look.avatarType));
                Player.CosmeticsSave.AddAvatars([look], 0, "test", "test");
                avatars.Add(look.avatarType);
            }
            else if (action == 4)
            {
                var season = Pass;
                season.version = 7;
                season.ended = false;
                // the higher points of both windows count
                points = Math.Max(points, season.SeasonPassPoints += Math.Abs(amount));
                season.Save();
            }
            else coins += ChangeBalance(Consumable.Coin, amount * 10);
        }

        /// <summary>Gives the player this amount, or spends it if it is negative.</summary>
        private static int ChangeBalance(Consumable currency, int amount)
        {
            if (amount < 0) Wallet.Decrease(currency, -amount, "test", "test");
            else Wallet.Increase(currency, amount, "test", "test");
            return amount;
        }

        public void Dispose() => group.Dispose();
    }
}
