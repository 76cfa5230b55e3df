using System.Reflection;

/// <summary>
/// Other systems read the events by their names, versions and parameters, so these must not change by accident.
/// events.txt lists all of them.
/// </summary>
public sealed class AnalyticsSchemaTests : GameTestBase
{
    [Fact]
    public void Every_analytics_event_matches_its_entry_in_events_txt()
    {
        string file = Path.Combine(Files.FindAssets(), "../tests/Game.Tests/Analytics/events.txt");
        var known = File.ReadLines(file).Where(line => !line.StartsWith('#')).Select(line => line.Split(' '))
            .ToDictionary(words => $"{words[0]} {words[1]} {words[2]}", words => words[3..]);
        var faults = new List<string>();
        foreach (var type in Subclasses.Of<BaseAnalitycsEvent>())
        {
            var analyticsEvent = (BaseAnalitycsEvent)CreateSample(type);
            string signature = $"{analyticsEvent.Name} {analyticsEvent.SchemaVersion} {analyticsEvent.Priority}";
            string[] names = [.. analyticsEvent.Parameters.Select(one => one.Name)];
            if (!known.TryGetValue(signature, out var words))
            {
                faults.Add($"{type.Name}: {signature} isn't in events.txt");
                continue;
            }
            // a parameter with a question mark may be missing
            var expectedNames = words.Where(word => !word.EndsWith('?') || names.Contains(word[..^1]))
                .Select(word => word.TrimEnd('?'));
            if (!names.SequenceEqual(expectedNames)) faults.Add($"{type.Name}: {string.Join(' ', names)}");
        }
        Assert.Empty(faults);
    }

    /// <summary>Makes some value of the type. The values don't matter, only the form of the event.</summary>
    private static object CreateSample(Type type)
    {
        if (type == typeof(string)) return "1";
        if (type == typeof(SeasonPassTiers)) return new SeasonPassTiers([10]);
        if (type.IsValueType || type.IsArray) return type.IsArray ? Array.CreateInstance(type.GetElementType()!, 0)
            : Activator.CreateInstance(Nullable.GetUnderlyingType(type) ?? type)!;
        const BindingFlags hidden = BindingFlags.Instance | BindingFlags.NonPublic;
        var constructors = type.GetConstructors().Concat(type.GetConstructors(hidden));
        var constructor = constructors.First(one => one.GetParameters().All(p => p.ParameterType != type));
        return constructor.Invoke([.. constructor.GetParameters().Select(p => CreateSample(p.ParameterType))]);
    }
}
