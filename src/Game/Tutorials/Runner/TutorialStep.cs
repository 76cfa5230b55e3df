namespace Zimoweave;

/// <summary>What ends a step.</summary>
public enum TutorialStepType { TileSolved, UiButtonClick, ZiMoMessage, BoosterUsed, BoardSolved, StepHold }

public enum TutorialStepDirection { None, Row, Column }

/// <summary>
/// One step of a lesson: what of the board is seen and can be played, what is pointed at, and what ends it. Clue strips
/// are numbered as the board makes them: column 0, the rows from the top, and the other columns.
/// </summary>
public sealed partial class TutorialStep
{
    public TutorialStepType stepType;
    /// <summary>The cells that the step is about. The hand goes from the first to the last.</summary>
    public List<Vector2Int> tilesToProgress = [];
    public bool autofillRow = true, autofillColumn = true;
    /// <summary>They are one move: a key plays none of them until an arrow leads on.</summary>
    public bool inOneMove;
    /// <summary>The button that ends the step. Of the level's buttons, it alone can be tapped.</summary>
    public TutorialSceneObjectId buttonId;
    /// <summary>
    /// How the switch stands when it has been tapped; if it does so already, the step is left out. Who crosses the
    /// step's cells with the right mouse button needs no switch.
    /// </summary>
    public InputMode? switchTo;
    public Consumable boosterID;

    /// <summary>What Zimo says, as a key of the Tutorials table. In a step of its own it waits for a tap.</summary>
    public string ziMoMessage = "";
    /// <summary>What he says where there is a mouse, if that is something else.</summary>
    public string ziMoMessageForMouse = "";
    public Vector2 ziMoMessageOffset;
    /// <summary>What he says when the step only asks for its cells, and others are pressed.</summary>
    public string ziMoAnswer = "";

    public bool SHOW_ALL_TILES;
    public List<Vector2Int> tilesToShow = [];
    public bool SHOW_ALL_PAIR_HOLDERS, showRowNumbers, showColumnNumbers;
    public List<int> showCustomPairHolders = [];
    public bool ISOLATE_PAIR_HOLDER_BUTTONS, activateAllPairHolders;
    public List<int> isolateCustomPairHolderButtons = [];

    /// <summary>Frames and arrows: none, or for the numbers of rows or columns.</summary>
    public TutorialStepDirection FRAME_AND_ARROWS_DIRECTION;
    public bool showArrows, showTileFrames;
    public Color frameColor = Palette.Sun;
    public List<CustomFrameWrapper> customTileFrames = [];

    public bool SHOW_HAND_INDICATOR;
    public Vector2 handIndicatorOffset;
    public float handIndicatorTilt, handInactivityDelay;
    public TutorialSceneObjectId handStart, handEnd;

    public bool SHOW_SPOTLIGHT;
    public TutorialSceneObjectId spotlightObject;

    public bool makeNewBoardOnComplete, unblockAllOnStepComplete, showAllTilesOnComplete;
    /// <summary>The drag ends with each cell that is solved.</summary>
    public bool interruptDragForMove;

    public sealed record CustomFrameWrapper(Vector2Int start, Vector2Int end);
}
