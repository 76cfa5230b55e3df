/*
 * Builds a small RocketScene from an example with two safes and plays its clips in turn, each
 * yield holding back the next step until the clip or pause is over.
 */
namespace Zimoweave;

/// <summary>The rocket flies to the first safe, and comes back with the umbrella, again and again.</summary>
public sealed class RocketTrip : Replay
{
    private const int Levels = 3;
    private static readonly ZoruzaDodu example = new()
    {
        rewardsMilestones = [Levels, 2 * Levels], milestoneRewards = [[], []], milestoneTiers = [1, 2],
    };

    protected override Steps Show()
    {
        var column = example.Column;
        var scene = Add(new RocketScene(example, ClimbColumn.Floor) { IsSmall = true });
        // With Levels = 3 this runs for wins 1 to 4. The third win opens the first safe, and the
        // fourth takes the rocket one level past it, so that there is a height to fall from.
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
