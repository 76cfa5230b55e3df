using System.Runtime.CompilerServices;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>Reads the values from the settings file, and lets the server replace them.</summary>
public static partial class ConfigVariables
{
    /// <summary>The values of one run: read from the file, then replaced by whatever the server says.</summary>
    private sealed class Values
    {
        private readonly JObject file =
            JObject.Parse(App.Current.Assets.ReadText("settings/ConfigVariables.json") ?? "{}");
        private readonly Dictionary<string, object?> cachedValues = [];

        internal T Get<T>(string name)
        {
            if (cachedValues.TryGetValue(name, out var value)) return (T)value!;
            var text = file[name] ?? throw new KeyNotFoundException($"ConfigVariables.json has no {name}");
            return Set(name, text.ToObject<T>()!);
        }

        internal T Set<T>(string name, T value)
        {
            cachedValues[name] = value;
            return value;
        }
    }

    /// <summary>
    /// The allowed ranges of numbers that would break the game if they were too small or too large. A value outside
    /// becomes the nearest allowed one. All other numbers must be at least 0.
    /// </summary>
    private static readonly Dictionary<string, (int Least, int Most)> limits = new()
    {
        [nameof(streakLevelStep)] = (1, HotStreakConfigData.MaxWins),
        [nameof(WeeklyLeaderboardPlayers)] = (2, LeaderboardBase.PlayerLimit),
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

    private static T Get<T>([CallerMemberName] string name = "") => App.Get<Values>().Get<T>(name);
    private static void Set<T>(T value, [CallerMemberName] string name = "") => App.Get<Values>().Set(name, value);

    private static void Set(int value, [CallerMemberName] string name = "")
    {
        var (minimum, maximum) = limits.GetValueOrDefault(name, (0, int.MaxValue));
        App.Get<Values>().Set(name, Math.Clamp(value, minimum, maximum));
    }
}
