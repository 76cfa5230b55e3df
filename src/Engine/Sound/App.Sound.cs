namespace Engine;

/// <summary>The app's sound.</summary>
public sealed partial class App
{
    /// <summary>Created when it is first used.</summary>
    public Sound Sound => Get<Sound>();
}
