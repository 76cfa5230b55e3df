namespace Zimoweave;

/// <summary>
/// What the last levels have done for the pet fills up beside its button; only then its screen comes. Who wants to play
/// on doesn't wait for that.
/// </summary>
public sealed class InteractionPetTasks : ZimoInteraction
{
    public InteractionPetTasks() => priority = 102;

    public override void Run() => Game.Start(GoOn(Game.Start(Show())));

    private static Steps Show()
    {
        yield return Wait.Seconds(1);                               // the buttons come back
        if (!GameManager.IsMapCovered() && App.Current.Root.Find<RavudadeButton>() is { } sign)
            yield return sign.Start(sign.ShowTasks());
    }

    private static Steps GoOn(Job showing)
    {
        yield return Wait.Until(() => showing.Ended || Game.IsPlayerWaiting);
        Game.RunMapInteractionQueue();
    }
}
