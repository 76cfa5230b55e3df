namespace Zimoweave;

/// <summary>Lets the mascot speak, wherever it stands.</summary>
public static class SpeechBubbleManager
{
    /// <summary>Something is about to be said at a place.</summary>
    public static Signal<Vector2, string> newBubbleSpawn => Events<SpeechBubble>.Get<Signal<Vector2, string>>();
    public static Signal forceHideBubble => Events<SpeechBubble>.Get<Signal>();

    /// <summary>Replaces what was said at the same place. An empty message only silences all.</summary>
    public static void Say(Vector2 position, string message, float seconds = 0, bool tapToContinue = false) =>
        Say(new SpeechBubble(position, message, seconds, tapToContinue));

    /// <summary>The same with a bubble of another shape.</summary>
    public static void Say(SpeechBubble bubble)
    {
        newBubbleSpawn.Raise(bubble.Coords, bubble.Message);
        if (bubble.Message.Length > 0) App.Current.Root.Add(bubble);
    }

    /// <summary>It stands there to be read.</summary>
    public static bool IsSaid(Vector2 position, string message) => App.Current.Root.Children.OfType<SpeechBubble>()
        .Any(said => said.Message == message && Vector2.Distance(said.Coords, position) < 2);

    /// <summary>Tips and short words go with what they told of. What was said for longer stays.</summary>
    public static void DismissTips()
    {
        ToolTipBubble.Dismiss();
        foreach (var said in App.Current.Root.Children.OfType<SpeechBubble>().Where(one => one.Duration > 0).ToArray())
            said.Remove();
    }

    public static void ForceHideBubble() => forceHideBubble.Raise();
}
