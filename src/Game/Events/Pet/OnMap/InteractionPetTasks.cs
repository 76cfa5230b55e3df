namespace Zimoweave;

/// <summary>
/// Shows beside the pet's button what the last levels have done for the pet's tasks. The pet's popup opens after that.
/// If the player already wants to play on, nothing waits for the animation.
/// </summary>
public sealed class InteractionPetTasks : ZimoInteraction
{
    public InteractionPetTasks() => priority = 102;

    public override void Run() => Game.Start(ContinueAfter(Game.Start(Show())));

    private static Steps Show()
    {
        yield return Wait.Seconds(1);  // until the buttons are back
        if (!GameManager.IsMapCovered() && App.Current.Root.Find<RavudadeButton>() is { } petButton)
            yield return petButton.Start(petButton.ShowTasks());
    }

    private static Steps ContinueAfter(Job animation)
    {
        yield return Wait.Until(() => animation.Ended || PendingActions.Instance.IsPlayerWaiting);
        Game.RunMapInteractionQueue();
    }
}
