namespace Zimoweave;

// Zimo at the board, his speech bubble, and the words of praise near him.
public sealed partial class SceneGame
{
    private const float ZimoSize = 440;
    /// <summary>How long Zimo takes to fade in or out, in seconds.</summary>
    public const float ZimoFadeTime = .2f;
    /// <summary>The part of Zimo's height that is only feelers. A word may cover them.</summary>
    private const float FeelersFraction = .23f;

    private readonly HashSet<string> zimoHiddenFor = [];

    /// <summary>
    /// Zimo's position along the upper edge of the card. With worms or a boss he stands further left, because they need
    /// the space.
    /// </summary>
    private static Vector2 ZimoAnchor
    {
        get
        {
            if (Game.CurrentModel?.GetBossName() != null) return new(.14f, 0);
            return new(Game.CurrentModel?.GetWormsCount() > 0 ? .2f : .5f, 0);
        }
    }

    /// <summary>True if Zimo stands further left, because worms or a boss need the space in the middle.</summary>
    private static bool IsZimoAside => ZimoAnchor.X < .5f;

    /// <summary>
    /// Shows or hides Zimo at the board. He hides while a tutorial or a popup shows him elsewhere, so that there is
    /// only one Zimo on the screen.
    /// </summary>
    /// <param name="reason">A name for the reason. Zimo comes back when no reason to hide is left.</param>
    public void ShowZimo(bool show, string reason, float seconds = ZimoFadeTime)
    {
        bool isChanged = show ? zimoHiddenFor.Remove(reason) : zimoHiddenFor.Add(reason);
        if (isChanged && zimo.IsInTree) zimo.FadeActive(zimoHiddenFor.Count == 0, seconds);
    }

    /// <summary>
    /// Shows a speech bubble with Zimo's words. If he stands beside the board, the bubble stays within his column.
    /// </summary>
    public void LetZimoSay(string text, float seconds)
    {
        var head = zimo.ToScreen(new(zimo.ActualSize.X / 2, 0));
        SpeechBubbleManager.Say(ZimoColumnWidth == 0
            ? new SpeechBubble(head, text, seconds)
            : new SpeechBubble(head, text, seconds, tailPosition: .5f,
                maxWidth: (ZimoColumnWidth - 140) / Bubble.WideScale));
    }

    /// <summary>
    /// Returns the place for a word of praise with this size: where it can be largest, and as near to Zimo as possible.
    /// The word doesn't cover Zimo, a boss or the counters.
    /// </summary>
    private Rect PlaceForPraise(Vector2 wordSize)
    {
        var board = card.Bounds;
        var face = zimo.Bounds;
        face.Top += FeelersFraction * face.Height;
        IEnumerable<Rect> freeAreas = ActualSize.IsWide()
            ? [new(Edge, LevelBar.RowBottom, board.Left - Edge, ActualSize.Y)]
            : [new(Edge, LevelBar.RowBottom, ActualSize.X - Edge, board.Top)];
        foreach (var obstacle in bar.CounterAreas.Append(boss.ScreenArea).Append(face))
            freeAreas = freeAreas.SelectMany(area => FreeAreasAround(obstacle, area));
        var largest = freeAreas.MaxBy(ScaleIn);
        var halfSize = wordSize * ScaleIn(largest) / 2;
        var topLeft = new Vector2(largest.Left, largest.Top) + halfSize;
        var bottomRight = new Vector2(largest.Right, largest.Bottom) - halfSize;
        var middle = Vector2.Clamp(zimo.Center, topLeft, bottomRight);
        return new(middle.X - halfSize.X, middle.Y - halfSize.Y, middle.X + halfSize.X, middle.Y + halfSize.Y);

        float ScaleIn(Rect area) => MathF.Min(1, MathF.Min(area.Width / wordSize.X, area.Height / wordSize.Y));
    }

    /// <summary>Returns the parts of an area that an obstacle leaves free: above, at both sides, and below.</summary>
    private static Rect[] FreeAreasAround(Rect obstacle, Rect area)
    {
        if (!obstacle.IntersectsWith(area)) return [area];
        return
        [
            area with { Bottom = obstacle.Top }, area with { Left = obstacle.Right },
            area with { Right = obstacle.Left }, area with { Top = obstacle.Bottom },
        ];
    }
}
