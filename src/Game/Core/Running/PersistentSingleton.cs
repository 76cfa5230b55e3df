namespace Zimoweave;

/// <summary>A manager that lives as long as the app. The first use of Instance creates it.</summary>
public abstract class PersistentSingleton<T> : Owner where T : PersistentSingleton<T>, new()
{
    private bool isInitialized;

    public static T Instance
    {
        get
        {
            var instance = App.Get<T>();
            if (instance.isInitialized) return instance;
            instance.isInitialized = true;  // set first, because OnInstanceSet may use Instance, too
            instance.OnInstanceSet();
            return instance;
        }
    }

    /// <summary>
    /// Called once, when the manager is first used: subscribe to events, read settings, and start what runs for ever.
    /// </summary>
    protected virtual void OnInstanceSet() { }
}
