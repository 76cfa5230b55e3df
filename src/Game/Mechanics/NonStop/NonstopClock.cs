namespace Zimoweave;

/// <summary>Shows the time until the next line has to be solved.</summary>
public sealed class NonstopClock(TileManager board) : ClockBar
{
    protected override void OnEnter()
    {
        Add(new TutorialObject(TutorialSceneObjectId.Timer));
        Listen(board.Built, () =>
        {
            var timer = board.nonStop!.timer;
            Show(timer, 0);
            Listen(timer.Ticked, () => Show(timer, timer.endlessTimer / Game.NonStop.Timer));
        });
    }

    private void Show(EndlessTimer timer, float share) => Show((int)timer.endlessTimer, share);
}
