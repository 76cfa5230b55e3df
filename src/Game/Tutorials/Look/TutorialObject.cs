namespace Zimoweave;

/// <summary>Things of the scenes at which tutorials point.</summary>
public enum TutorialSceneObjectId
{
    None, WormUi, WormUiText, SwitchBtn, BoosterShovelBtn, BoosterRocketsBtn, BoardFocusFade, HedgeTiles, TurboCharger,
    BoosterPaintBtn, PairHolder, Life, Timer, Score, AllBoosters, Board, Spider, SpiderUi, SpiderSwitchButton,
    RavudadePetScreen, RavudadeRename, RavudadeQuests, ZimobyeStatusBar, ZimoClashOpponent, ZimoClashTimer,
    ZimoClashMoves, HoneyTasksUI, BonusUI, ZodedeDariduriUI,
}

/// <summary>Marks the node in which it lies, so that tutorials find it without knowing the scene.</summary>
public sealed class TutorialObject : Node
{
    public TutorialSceneObjectId Id { get; }
    public Node targetObject => Parent!;
    private ZimoButton? targetButton => Parent as ZimoButton;

    private static TutorialSave Tutorials => Player.Tutorials;

    public TutorialObject(TutorialSceneObjectId id) => (Id, Loose, Touchable) = (id, true, false);

    protected override void OnEnter() => Tutorials.AddTutorialObject(this);
    protected override void OnLeave() => Tutorials.RemoveTutorialObject(this);

    public void AddListenerOnClick(Action action) => targetButton?.OnTap += action;
    public void RemoveListenerOnClick(Action action) => targetButton?.OnTap -= action;
    /// <summary>As if the player had tapped it.</summary>
    public void InvokeOnClick() => targetButton?.OnTap?.Invoke();
}
