namespace Zimoweave;

/// <summary>The rocket flies to the first safe, and comes back with the umbrella, again and again.</summary>
public sealed class RocketTrip : Node
{
    private const int Levels = 3;
    private static readonly ZoruzaDodu example = new()
    {
        rewardsMilestones = [Levels, 2 * Levels], milestoneRewards = [[], []], milestoneTiers = [1, 2],
    };

    public RocketTrip() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    protected override void OnShow() => Start(Fly());

    private Steps Fly()
    {
        var column = new RocketColumn(example);
        while (true)
        {
            foreach (var old in Children.ToArray()) old.Remove();
            var scene = Add(new RocketScene(example, RocketColumn.Floor) { Foot = 110 });
            foreach (int wins in new[] { 1, 2, 3, 4 })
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
}
