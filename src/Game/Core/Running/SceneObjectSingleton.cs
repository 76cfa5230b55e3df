namespace Zimoweave;

/// <summary>
/// A node of which a scene has only one. The first use of Instance finds it in the tree, or adds it. It is removed
/// together with its scene.
/// </summary>
public abstract class SceneObjectSingleton<T> : Node where T : SceneObjectSingleton<T>, new()
{
    private sealed class Slot { public T? Instance; }

    public static bool HasInstance => App.Get<Slot>().Instance is { IsInTree: true };

    public static T Instance
    {
        get
        {
            if (!HasInstance) App.Get<Slot>().Instance = App.Current.Root.Find<T>() ?? App.Current.Root.Add(new T());
            return App.Get<Slot>().Instance!;
        }
    }
}
