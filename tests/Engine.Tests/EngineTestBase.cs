global using System.Numerics;
global using Engine;
global using Xunit;
global using Steps = System.Collections.Generic.IEnumerator<Engine.Wait?>;

/// <summary>The base of the engine's tests: gives each test an app of its own, without a window.</summary>
public abstract class EngineTestBase : IDisposable
{
    protected readonly HeadlessHost Host;
    protected App App => Host.App;

    protected EngineTestBase()
    {
        Log.IsQuiet = true;
        Log.RecentLines.Clear();
        Host = new HeadlessHost(new App(Files.FindAssets(), seed: 1));
    }

    protected T Add<T>(T node) where T : Node
    {
        App.Root.Add(node);
        Host.Step();
        return node;
    }

    public void Dispose() => Host.Dispose();
}
