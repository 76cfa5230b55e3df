using System.Runtime.CompilerServices;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>Where the values come from: the file, and then the server.</summary>
public static partial class ConfigVariables
{
    /// <summary>The values of one run: read from the file, then replaced by whatever the server says.</summary>
    private sealed class Values
    {
        private readonly JObject file = JObject.Parse(App.Current.Assets.Text("settings/ConfigVariables.json") ?? "{}");
        private readonly Dictionary<string, object?> read = [];

        internal T Get<T>(string name)
        {
            if (read.TryGetValue(name, out var value)) return (T)value!;
            var text = file[name] ?? throw new KeyNotFoundException($"ConfigVariables.json has no {name}");
            return Set(name, text.ToObject<T>()!);
        }

        internal T Set<T>(string name, T value)
        {
            read[name] = value;
            return value;
        }
    }

    private static T Get<T>([CallerMemberName] string name = "") => App.One<Values>().Get<T>(name);
    private static void Set<T>(T value, [CallerMemberName] string name = "") => App.One<Values>().Set(name, value);

    /// <summary>No number is below 0, and whoever sends another finds these kept: play must go on.</summary>
    private static readonly Dictionary<string, (int Least, int Most)> limits = new()
    {
        [nameof(streakLevelStep)] = (1, HotStreakConfigData.MostWins),
        [nameof(WeeklyLeaderboardPlayers)] = (2, LeaderboardBase.MostPlayers),
        [nameof(WeeklyLeaderboardStreakBaseScore)] = (0, 1000),
        [nameof(MaximumEnergy)] = (1, 100_000),
        [nameof(EnergyPerPeriod)] = (1, 1000),
        [nameof(EnergyAdReduceDuration)] = (1, 100_000),
        [nameof(AdMultiplierValue)] = (1, 100),
        [nameof(CoinsGainedPerLifeSaved)] = (0, 1000),
        [nameof(CoinsGainedPerSlimeSolved)] = (0, 1000),
        [nameof(CoinsGainedPerShellSolved)] = (0, 1000),
        [nameof(CoinsGainedPerWormSolved)] = (0, 1000),
        [nameof(CoinsGainedPerBeeSaved)] = (0, 1000),
    };

    private static void Set(int value, [CallerMemberName] string name = "")
    {
        var (least, most) = limits.GetValueOrDefault(name, (0, int.MaxValue));
        App.One<Values>().Set(name, Math.Clamp(value, least, most));
    }
}
