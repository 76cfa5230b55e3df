namespace Zimoweave;

/// <summary>
/// A short show that repeats, to explain the event: the rocket opens the first safe, flies on and falls back to it.
/// </summary>
public sealed class RocketDemo : Replay
{
    private const int Levels = 3;
    private static readonly ZoruzaDodu example = new()
    {
        rewardsMilestones = [Levels, 2 * Levels], milestoneRewards = [[], []], milestoneTiers = [1, 2],
    };

    protected override Steps Show()
    {
        var column = example.Column;
        var scene = Add(new RocketScene(example, ClimbColumn.StartHeight) { IsSmall = true });
        for (int wins = 1; wins <= Levels + 1; wins++)
        {
            yield return Wait.Seconds(.5f);
            yield return scene.Play(scene.Rise(column.HeightOf(wins)));
            if (wins == Levels) yield return scene.Play(scene.Poles[0].PlayRewardOpenAnimation());
        }
        yield return Wait.Seconds(.3f);
        yield return scene.Play(scene.Fall(column.HeightOf(Levels)));
        yield return Wait.Seconds(1.5f);
    }
}
