/*
 * Plays scripted events of two board obstacles: the boss action asks for the step to end once its
 * event is over, while the cone action does so only if the board has no cone controller.
 */
namespace Zimoweave;

/// <summary>Lets the ice boss attack a cell, or lose a life.</summary>
public sealed class IceBossTutorialAction : InvokableTutorialActionBase
{
    public enum Mode { Attack, TakeDamage }

    /// <summary>The longest time to wait for a throw, in seconds.</summary>
    private const float ThrowTimeout = 10;

    public Mode mode;
    public Vector2Int tileIndex;

    public override Steps InvokeIn(Action? SetMoveToNextStep)
    {
        // With another boss, or none, control falls through to the callback below, so the step
        // doesn't wait for an attack that can't happen.
        if (Board.theBoss is IceBoss boss)
        {
            if (mode == Mode.TakeDamage) boss.LoseLife();
            else yield return Run.Start(Attack(boss));
        }
        SetMoveToNextStep?.Invoke();
    }

    private Steps Attack(IceBoss boss)
    {
        bool hasLanded = false;
        // Started at time 50, the wait gives up once the time passes 60; the step then moves on
        // even without a hit.
        double deadline = App.Current.Time + ThrowTimeout;
        boss.TriggerTutorialAttack(tileIndex, () => hasLanded = true);
        yield return Wait.Until(() => hasLanded || App.Current.Time > deadline);
        if (!hasLanded)
            Log.Error($"{nameof(IceBossTutorialAction)}: attack callback never fired for tile {tileIndex} "
                + "— forcing progression.");
    }
}

/// <summary>Puts ice cream cones on some cells, until the tutorial ends.</summary>
public sealed class ZodedeDariduriReworkTutorialAction : InvokableTutorialActionBase
{
    public List<Vector2Int> tilePositions = [];

    protected override bool LastsUntilEnd => true;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Board.EventObjects.OfType<ZodedeDariduriReworkTileController>().FirstOrDefault() is not { } cones)
        {
            SetMoveToNextStep?.Invoke();
            return;
        }
        foreach (var cell in tilePositions) cones.TriggerTutorialSpawnCone(cell);
        // LastsUntilEnd keeps InvokeOut from ending Run, so the cones outlive the step and go when
        // the tutorial's cleanup ends it.
        Run.Lease("cones", () => tilePositions.ForEach(cones.RemoveTutorialCone));
    }
}
