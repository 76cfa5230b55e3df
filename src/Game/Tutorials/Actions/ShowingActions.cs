namespace Zimoweave;

/// <summary>Shows or hides a thing beside the board. A hidden thing comes back when the tutorial ends.</summary>
public sealed class ShowHideUiElementTutorialAction : InvokableTutorialActionBase
{
    public ActionType actionType;
    public UiType uiType;

    protected override bool LastsUntilEnd => true;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        TutorialObjectIdentifier.Show(uiType, actionType == ActionType.Show);
        if (actionType == ActionType.Hide) Run.Lease("hidden", () => TutorialObjectIdentifier.Show(uiType, true));
    }
}

/// <summary>
/// Shows the button that skips the tutorial, above everything else. Skipping still plays the last step, because that
/// step may record the player's progress.
/// </summary>
public sealed class ShowSkipButtonTutorialAction : InvokableTutorialActionBase
{
    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (GameCanvasManager.Current is not { skipTutButton: { } button } canvas) return;
        button.OverlayOrder = ScreenLayers.Counter;
        button.Active = true;
        button.SetOnClickEvent(() => SkipConfirmationMessage.ShowMessageConfirmation(useAutoAdvance: true));
        Run.Lease("skip button", () =>
        {
            button.OverlayOrder = 0;
            canvas.SetSkipTutorialButton(Tutorial.isShowing ? Tutorial : null);
        });
    }
}

/// <summary>
/// Shows or hides a large Zimo. Its place is measured in cells from the lower left corner of the board. Zimo stays
/// after the step.
/// </summary>
public sealed class ShowHideBigZimoCharacter : InvokableTutorialActionBase
{
    public ActionType actionType;
    /// <summary>What Zimo does: the name of a <see cref="ZimoAct"/>.</summary>
    public string animationStateName = "";
    public Vector2 worldPosition;

    protected override bool LastsUntilEnd => true;

    public override Steps InvokeIn(Action? SetMoveToNextStep)
    {
        if (Layer is not { } layer) yield break;
        var zimo = layer.Find<BigZimoTutorialCharacter>();
        if (actionType == ActionType.Hide) zimo?.Remove();
        else
        {
            zimo ??= layer.Add(new BigZimoTutorialCharacter());
            Run.Lease("large Zimo", zimo.Remove);
            layer.KeepPlaced(Run, () => zimo.Offset = layer.PositionOf(worldPosition));
            zimo.Act(animationStateName);
        }
        yield return Wait.Seconds(1);
    }
}

/// <summary>Lets the Zimo of the level play an animation.</summary>
public sealed class InvokeAnimationStateEvent : InvokableTutorialActionBase
{
    public string iD = "";
    /// <summary>The name of a <see cref="ZimoAct"/>.</summary>
    public string animationStateName = "";

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (TutorialObjectIdentifier.Find(iD) is Zimo zimo && Enum.TryParse<ZimoAct>(animationStateName, out var act))
            zimo.Play(act);
    }
}
