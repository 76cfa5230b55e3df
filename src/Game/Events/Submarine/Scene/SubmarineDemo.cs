namespace Zimoweave;

/// <summary>A short show that repeats, to explain the event: the submarine climbs the first tower.</summary>
public sealed class SubmarineDemo : Replay
{
    private const int Levels = 3;
    private static readonly DavurezizEzir example = new() { rewardsMilestones = [Levels, 2 * Levels] };

    protected override Steps Show()
    {
        var column = example.Column;
        var scene = Add(new SubmarineScene(column, ClimbColumn.StartHeight) { IsSmall = true });
        for (int wins = 1; wins <= Levels; wins++)
        {
            yield return Wait.Seconds(.7f);
            yield return scene.Play(scene.Rise(column.HeightOf(wins)));
        }
        scene.Poles[0].ShowSpinButton(() => { });
        yield return Wait.Seconds(3);
    }
}
