namespace Zimoweave;

/// <summary>
/// The base class of scenes with a game. Raises an event for each of the four steps in which the scene is set up.
/// </summary>
public abstract class GameScene<TScene> : SceneBase where TScene : GameScene<TScene>
{
    public static Signal OnBeforeAwake => Events<TScene>.Get<Signal>();
    public static Signal OnAfterAwake => Events<TScene>.Get<Signal>();
    public static Signal OnBeforeStart => Events<TScene>.Get<Signal>();
    public static Signal OnAfterStart => Events<TScene>.Get<Signal>();

    protected override void BeforeAwake() => OnBeforeAwake.Raise();
    protected override void AfterAwake() => OnAfterAwake.Raise();
    protected override void BeforeStart() => OnBeforeStart.Raise();
    protected override void AfterStart() => OnAfterStart.Raise();
}
