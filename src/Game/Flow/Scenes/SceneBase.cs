namespace Zimoweave;

/// <summary>
/// The root of a scene. A scene is set up in four steps: the first two when it joins the tree, the other two after its
/// layout.
/// </summary>
public abstract class SceneBase : Node
{
    /// <summary>Raised when a scene has started.</summary>
    public static Signal<Scenes> onSceneChange => Events<SceneBase>.Get<Signal<Scenes>>();

    protected SceneBase() => Size = Length.Fill;

    protected virtual void BeforeAwake() { }
    protected virtual void AfterAwake() { }
    protected virtual void BeforeStart() { }
    protected virtual void AfterStart() { }

    protected override void OnEnter()
    {
        BeforeAwake();
        AfterAwake();
        Start(SetUpAfterLayout());
    }

    private Steps SetUpAfterLayout()
    {
        yield return Wait.Layout;
        Log.Guard(BeforeStart, this);
        onSceneChange.Raise(ZimoSceneManager.Instance.GetActiveScene());
        if (App.Current.IsCovered) yield return null;  // spreads the work over two frames
        Log.Guard(AfterStart, this);
    }
}
