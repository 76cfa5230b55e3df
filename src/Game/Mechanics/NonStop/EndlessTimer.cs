namespace Zimoweave;

/// <summary>
/// Counts down the time in which the player has to solve the next line. At zero the player loses a life, and the timer
/// waits for the next line or a new life.
/// </summary>
public sealed class EndlessTimer(NonStop rules, Func<bool> isHeld) : Owner
{
    private Routine? countdown;

    /// <summary>The seconds left.</summary>
    public float endlessTimer { get; private set; } = rules.Timer;
    public readonly Signal Ticked = new();

    public void TimerStart()
    {
        TimerStop();
        countdown = Start(RunCountdown());
    }

    public void TimerStop() => countdown?.End();

    private bool IsTimerStopped() => Game.boosterInUse || Game.shopInUse || Game.isGamePaused || isHeld();

    private Steps RunCountdown()
    {
        DebugLogger.Log(LoggingTopic.Events, "Endless Timer started");
        endlessTimer = rules.Timer;
        Ticked.Raise();
        while (endlessTimer > 0)
        {
            yield return Wait.Seconds(1);
            if (Game.livesCount == 0 || IsTimerStopped()) continue;
            endlessTimer--;
            Ticked.Raise();
        }
        Game.LoseLife(default);
    }
}
