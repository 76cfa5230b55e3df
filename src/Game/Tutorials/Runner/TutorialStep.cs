namespace Zimoweave;

/// <summary>
/// What ends a step. StepHold waits for something on the board, see <see cref="Tutorial.AdvanceHeldStep"/>.
/// </summary>
public enum TutorialStepType { TileSolved, UiButtonClick, ZiMoMessage, BoosterUsed, BoardSolved, StepHold }

public enum TutorialStepDirection { None, Row, Column }

/// <summary>
/// One step of a tutorial: what is visible on the board and can be played, what the step points at, and what ends it.
/// Clue strips are numbered in the order in which the board creates them: first column 0, then the rows from the top,
/// then the other columns.
/// </summary>
public sealed partial class TutorialStep
{
    public TutorialStepType stepType;
    /// <summary>The cells that the step is about. The hand goes from the first to the last.</summary>
    public List<Vector2Int> tilesToProgress = [];
    /// <summary>Whether the empty cells of finished rows and columns are crossed out by themselves.</summary>
    public bool autofillRow = true, autofillColumn = true;
    /// <summary>
    /// True if the cells must be filled in one move. With the keyboard, nothing is filled until an arrow key goes on to
    /// the next cell.
    /// </summary>
    public bool inOneMove;
    /// <summary>The button that ends the step. Of the level's buttons, it alone can be tapped.</summary>
    public TutorialSceneObjectId buttonId;
    /// <summary>
    /// The position of the switch after the player has tapped it. If it has this position already, the step is left
    /// out. A player who crosses the step's cells with the right mouse button doesn't need the switch.
    /// </summary>
    public InputMode? switchTo;
    /// <summary>The booster that ends a step of the type BoosterUsed.</summary>
    public Consumable boosterID;

    /// <summary>
    /// What Zimo says, as a key in the localization table Tutorials. If the step is a message, Zimo waits for a tap.
    /// </summary>
    public string ziMoMessage = "";
    /// <summary>What Zimo says to players with a mouse, if that is something else.</summary>
    public string ziMoMessageForMouse = "";
    /// <summary>
    /// How far Zimo moves from the usual place above or below the board. Beside the board, Zimo doesn't move.
    /// </summary>
    public Vector2 ziMoMessageOffset;
    /// <summary>What Zimo says after the player has pressed a locked cell, if that is something else.</summary>
    public string ziMoAnswer = "";

    // ---- what becomes visible and can be tapped; lists of clue strips hold their numbers
    public bool SHOW_ALL_TILES;
    public List<Vector2Int> tilesToShow = [];
    /// <summary>
    /// Which clue strips appear: all, or those of the step's cells in rows or columns. Otherwise the list below names
    /// them.
    /// </summary>
    public bool SHOW_ALL_PAIR_HOLDERS, showRowNumbers, showColumnNumbers;
    public List<int> showCustomPairHolders = [];
    /// <summary>Which clue strips answer taps: those in the list below, or all.</summary>
    public bool ISOLATE_PAIR_HOLDER_BUTTONS, activateAllPairHolders;
    public List<int> isolateCustomPairHolderButtons = [];

    /// <summary>
    /// Whether frames and arrows are shown. The arrows begin at the numbers of the rows or of the columns.
    /// </summary>
    public TutorialStepDirection FRAME_AND_ARROWS_DIRECTION;
    public bool showArrows, showTileFrames;
    public Color frameColor = Palette.Sun;
    public List<CustomFrameWrapper> customTileFrames = [];

    public bool SHOW_HAND_INDICATOR;
    public Vector2 handIndicatorOffset;
    /// <summary>The tilt of the hand in degrees, and the seconds until the hand appears.</summary>
    public float handIndicatorTilt, handInactivityDelay;
    /// <summary>The things between which the hand moves. Without them, it points at the button or at cells.</summary>
    public TutorialSceneObjectId handStart, handEnd;

    /// <summary>True if a step of the type ZiMoMessage lights something up. Other steps have no light.</summary>
    public bool SHOW_SPOTLIGHT;
    /// <summary>The thing in the light. Without it, the button or the step's cells are lit.</summary>
    public TutorialSceneObjectId spotlightObject;

    // ---- what happens when the step ends
    public bool makeNewBoardOnComplete, unblockAllOnStepComplete, showAllTilesOnComplete;

    /// <summary>True if each solved cell ends the drag.</summary>
    public bool interruptDragForMove;

    public sealed record CustomFrameWrapper(Vector2Int start, Vector2Int end);
}
