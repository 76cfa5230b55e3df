namespace Zimoweave;

/// <summary>Puts another puzzle onto the board of the tutorial.</summary>
public sealed class LoadBoardTutorialAction : InvokableTutorialActionBase
{
    /// <summary>The name of a file in Tutorials/Levels.</summary>
    public string levelDataToLoad = "";
    /// <summary>True if the cells keep the size that they had on the board before.</summary>
    public bool bypassCameraReconfig;

    public override Steps InvokeIn(Action? SetMoveToNextStep)
    {
        if (!Tutorial.LeavesScene || TextAsset.Load(Tutorial.GetLevelPath(levelDataToLoad)) is not { } level)
        {
            Log.Error($"{nameof(LoadBoardTutorialAction)}: {levelDataToLoad} can't take this board's place");
            yield break;
        }
        Game.TutorialModel!.Setup(level, GameMode.Regular);
        if (Layer is { } layer) layer.KeepsCellSize = bypassCameraReconfig;
        Board.RemakeBoard();
        Tutorial.UnlockBoard();
        yield return Wait.Until(() => TileManager.boardReadyToPlay);
    }
}

/// <summary>
/// Shows the picture that was found, and gives the player time to admire it. The back key doesn't work meanwhile.
/// </summary>
public sealed class ReveaPictogramTutorialAction : InvokableTutorialActionBase
{
    private const float SecondsToAdmire = 2.6f;

    public override Steps InvokeIn(Action? SetMoveToNextStep)
    {
        Game.overideBackButton = true;
        Run.Lease("back key", () => Game.overideBackButton = false);
        Tutorial.Reveal();
        yield return Wait.Seconds(SecondsToAdmire);
    }
}

/// <summary>Removes the picture, so that the board can be played again.</summary>
public sealed class SoftResetTutorialSceneTutorialAction : InvokableTutorialActionBase
{
    protected override void Begin(Action? SetMoveToNextStep)
    {
        Tutorial.RemovePicture();
        if (Game.inputMode == InputMode.Cross) Game.ToggleInputMode();
    }
}

/// <summary>Covers the scene (Show), or uncovers it (Hide).</summary>
public sealed class ShowHideSceneCoverTutorialAction : InvokableTutorialActionBase
{
    public ActionType type;

    protected override bool LastsUntilEnd => true;

    public override Steps InvokeIn(Action? SetMoveToNextStep)
    {
        var scenes = ZimoSceneManager.Instance;
        if (type == ActionType.Hide)
        {
            scenes.ActionFadeOut.Raise();
            yield return Wait.Seconds(1);
            yield break;
        }
        if (!Tutorial.LeavesScene) Run.Lease("cover", scenes.ActionFadeOut.Raise);
        yield return scenes.Start(scenes.Cover());
    }
}

/// <summary>Uncovers a board that was made behind the cover.</summary>
public sealed class RevealSceneTutorialAction : InvokableTutorialActionBase
{
    public override Steps InvokeIn(Action? SetMoveToNextStep)
    {
        ZimoSceneManager.Instance.ActionFadeOut.Raise();
        yield return Wait.Seconds(1);
    }
}

/// <summary>Ends the tutorial after this step.</summary>
public sealed class ForceTutorialObjectDestructionTutorialAction : InvokableTutorialActionBase
{
    public override Steps InvokeOut()
    {
        Tutorial.FinishTutorial();
        yield return null;
    }
}
