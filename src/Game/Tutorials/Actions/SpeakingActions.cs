namespace Zimoweave;

/// <summary>Lets somebody speak: Zimo, or a thing with a name.</summary>
public abstract class SpeakingTutorialAction : InvokableTutorialActionBase
{
    internal const string ZimoId = "topHudZimo";

    /// <summary>
    /// Lets somebody say a text until the lease ends. After that, Zimo says the previous text again; the bubble of any
    /// other speaker closes.
    /// </summary>
    protected Lease Say(string speakerId, string text)
    {
        if (speakerId == ZimoId || Layer is not { } layer) return Tutorial.Say(Run, text);
        if (TutorialObjectIdentifier.Find(speakerId) is not { } speaker) return Tutorial.Say(Run, text);
        var placement = layer.KeepPlaced(Run, () =>
        {
            SpeechBubbleManager.Say(default, "");  // an empty text closes all bubbles
            SpeechBubbleManager.Say(speaker.Center, text);
        });
        return Run.Lease("said", () =>
        {
            placement.End();
            SpeechBubbleManager.Say(default, "");
        });
    }

    protected Steps SayFor(float seconds, string speakerId, string text)
    {
        using var speech = Say(speakerId, text);
        yield return Wait.Seconds(seconds);
    }
}

/// <summary>Says a sentence, for as long as the step lasts or for some seconds.</summary>
public sealed class SpeechBubbleTutorialAction : SpeakingTutorialAction
{
    public string identifier = ZimoId;
    /// <summary>A key in the localization table Tutorials.</summary>
    public string message = "";
    /// <summary>How long the sentence is shown, in seconds; 0 for as long as the step lasts.</summary>
    public float messageDuration;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (messageDuration > 0) Run.Start(SayFor(messageDuration, identifier, Text.Tutorials(message)));
        else Say(identifier, Text.Tutorials(message));
    }
}

/// <summary>Explains mistakes on some cells in the tutorial's own words.</summary>
public abstract class MistakeTutorialAction : SpeakingTutorialAction
{
    /// <summary>A key in the localization table Tutorials.</summary>
    public string customMessageKey = "";
    public List<Vector2Int> tilesToEvaluate = [];
    public string locationIdentifier = ZimoId;

    private Routine? explanation;

    protected override void Begin(Action? SetMoveToNextStep) => Run.Listen(TileStack.OnTileSolved, EvaluateTiles);

    private void EvaluateTiles(Vector2Int cell)
    {
        if (!tilesToEvaluate.Contains(cell) || Board[cell].State != TileState.Incorrect) return;
        if (explanation.IsRunning) return;
        explanation = Run.Start(Explain(cell));
    }

    protected abstract Steps Explain(Vector2Int cell);
}

/// <summary>Says the explanation for a while. The player can go on meanwhile.</summary>
public sealed class RegisterCustomMistakeMessage : MistakeTutorialAction
{
    /// <summary>How long the explanation is shown, in seconds.</summary>
    public float customMessageDuration = 1;

    protected override Steps Explain(Vector2Int cell) =>
        SayFor(customMessageDuration, locationIdentifier, Text.Tutorials(customMessageKey));
}

/// <summary>Says the explanation, and waits for a tap. Lines that have to stay empty have texts of their own.</summary>
public sealed class RegisterFullStopMistakeTutorialAction : MistakeTutorialAction
{
    protected override Steps Explain(Vector2Int cell)
    {
        bool isTapped = false;
        using var speech = Say(locationIdentifier, Text.Tutorials(DestermineMistakeType(cell)));
        using var switchReturn = Run.Lease("hidden", () => TutorialObjectIdentifier.Show(UiType.SwitchButton, true));
        TutorialObjectIdentifier.Show(UiType.SwitchButton, false);
        using var tapRequest = Tutorial.AskForTap(Run, () => isTapped = true);
        yield return Wait.Until(() => isTapped);
    }

    /// <summary>Returns the text key of the explanation for a mistake on this cell.</summary>
    private string DestermineMistakeType(Vector2Int cell)
    {
        bool isRowEmpty = IsEmpty(cell.x, isRow: true), isColumnEmpty = IsEmpty(cell.y, isRow: false);
        if (isRowEmpty && isColumnEmpty) return "intro_tut_horizontal_and_vertical_mistake_msg";
        if (isRowEmpty) return "intro_tut_horizontal_mistake_msg";
        return isColumnEmpty ? "intro_tut_vertical_mistake_msg" : customMessageKey;
    }

    private bool IsEmpty(int line, bool isRow) => Board.GetPairHolder(line, isRow).GetFilledTilesCount() == 0;
}
