namespace Zimoweave;

/// <summary>Blocks touches on the board, until another action unblocks it or the tutorial ends.</summary>
public sealed class BlockInputTutorialAction : InvokableTutorialActionBase
{
    internal const string Blocker = "blockTutorialAction";

    protected override bool LastsUntilEnd => true;
    protected override void Begin(Action? SetMoveToNextStep) =>
        InputBlockerController.Block(Run, Blocker, BlockerType.Board);
}

public sealed class UnblockInputTutorialAction : InvokableTutorialActionBase
{
    protected override void Begin(Action? SetMoveToNextStep) =>
        InputBlockerController.UnblockInput(BlockInputTutorialAction.Blocker, BlockerType.Board);
}

/// <summary>Stops clue strips from answering taps: all of them, or those of some lines.</summary>
public sealed class BlockPairHolderInputTutorialAction : InvokableTutorialActionBase
{
    public bool blockAll = true;
    public List<int> rows = [], columns = [];

    protected override void Begin(Action? SetMoveToNextStep)
    {
        SetInteractable(false);
        Board.lockController.Reset();  // the player may have locked a line before, and couldn't unlock it now
        Run.Lease("strips", () => SetInteractable(true));
    }

    private void SetInteractable(bool interactable)
    {
        var strips = blockAll ? Board.PairHolders : GetStrips(rows, columns);
        foreach (var strip in strips) strip.IsInteractable = interactable;
    }
}

/// <summary>Blocks touches on one thing beside the board.</summary>
public sealed class BlockUiElementInputTutorialAction : InvokableTutorialActionBase
{
    public UiType uiType;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (TutorialObjectIdentifier.Find(uiType) is not { Touchable: true } element) return;
        element.Touchable = false;
        Run.Lease("blocked", () => element.Touchable = true);
    }
}
