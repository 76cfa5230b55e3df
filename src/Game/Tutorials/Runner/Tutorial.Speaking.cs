namespace Zimoweave;

/// <summary>
/// What Zimo says in a tutorial. The newest text is shown; when it is taken back, the text before it is shown again.
/// </summary>
public sealed partial class Tutorial
{
    /// <summary>
    /// How long Zimo stays after the last word, in seconds. Otherwise Zimo would go and come again between two steps.
    /// </summary>
    private const float Breath = .12f;

    private sealed record Word(string Text, Vector2 Offset);

    private readonly List<Word> words = [];
    private ZiMoTutorialMessage? instantiatedZiMoMessage;
    private Routine? explaining, leaving;
    private Action? asked;

    /// <param name="by">The text is taken back when this owner ends, if not before.</param>
    public Lease Say(Owner by, string text, Vector2 offset = default)
    {
        var word = new Word(text, offset);
        words.Add(word);
        Speak();
        return by.Lease("said", () =>
        {
            words.Remove(word);
            Speak();
        });
    }

    private void Speak()
    {
        leaving?.End();
        if (words.Count == 0 && isFinished) Leave();
        else if (words.Count == 0) leaving = Start(FallSilent());
        else if (Layer is { } on)
        {
            bool comes = instantiatedZiMoMessage == null;
            bool scared = comes && tutorialType == TutorialType.HedgeBoss && stepCounter is 1 or 3;
            instantiatedZiMoMessage ??= on.Add(new ZiMoTutorialMessage(on));
            instantiatedZiMoMessage.SetMessage(words[^1].Text, words[^1].Offset, scared);
            if (comes && asked != null) instantiatedZiMoMessage.Ask(asked);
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
        if (words.Count == 0) return;
        instantiatedZiMoMessage = Layer!.Add(new ZiMoTutorialMessage(Layer, said: words[^1].Text));
        Speak();
        if (asked != null) instantiatedZiMoMessage.Ask(asked);
    }

    private Steps FallSilent()
    {
        yield return Wait.Seconds(Breath);
        Leave();
    }

    private void Leave()
    {
        if (instantiatedZiMoMessage is { IsInTree: true } message) message.PlayOut();
        instantiatedZiMoMessage = null;
    }

    /// <summary>
    /// Waits for a tap anywhere, which calls the action once. The request is shown at Zimo's bubble, or in a corner if
    /// nobody speaks.
    /// </summary>
    public Lease AskForTap(Owner by, Action tapped)
    {
        asked = tapped;
        instantiatedZiMoMessage?.Ask(tapped);
        var anywhere = instantiatedZiMoMessage != null ? null
            : Layer?.Add(new TapAnywhere(tapped) { Children = [new TapToContinue { Offset = new(-90, -90) }] });
        return by.Lease("asks", () =>
        {
            asked = null;
            anywhere?.Remove();
            if (instantiatedZiMoMessage is { IsInTree: true } message) message.Ask(null);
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
        explaining?.End();
        explaining = Start(Explain(cell));
    }

    private Steps Explain(Vector2Int cell)
    {
        // The line with fewer open cells is easier to understand.
        PairHolder row = Board.GetPairHolder(cell.x, true), column = Board.GetPairHolder(cell.y, false);
        var strip = row.completedPercentage >= column.completedPercentage ? row : column;
        string numbers = string.Join(" ", strip.TextPairs.Select(number => number.GetNumber()));
        string key = Board[cell].ShouldBeFilled ? "mistake_needs_cell" : "mistake_leaves_empty";
        using var said = Say(this, Text.Tutorials(key, ("numbers", Palette.Highlight(numbers))));
        strip.PlayHighlight();
        using var end = Lease("explained", strip.StopHightlight);
        yield return Wait.Seconds(3.5f);
    }
}
