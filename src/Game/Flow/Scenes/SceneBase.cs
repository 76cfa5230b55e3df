namespace Zimoweave;

/// <summary>
/// The root of a scene. A scene sets itself up in four steps: the first two when it joins the tree, the other two
/// when everything in it has its place.
/// </summary>
public abstract class SceneBase : Node
{
    /// <summary>A scene has started.</summary>
    public static Signal<Scenes> onSceneChange => Events<SceneBase>.Get<Signal<Scenes>>();

    protected SceneBase() => Width = Height = Length.Fill;

    protected virtual void BeforeAwake() { }
    protected virtual void AfterAwake() { }
    protected virtual void BeforeStart() { }
    protected virtual void AfterStart() { }

    protected override void OnEnter()
    {
        BeforeAwake();
        AfterAwake();
        Start(Starting());
    }

    private Steps Starting()
    {
        yield return Wait.Layout;
        Log.Guard(BeforeStart, this);
        onSceneChange.Raise(ZimoSceneManager.Instance.GetActiveScene());
        if (App.Current.IsCovered) yield return null;           // no frame has to do all of it
        Log.Guard(AfterStart, this);
    }
}
