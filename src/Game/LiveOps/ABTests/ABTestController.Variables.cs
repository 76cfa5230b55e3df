using System.Reflection;

namespace Zimoweave;

/// <summary>Applies the variables of the player's tests, and restores the usual values when a test ends.</summary>
public sealed partial class ABTestController
{
    /// <summary>
    /// The classes whose properties a test can set by name. If a name occurs twice, the first class wins.
    /// </summary>
    private static readonly Type[] VariableHolders =
    [
        typeof(ConfigVariables), typeof(InterstitialIaaPacingTest), typeof(InterstitialHybridEcpmTest),
        typeof(CoinMultiplierEcpmTest), typeof(FreeRewindTest),
    ];

    /// <summary>
    /// For each variable changed in this run: its value before any test, and the value that a test has set.
    /// </summary>
    private readonly Dictionary<PropertyInfo, (object? Prior, object? Applied)> testVariables = [];

    private Dictionary<string, PropertyInfo> VariableFields =>
        field ??= VariableHolders.SelectMany(TunableValue.GetProperties)
        .DistinctBy(property => property.Name).ToDictionary(property => property.Name);

    /// <summary>
    /// Applies the variables of the player's group, or of the winning group if the test is finished. If one of them
    /// cannot be read, none is applied. Returns false if the test has no variables for the group.
    /// </summary>
    private bool SetupVariables(ABTestData test)
    {
        bool isOver = test.IsInState(ABTestData.State.Finished);
        int group = isOver ? test.winningGroup : test.group;
        if (test.variables?.ElementAtOrDefault(group) is not { } variables)
        {
            Log.Error($"AB test {test.name} has no variables for group {group}");
            return false;
        }
        CheckIfAbTestsFinished(test);
        List<(PropertyInfo, object?)> newValues = [];
        foreach (var (name, text) in variables)
            if (VariableFields.GetValueOrDefault(name) is { } property)
                newValues.Add((property, TunableValue.Parse(text, property.PropertyType)));
        foreach (var (property, value) in newValues)
        {
            object? current = property.GetValue(null);
            bool wasSetByTest = testVariables.TryGetValue(property, out var old) && Equals(current, old.Applied);
            property.SetValue(null, value);
            testVariables[property] = (wasSetByTest ? old.Prior : current, property.GetValue(null));
        }
        return true;
    }

    /// <summary>Moves the player to the winning group if the test is finished.</summary>
    private static void CheckIfAbTestsFinished(ABTestData test)
    {
        if (!test.IsInState(ABTestData.State.Finished)) return;
        Groups[test.name] = test.winningGroup;
        Server.Request(Server.SavePlayerSettings(nameof(MyPlayerSave.userAbTestGroup)));
    }

    /// <summary>Restores variables that no test sets any more, unless something else has changed them since.</summary>
    private void RestoreVariablesOfEndedTests()
    {
        var groups = CachedTests.SelectMany(test => test.variables ?? []);
        var usedNames = groups.SelectMany(variables => variables.Keys).ToHashSet();
        foreach (var (property, (prior, applied)) in testVariables.ToArray())
        {
            if (usedNames.Contains(property.Name)) continue;
            if (Equals(property.GetValue(null), applied)) property.SetValue(null, prior);
            testVariables.Remove(property);
        }
    }
}
