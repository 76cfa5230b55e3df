namespace Zimoweave;

/// <summary>Something beside the board comes or goes. So it stays, until the lesson ends.</summary>
public sealed class ShowHideUiElementTutorialAction : InvokableTutorialActionBase
{
    public ActionType actionType;
    public UiType uiType;

    protected override bool Outlasts => true;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        TutorialObjectIdentifier.Show(uiType, actionType == ActionType.Show);
        if (actionType == ActionType.Hide) Run.Lease("hidden", () => TutorialObjectIdentifier.Show(uiType, true));
    }
}

/// <summary>
/// The way out of the lesson, above everything else. It plays the last step, so that what counts there counts.
/// </summary>
public sealed class ShowSkipButtonTutorialAction : InvokableTutorialActionBase
{
    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (GameCanvasManager.Current is not { skipTutButton: { } button } canvas) return;
        (button.Lift, button.Active) = (Layers.Counter, true);
        button.SetOnClickEvent(() => SkipConfirmationMessage.ShowMessageConfirmation(useAutoAdvance: true));
        Run.Lease("skip button", () =>
        {
            button.Lift = 0;
            canvas.SetSkipTutorialButton(Lesson.isShowing ? Lesson : null);
        });
    }
}

/// <summary>Zimo, large, at a place of the board, in cells from its lower left corner. So he stays.</summary>
public sealed class ShowHideBigZimoCharacter : InvokableTutorialActionBase
{
    public ActionType actionType;
    /// <summary>What he does: a <see cref="ZimoAct"/>.</summary>
    public string animationStateName = "";
    public Vector2 worldPosition;

    protected override bool Outlasts => true;

    public override Steps InvokeIn(Action? SetMoveToNextStep)
    {
        if (Layer is not { } on) yield break;
        var zimo = on.Find<BigZimoTutorialCharacter>();
        if (actionType == ActionType.Hide) zimo?.Remove();
        else
        {
            zimo ??= on.Add(new BigZimoTutorialCharacter());
            Run.Lease("large Zimo", zimo.Remove);
            on.Keep(Run, () => zimo.Offset = on.PlaceOf(worldPosition));
            zimo.Act(animationStateName);
        }
        yield return Wait.Seconds(1);
    }
}

/// <summary>Lets the Zimo of the level act.</summary>
public sealed class InvokeAnimationStateEvent : InvokableTutorialActionBase
{
    public string iD = "";
    /// <summary>A <see cref="ZimoAct"/>.</summary>
    public string animationStateName = "";

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (TutorialObjectIdentifier.Find(iD) is Zimo zimo && Enum.TryParse<ZimoAct>(animationStateName, out var act))
            zimo.Play(act);
    }
}
