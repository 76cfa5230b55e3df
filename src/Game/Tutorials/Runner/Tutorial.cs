using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// A tutorial: a list of small steps on a board, which are shown and then done by the player, or a list of actions
/// instead. It is read from its file each time, because it uses up its steps.
/// </summary>
public sealed partial class Tutorial : Owner
{
    // ---- what the file contains
    public TutorialType tutorialType;
    public List<TutorialStep> tutorialSteps = [];
    /// <summary>Actions that replace the steps.</summary>
    public TutorialOveride? overide;
    /// <summary>The names of the tutorial's own boards. If there are none, the tutorial runs over the level.</summary>
    public List<string> tutorialLevels = [];
    public bool isSkipable = true;
    /// <summary>How long the end is shown, in seconds.</summary>
    public float finishDelay;
    /// <summary>True if the player's next level follows the tutorial.</summary>
    public bool playRegularLevelOnComplete;
    /// <summary>The scene that follows the tutorial. The default, SplashScreen, stands for none.</summary>
    public Scenes openSceneOnComplete;

    // ---- while it runs
    private Action? onTutorialFinished;
    private TutorialStep? currentStep;
    private bool isFinished;
    /// <summary>True while the finished board shows its picture.</summary>
    private bool isRevealed;

    public bool isShowing { get; private set; }
    public bool isSkipped { get; set; }
    /// <summary>The number of steps that have begun.</summary>
    public int stepCounter { get; internal set; }
    /// <summary>True if the player has finished the tutorial before, and wants to see it again.</summary>
    public bool IsReplay { get; internal set; }
    public TileManager Board { get; private set; } = null!;
    /// <summary>True if at most one step is still to come. Nothing reads it.</summary>
    public bool lastStep => tutorialSteps.Count <= 1;
    public bool Override => overide != null;
    public int GetCurrentStep() => stepCounter;
    /// <summary>True if the player may solve the board in any order.</summary>
    public bool IsBoardFree => overide?.IsBoardFree ?? currentStep?.IsBoardFree == true;

    internal bool AsksForLineFrom(Vector2Int cell) => currentStep?.AsksForLineFrom(cell) == true;

    public static string GetPath(TutorialType type) => "Tutorials/Tutorial" + type;

    /// <summary>Loads a tutorial. Returns null if there is none, or if its file is wrong.</summary>
    public static Tutorial? Load(TutorialType type) => Load(GetPath(type));

    public static Tutorial? Load(string path)
    {
        if (TextAsset.Load(path) is not { } file) return null;
        try
        {
            return TutorialFile.Read(file.Text);
        }
        catch (JsonException e)
        {
            Log.Error(e, file.Name);
            return null;
        }
    }

    /// <summary>The file of the first of the tutorial's own boards.</summary>
    public TextAsset? FirstLevel => tutorialLevels is [var name, ..] ? TextAsset.Load(GetLevelPath(name)) : null;
    public static string GetLevelPath(string name) => "Tutorials/Levels/" + name;

    public void Show(TileManager board, Action onFinished)
    {
        Board = board;
        onTutorialFinished = onFinished;
        isShowing = true;
        stepCounter = 0;
        board.Own(this);
        GameCanvasManager.Current?.SetSkipTutorialButton(this);
        if (overide != null)
        {
            if (LeavesScene)
            {
                UnlockBoard();
                GameCanvasManager.Current?.ShowSwitchOnly();
            }
            overide.Setup(this);
            return;
        }
        Listen(TileStack.OnTileSolved, OnTileSolved);
        Listen(TileManager.BoosterStarted, (_, _) => HideHand());
        Listen(TileManager.BoosterUsed, OnBoosterUsed);
        Listen(TileManager.moveEnded, UpdateHand);
        ShowNextStep();
    }

    // ---- from step to step
    public void ShowNextStep() => Start(ShowNextStepCorutine());

    private Steps ShowNextStepCorutine()
    {
        yield return Wait.Layout;
        // The next step may name the picture, so the player sees the picture first.
        if (isRevealed && tutorialSteps.Count > 0) yield return Board.PictureAnimation;
        if (isFinished) yield break;
        stepCounter++;
        // A step that asks for the switch is left out if the switch has the right position already.
        while (tutorialSteps is [{ switchTo: { } mode }, ..] && mode == Game.inputMode) tutorialSteps.RemoveAt(0);
        if (tutorialSteps.Count == 0)
        {
            FinishTutorial();
            yield break;
        }
        currentStep = tutorialSteps[0];
        tutorialSteps.RemoveAt(0);
        currentStep.Show(this);
    }

    /// <summary>Ends a step that waits for something on the board, because that has happened.</summary>
    public void AdvanceHeldStep()
    {
        if (currentStep is { stepType: TutorialStepType.StepHold }) currentStep.Finish();
    }

    private void OnTileSolved(Vector2Int cell)
    {
        if (isFinished) return;
        if (currentStep is { } step)
        {
            bool waitsForCells = step.stepType is TutorialStepType.TileSolved or TutorialStepType.BoardSolved;
            if (waitsForCells || step.CanBeCrossed(cell)) step.CheckTiles();
        }
        if (tutorialLevels.Count > 0 && !isRevealed && Board.CheckGameDone()) Reveal();
    }

    /// <summary>
    /// True if these cells belong to a step that isn't done yet. A step counts as one move, however often the player
    /// lifts the finger: creatures and bosses wait until its last cell is solved.
    /// </summary>
    internal bool IsInStep(List<Vector2Int> cells) => currentStep is { stepType: TutorialStepType.TileSolved } step
        && cells.Exists(step.tilesToProgress.Contains) && !step.AreCellsSolved;

    private void OnBoosterUsed(Consumable booster)
    {
        if (isFinished || currentStep is not { stepType: TutorialStepType.BoosterUsed } step) return;
        if (step.boosterID == booster) step.Finish();
    }

    /// <summary>Loads the next one of the tutorial's own boards, if there is one.</summary>
    public void LoadNextTutorialLevel()
    {
        if (tutorialLevels.Count <= 1) return;
        tutorialLevels.RemoveAt(0);
        if (FirstLevel is { } level) Game.TutorialModel!.Setup(level, GameMode.Regular);
    }

    // ---- the picture
    internal void RemovePicture()
    {
        isRevealed = false;
        Layer?.RemovePicture();
    }

    internal void Reveal()
    {
        isRevealed = true;
        Board.RevealPictogram();
        if (Layer is { } layer && Board.loadedLevel is { levelImage: not null } level)
            layer.Start(layer.ShowDetailedPicture(LevelIcons.Of(level.levelName)));
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_EndLevelSuccess);
    }
}
