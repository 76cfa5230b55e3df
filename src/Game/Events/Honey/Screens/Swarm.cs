/*
 * Moves a few icons along smooth curves that are computed from Time alone, so no bee keeps a state
 * of its own. The random start lets each swarm begin elsewhere.
 */
namespace Zimoweave;

/// <summary>Some bees that fly about. In some seasons they are other animals.</summary>
public sealed class Swarm : AmbientNode
{
    private readonly Icon[] bees;

    public Swarm(int count)
    {
        Size = Length.Fill;
        Touchable = false;
        Time = App.Current.Random.NextSingle() * 9;
        Children = bees = [.. Enumerable.Range(0, count).Select(i =>
            new Icon(HarvestTheme.Current.Bee, 84 - 8 * i) { Anchor = Place.TopLeft, Pivot = Place.Center })];
    }

    protected override void Animate()
    {
        foreach (var (i, bee) in bees.Index())
        {
            // Speed and phase differ by index, so the bees don't fly in step. Their x stays
            // between 8% and 92% of the width.
            float t = Time * (.34f + .05f * i) + i * 2.1f;
            bee.Translation = new(ActualSize.X * (.5f + .42f * MathF.Sin(t)),
                ActualSize.Y * (.36f + .2f * MathF.Sin(t * 1.7f + i))
                + 8 * MathF.Sin(Time * 7 + i));
            bee.Rotation = .25f * MathF.Cos(t);
        }
    }
}
