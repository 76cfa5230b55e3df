namespace Zimoweave;

/// <summary>
/// Shows words of praise for finished lines. Each word appears at most once per board, so that it stays special.
/// </summary>
/// <param name="placeFor">Returns the place for a word of the given size. If the place is smaller, so is the
/// word.</param>
public sealed class EncouragementMessage(TileManager board, Func<Vector2, Rect> placeFor) : Node
{
    private sealed record Message(string TextKey, int Priority, Tone Tone);

    private static readonly Message awesome = new("awesome", 4, Tone.Blue);
    private static readonly Message genius = new("genius", 4, Tone.Violet);
    private static readonly Message nice = new("nice", 1, Tone.Green);
    private const float RiseDistance = 40, OutlineSize = 13;
    private static readonly Curve arch = progress => 4 * progress * (1 - progress);

    private readonly HashSet<Message> shownMessages = [];
    private double lastMistakeTime = -1;
    private Message? currentMessage;
    private TextCurveShape? currentLabel;

    protected override void OnEnter()
    {
        Listen(board.Built, Setup);
        Listen(board.AutoFilled, () => TryShowMessage(nice));
        Listen(GameManager.OnLifeLost, (_, _) =>
        {
            lastMistakeTime = App.Current.Time;
            currentLabel?.FadeOut(.15f);
        });
    }

    /// <summary>Watches the hardest line: the one whose runs are the shortest on average.</summary>
    private void Setup()
    {
        shownMessages.Clear();
        if (Game.IsTutorial) return;
        var hardest = board.PairHolders
            .OrderBy(strip => (float)strip.GetFilledTilesCount() / strip.GetNumbersCount())
            .ThenBy(strip => strip.GetNumbersCount())
            .First();
        Listen(hardest.AllNumbersFound, () => TryShowMessage(board.GridSize.x == 15 ? genius : awesome));
    }

    /// <summary>
    /// Shows a word of praise, but not for a line that was finished by a mistake, nor while a saved board is restored.
    /// </summary>
    private void TryShowMessage(Message message)
    {
        if (Game.IsTutorial || Game.IsIngameTutorial) return;  // Zimo speaks there
        if (!TileManager.boardReadyToPlay || lastMistakeTime == App.Current.Time) return;
        if (currentMessage != null && message.Priority < currentMessage.Priority) return;
        if (!shownMessages.Add(message)) return;
        currentLabel?.Remove();
        currentMessage = message;
        currentLabel = Add(new TextCurveShape(Text.Misc(message.TextKey))
        {
            Anchor = Place.TopLeft, Pivot = Place.Center, FontSize = 140,
            VertexCurve = arch, CurveScale = 34, OutlineColour = message.Tone.Edge, OutlineWidth = OutlineSize,
        });
        currentLabel.Start(Play(currentLabel));
    }

    private Steps Play(TextCurveShape label)
    {
        var fullSize = new Vector2(label.TextWidth + 2 * OutlineSize, label.FontSize + RiseDistance);
        var area = placeFor(fullSize);
        float scale = area.Width / fullSize.X;
        label.Tween(1.3f, t =>
            label.Translation = new(area.MidX, area.MidY + RiseDistance * scale * (.5f - t)), Ease.Linear);
        label.Tween(.32f, t => label.Scale = scale * t, Ease.OutBack);
        yield return Wait.Seconds(.95f);
        label.FadeOut(.3f);
        yield return Wait.Seconds(.3f);  // a mistake ends this fade, but the word still needs its time to fade out
        if (currentLabel == label)
        {
            currentMessage = null;
            currentLabel = null;
        }
        label.Remove();
    }
}
