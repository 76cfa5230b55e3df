namespace Zimoweave;

/// <summary>A manager that lives as long as the app: the first call of its Instance makes it.</summary>
public abstract class PersistentSingleton<T> : Owner where T : PersistentSingleton<T>, new()
{
    private bool isSet;

    public static T Instance
    {
        get
        {
            var one = App.One<T>();
            if (one.isSet) return one;
            one.isSet = true;                   // first, so that what the start-up calls may ask for the instance
            one.OnInstanceSet();
            return one;
        }
    }

    /// <summary>Once, at the first call: listen, read settings, start what runs for ever.</summary>
    protected virtual void OnInstanceSet() { }
}
