namespace Zimoweave;

/// <summary>
/// The things in the scenes at which tutorials can point. <see cref="EventName"/> explains the names of events in them.
/// </summary>
public enum TutorialSceneObjectId
{
    None, WormUi, WormUiText, SwitchBtn, BoosterShovelBtn, BoosterRocketsBtn, BoardFocusFade, HedgeTiles, TurboCharger,
    BoosterPaintBtn, PairHolder, Life, Timer, Score, AllBoosters, Board, Spider, SpiderUi, SpiderSwitchButton,
    RavudadePetScreen, RavudadeRename, RavudadeQuests, ZimobyeStatusBar, ZimoClashOpponent, ZimoClashTimer,
    ZimoClashMoves, HoneyTasksUI, BonusUI, ZodedeDariduriUI,
}

/// <summary>
/// Marks its parent node, so that the steps of tutorials find that node without knowing the scene. Tutorials that are
/// made of actions use <see cref="TutorialObjectIdentifier"/> instead.
/// </summary>
public sealed class TutorialObject : Node
{
    public TutorialSceneObjectId Id { get; }
    public Node targetObject => Parent!;
    private ZimoButton? targetButton => Parent as ZimoButton;

    private static TutorialSave Tutorials => Player.Tutorials;

    public TutorialObject(TutorialSceneObjectId id)
    {
        Id = id;
        IgnoresLayout = true;
        Touchable = false;
    }

    protected override void OnEnter() => Tutorials.AddTutorialObject(this);
    protected override void OnLeave() => Tutorials.RemoveTutorialObject(this);

    public void AddListenerOnClick(Action action) => targetButton?.OnTap += action;
    public void RemoveListenerOnClick(Action action) => targetButton?.OnTap -= action;
    /// <summary>Does what a tap by the player would do.</summary>
    public void InvokeOnClick() => targetButton?.OnTap?.Invoke();
}
