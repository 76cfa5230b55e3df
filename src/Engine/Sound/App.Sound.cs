namespace Engine;

/// <summary>The app's sound.</summary>
public sealed partial class App
{
    /// <summary>Made when it is first asked for.</summary>
    public Sound Sound => One<Sound>();
}
