namespace Zimoweave;

/// <summary>
/// A bubble with what Zimo or somebody else says, above the speaker and towards the middle of the screen.
/// </summary>
public sealed class SpeechBubble : Bubble
{
    public Vector2 Coords => Target;
    public string Message { get; }
    /// <summary>How long the bubble stays, in seconds. 0: until it is told to close.</summary>
    public float Duration { get; set; }

    public SpeechBubble(Vector2 coords, string message, float duration = 0, bool tapToContinue = false,
        float? tailPosition = null, float maxWidth = 700) : base(message, coords, tailPosition, false, maxWidth)
    {
        Message = message;
        Duration = duration;
        if (tapToContinue) Add(new TapToContinue());
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        Listen(SpeechBubbleManager.newBubbleSpawn, RemoveIfReplaced);
        Listen(SpeechBubbleManager.forceHideBubble, HideMessage);
        Listen(SceneBase.onSceneChange, _ => Remove());
        Start(Speak());
    }

    private Steps Speak()
    {
        yield return Appear(this);
        if (Duration <= 0) yield break;
        yield return Wait.Seconds(Duration);
        HideMessage();
    }

    public void HideMessage() => Start(VanishAndRemove());
    protected override void Disappear() => HideMessage();

    private Steps VanishAndRemove()
    {
        yield return Vanish(this);
        Remove();
    }

    /// <summary>
    /// Closes this bubble at once when a new one appears at the same place, or when an empty message silences all.
    /// </summary>
    private void RemoveIfReplaced(Vector2 position, string message)
    {
        if (message.Length == 0 || Vector2.DistanceSquared(position, Coords) < 1e-2f) Remove();
    }
}
