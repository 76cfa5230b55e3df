namespace Zimoweave;

/// <summary>
/// What Zimo says in a tutorial. The newest text is shown; when it is taken back, the text before it is shown again.
/// </summary>
public sealed partial class Tutorial
{
    /// <summary>
    /// How long Zimo stays after the last word, in seconds, so that Zimo doesn't go and come again between two steps.
    /// </summary>
    private const float SecondsBeforeLeaving = .3f;

    private sealed record Sentence(string Text, Vector2 Offset);

    private readonly List<Sentence> sentences = [];
    private ZiMoTutorialMessage? instantiatedZiMoMessage;
    private Routine? explanation, leaveRoutine;
    private Action? tapAction;

    /// <param name="owner">The text is taken back when this owner ends, if not before.</param>
    public Lease Say(Owner owner, string text, Vector2 offset = default)
    {
        var sentence = new Sentence(text, offset);
        sentences.Add(sentence);
        UpdateSpeech();
        return owner.Lease("said", () =>
        {
            sentences.Remove(sentence);
            UpdateSpeech();
        });
    }

    /// <summary>
    /// Lets Zimo say the newest text, or leave if there is none. If Zimo appears in the first or third step of the
    /// tutorial about the hedge boss, Zimo looks frightened.
    /// </summary>
    private void UpdateSpeech()
    {
        leaveRoutine?.End();
        if (sentences.Count == 0 && isFinished) DismissZimo();
        else if (sentences.Count == 0) leaveRoutine = Start(LeaveLater());
        else if (Layer is { } layer)
        {
            bool hasJustAppeared = instantiatedZiMoMessage == null;
            bool isScared = hasJustAppeared && tutorialType == TutorialType.HedgeBoss && stepCounter is 1 or 3;
            instantiatedZiMoMessage ??= layer.Add(new ZiMoTutorialMessage(layer));
            instantiatedZiMoMessage.SetMessage(sentences[^1].Text, sentences[^1].Offset, isScared);
            if (hasJustAppeared && tapAction != null) instantiatedZiMoMessage.AskForTap(tapAction);
        }
    }

    /// <summary>
    /// Places Zimo again after the window has changed its size. The text appears without an animation, because a player
    /// may drag the edge of the window for a while.
    /// </summary>
    private void PlaceSpeaker()
    {
        if (instantiatedZiMoMessage == null) return;
        instantiatedZiMoMessage.Remove();
        instantiatedZiMoMessage = null;
        if (sentences.Count == 0) return;
        instantiatedZiMoMessage = Layer!.Add(new ZiMoTutorialMessage(Layer, shownText: sentences[^1].Text));
        UpdateSpeech();
        if (tapAction != null) instantiatedZiMoMessage.AskForTap(tapAction);
    }

    private Steps LeaveLater()
    {
        do
        {
            yield return Wait.Seconds(SecondsBeforeLeaving);
        }
        while (Board.PictureAnimation.IsRunning);  // Zimo stays, to say afterwards what the picture shows
        DismissZimo();
    }

    /// <summary>
    /// Lets Zimo leave. If the scene changes next, Zimo stays, because the other Zimo of the level would come back for
    /// just a moment. But before a gift, there is time for that.
    /// </summary>
    private void DismissZimo()
    {
        if (isFinished && LeavesScene && gift == null) return;
        if (instantiatedZiMoMessage is { IsInTree: true } message) message.PlayOut();
        instantiatedZiMoMessage = null;
    }

    /// <summary>
    /// Waits for a tap anywhere, which calls the action once. The request is shown at Zimo's bubble, or in a corner if
    /// nobody speaks.
    /// </summary>
    public Lease AskForTap(Owner owner, Action onTap)
    {
        tapAction = onTap;
        instantiatedZiMoMessage?.AskForTap(onTap);
        var tapArea = instantiatedZiMoMessage != null ? null
            : Layer?.Add(new TapAnywhere(onTap) { Children = [new TapToContinue { Offset = new(-90, -90) }] });
        return owner.Lease("asks", () =>
        {
            tapAction = null;
            tapArea?.Remove();
            if (instantiatedZiMoMessage is { IsInTree: true } message) message.AskForTap(null);
        });
    }

    // ---- mistakes
    /// <summary>
    /// Explains a mistake without blaming the player: the clues that the move breaks light up, and Zimo says what they
    /// mean. A tutorial that is made of actions has its own explanations, or none.
    /// </summary>
    public void ExplainMistake(Vector2Int cell)
    {
        if (isFinished || Layer == null || stepCounter == 0 || overide != null) return;
        explanation?.End();
        explanation = Start(Explain(cell));
    }

    private Steps Explain(Vector2Int cell)
    {
        PairHolder row = Board.GetPairHolder(cell.x, true), column = Board.GetPairHolder(cell.y, false);
        // The line with fewer open cells is easier to understand.
        var strip = row.completedPercentage >= column.completedPercentage ? row : column;
        string numbers = string.Join(" ", strip.TextPairs.Select(number => number.GetNumber()));
        string key = Board[cell].ShouldBeFilled ? "mistake_needs_cell" : "mistake_leaves_empty";
        using var speech = Say(this, Text.Tutorials(key, ("numbers", Palette.Highlight(numbers))));
        strip.PlayHighlight(StripHighlight.Explanation);
        using var highlight = Lease("explained", () => strip.StopHightlight(StripHighlight.Explanation));
        yield return Wait.Seconds(3.5f);
    }
}
