/*
 * Starts an endless loop when shown: each round builds a new scene at the floor, rises one win at
 * a time, then shows the first wheel's button for three seconds, with a click that does nothing.
 */
namespace Zimoweave;

/// <summary>The submarine climbs the first tower, again and again.</summary>
public sealed class SubmarineTrip : Node
{
    private const int Levels = 3;
    private static readonly DavurezizEzir example = new() { rewardsMilestones = [Levels, 2 * Levels] };

    public SubmarineTrip() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    protected override void OnShow() => Start(Climb());

    private Steps Climb()
    {
        var column = new SubmarineColumn(example);
        while (true)
        {
            // Loops over a copy, because Remove changes Children.
            foreach (var old in Children.ToArray()) old.Remove();
            var scene = Add(new SubmarineScene(example, SubmarineColumn.Floor) { Foot = 110 });
            for (int wins = 1; wins <= Levels; wins++)
            {
                yield return Wait.Seconds(.7f);
                yield return scene.Play(scene.Rise(column.HeightOf(wins)));
            }
            scene.Towers[0].ShowSpinButton(() => { });
            yield return Wait.Seconds(3);
        }
    }
}
