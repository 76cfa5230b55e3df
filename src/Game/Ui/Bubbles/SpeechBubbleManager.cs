namespace Zimoweave;

/// <summary>Shows and closes the speech bubbles of Zimo and other speakers.</summary>
public static class SpeechBubbleManager
{
    /// <summary>Raised just before a message appears, with its place on the screen and its text.</summary>
    public static Signal<Vector2, string> newBubbleSpawn => Events<SpeechBubble>.Get<Signal<Vector2, string>>();
    public static Signal forceHideBubble => Events<SpeechBubble>.Get<Signal>();

    /// <summary>
    /// Shows a message and closes an earlier one at the same place. An empty message only closes all bubbles.
    /// </summary>
    public static void Say(Vector2 position, string message, float seconds = 0, bool tapToContinue = false) =>
        Say(new SpeechBubble(position, message, seconds, tapToContinue));

    /// <summary>Shows a bubble that the caller has made, for example with another width.</summary>
    public static void Say(SpeechBubble bubble)
    {
        newBubbleSpawn.Raise(bubble.Coords, bubble.Message);
        if (bubble.Message.Length > 0) App.Current.Root.Add(bubble);
    }

    /// <summary>True while this message is shown at this place.</summary>
    public static bool IsShowing(Vector2 position, string message) => App.Current.Root.Children.OfType<SpeechBubble>()
        .Any(bubble => bubble.Message == message && Vector2.Distance(bubble.Coords, position) < 2);

    /// <summary>
    /// Closes tips and messages with a time limit, because what they were about moves away. Messages without a limit
    /// stay.
    /// </summary>
    public static void DismissTips()
    {
        ToolTipBubble.Dismiss();
        var bubbles = App.Current.Root.Children.OfType<SpeechBubble>();
        foreach (var tip in bubbles.Where(bubble => bubble.Duration > 0).ToArray()) tip.Remove();
    }

    public static void ForceHideBubble() => forceHideBubble.Raise();
}
