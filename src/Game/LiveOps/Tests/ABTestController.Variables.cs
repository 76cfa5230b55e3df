using System.Reflection;

namespace Zimoweave;

/// <summary>The numbers of a test stand in the place of the usual ones as long as it runs.</summary>
public sealed partial class ABTestController
{
    /// <summary>What a test may set, by name: of two with one name the first.</summary>
    private static readonly Type[] VariableHolders =
    [
        typeof(ConfigVariables), typeof(InterstitialIaaPacingTest), typeof(InterstitialHybridEcpmTest),
        typeof(CoinMultiplierEcpmTest), typeof(FreeRewindTest),
    ];

    private Dictionary<string, PropertyInfo> VariableFields => field ??= VariableHolders.SelectMany(TunableValue.Of)
        .DistinctBy(property => property.Name).ToDictionary(property => property.Name);

    /// <summary>What stood there before the first test, and what a test has put there, in this run.</summary>
    private readonly Dictionary<PropertyInfo, (object? Prior, object? Applied)> testVariables = [];

    /// <summary>
    /// Gives the player the numbers of their group, or, when it is over, those of the best one: all or none.
    /// </summary>
    private bool SetupVariables(ABTestData test)
    {
        bool isOver = test.Is(ABTestData.State.Finished);
        int group = isOver ? test.winningGroup : test.group;
        if (test.variables?.ElementAtOrDefault(group) is not { } variables)
        {
            Log.Error($"AB test {test.name} has no variables for group {group}");
            return false;
        }
        CheckIfAbTestsFinished(test);
        List<(PropertyInfo, object?)> news = [];
        foreach (var (name, text) in variables)
            if (VariableFields.GetValueOrDefault(name) is { } one)
                news.Add((one, TunableValue.Read(text, one.PropertyType)));
        foreach (var (property, value) in news)
        {
            object? now = property.GetValue(null);
            bool isOurs = testVariables.TryGetValue(property, out var old) && Equals(now, old.Applied);
            property.SetValue(null, value);
            testVariables[property] = (isOurs ? old.Prior : now, property.GetValue(null));
        }
        return true;
    }

    /// <summary>Then everybody belongs to the best group.</summary>
    private static void CheckIfAbTestsFinished(ABTestData test)
    {
        if (!test.Is(ABTestData.State.Finished)) return;
        Groups[test.name] = test.winningGroup;
        Server.Request(Server.SavePlayerSettings(nameof(MyPlayerSave.userAbTestGroup)));
    }

    /// <summary>What something else has changed since is left alone.</summary>
    private void RestoreVariablesOfEndedTests()
    {
        var named = Cached.SelectMany(test => test.variables ?? []).SelectMany(group => group.Keys).ToHashSet();
        foreach (var (property, (prior, applied)) in testVariables.ToArray())
        {
            if (named.Contains(property.Name)) continue;
            if (Equals(property.GetValue(null), applied)) property.SetValue(null, prior);
            testVariables.Remove(property);
        }
    }
}
