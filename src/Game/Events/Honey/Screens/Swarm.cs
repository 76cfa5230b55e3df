namespace Zimoweave;

/// <summary>Some bees that fly about. In some seasons they are other animals.</summary>
public sealed class Swarm : Node
{
    private readonly Icon[] bees;
    private float time = App.Current.Random.NextSingle() * 9;

    public Swarm(int count)
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        Children = bees = [.. Enumerable.Range(0, count).Select(i =>
            new Icon(HarvestTheme.Current.Bee, 84 - 8 * i) { Anchor = Place.TopLeft, Pivot = Place.Center })];
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time += delta;
        foreach (var (i, bee) in bees.Index())
        {
            float t = time * (.34f + .05f * i) + i * 2.1f;
            bee.Translation = new(ActualSize.X * (.5f + .42f * MathF.Sin(t)),
                ActualSize.Y * (.36f + .2f * MathF.Sin(t * 1.7f + i))
                + 8 * MathF.Sin(time * 7 + i));
            bee.Rotation = .25f * MathF.Cos(t);
        }
    }
}
