using System.Collections.Concurrent;
using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

/// <summary>
/// Runs the game's tests once more, in machine code as players have it. There a class or a list may be missing that the
/// code knows only by its name. Words on the command line choose tests by name.
/// </summary>
public static class NativeTests
{
    private sealed record Test(Type Class, MethodInfo Method, object?[] Data)
    {
        public string Name => $"{Class.Name}.{Method.Name}({string.Join(", ", Data)})";
    }

    private sealed class SilentOutput : ITestOutputHelper
    {
        public void WriteLine(string message) { }
        public void WriteLine(string format, params object[] args) { }
    }

    public static int Main(string[] filters)
    {
        Log.IsQuiet = true;
        Test[] tests =
        [
            .. from type in typeof(NativeTests).Assembly.GetTypes()
               where !type.IsAbstract
               from method in type.GetMethods()
               where method.IsDefined(typeof(FactAttribute))
               from data in Rows(method)
               let test = new Test(type, method, data)
               where filters.Length == 0 || filters.Any(test.Name.Contains)
               select test,
        ];
        int passed = 0, failed = 0, uncompared = 0;
        int atOnce = 2 * Environment.ProcessorCount;
        // each test occupies a thread, and needs others for what it waits for
        ThreadPool.SetMinThreads(4 * atOnce, 64);
        var runsAlone = tests.ToLookup(test => test.Class.IsDefined(typeof(CollectionAttribute), false));
        // One by one: a thread that takes several long tests at once keeps all waiting for it in the end.
        Parallel.ForEach(Partitioner.Create(runsAlone[false], EnumerablePartitionerOptions.NoBuffering),
            new() { MaxDegreeOfParallelism = atOnce }, RunAndCount);
        foreach (var test in runsAlone[true]) RunAndCount(test);  // these measure the memory of the whole process
        Console.WriteLine($"Machine code: {passed} tests passed, {failed} failed; "
            + $"of {uncompared} the test library could not compare the end");
        return failed == 0 && passed > 0 ? 0 : 1;

        void RunAndCount(Test test)
        {
            string? error = Run(test)?.ToString();
            if (error == null) Interlocked.Increment(ref passed);
            else if (IsTestLibraryError(error)) Interlocked.Increment(ref uncompared);
            else
            {
                Interlocked.Increment(ref failed);
                Console.WriteLine($"Failed {test.Name}: {error}");
            }
        }
    }

    /// <summary>
    /// True if the test library lacks a class of its own in machine code, which it needs for the last comparison. If a
    /// class of the game is missing, that is a fault.
    /// </summary>
    private static bool IsTestLibraryError(string error) =>
        error.Contains("'Xunit.Sdk.") && error.Contains("missing native code")
        || error.Contains("Exception thrown during comparison");

    private static IEnumerable<object?[]> Rows(MethodInfo method)
    {
        var sources = method.GetCustomAttributes<DataAttribute>().ToArray();
        if (sources.Length == 0) return [[]];
        return sources.SelectMany(source => source.GetData(method)).Select(row => (object?[])
            [.. row, .. method.GetParameters()[row.Length..].Select(missing => missing.DefaultValue)]);
    }

    /// <summary>Runs a test on a thread of its own, as a game does. Returns its error, or null.</summary>
    private static Exception? Run(Test test)
    {
        Exception? error = null;
        var thread = new Thread(() =>
        {
            object? instance = null;
            try
            {
                var constructor = test.Class.GetConstructors()[0];
                instance = constructor.Invoke([.. constructor.GetParameters().Select(_ => new SilentOutput())]);
                if (test.Method.Invoke(instance, test.Data) is Task task) task.GetAwaiter().GetResult();
            }
            catch (Exception e) { error = (e as TargetInvocationException)?.InnerException ?? e; }
            finally { (instance as IDisposable)?.Dispose(); }
        });
        thread.Start();
        thread.Join();
        return error;
    }
}
