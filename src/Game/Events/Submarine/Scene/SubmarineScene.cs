using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The towers in the sea, one upon the other, and the submarine that climbs beside them.</summary>
public sealed class SubmarineScene : Node
{
    private const float Speed = 420, UnderGround = 330, ToSurface = 420;
    private readonly SubmarineColumn column;
    /// <summary>From the ground to the upper end of everything.</summary>
    private readonly float sky;
    private readonly SubmarineWater water = new();
    private readonly FishSpawner above = new(FishSpawner.Side.Left, "tropical-fish", "fish", "dolphin", "turtle");
    private readonly FishSpawner below = new(FishSpawner.Side.Right, "jellyfish", "squid", "blowfish", "octopus");
    private readonly Node world = new() { Width = Length.Fill, Anchor = Place.TopLeft };
    private readonly Submarine submarine = new();

    public IReadOnlyList<SubmarinePoleObject> Towers { get; }
    public Node Vessel => submarine;
    /// <summary>Of the submarine, over the ground.</summary>
    public float Depth { get; private set; }
    /// <summary>Full batteries.</summary>
    public int Charge { set => submarine.Charge = value; }
    /// <summary>The scene is cut to so many units below, where it is seen through a window.</summary>
    public float Foot { private get; init; } = UnderGround;

    public SubmarineScene(DavurezizEzir config, float depth)
    {
        (column, Depth) = (new(config), depth);
        sky = column.Top + ToSurface + SubmarineSurface.Tall;
        (Width, Height, Clips) = (Length.Fill, Length.Fill, true);
        Children = [water, below, above, world];
        world.Height = sky + SubmarineGround.Deep;
        world.Add(new SubmarineSurface());
        world.Add(new SubmarineGround { Offset = V(0, sky) });
        Towers = [.. Enumerable.Range(0, column.Towers)
            .Select(i => world.Add(new SubmarinePoleObject(column, i) { Order = -i }))];
        world.Add(submarine).Order = 1;
    }

    protected override void OnArranged() => Stand();
    protected override void Update(float delta) => Stand();

    /// <summary>The submarine stays in the middle; only at the ground it is seen farther down.</summary>
    private void Stand()
    {
        float camera = MathF.Max(Depth - Extent.Y * .46f, -Foot), way = column.Top - Extent.Y * .46f + Foot;
        float climb = way > 0 ? Math.Clamp((camera + Foot) / way, 0, 1) : 0;
        world.Shift = V(0, Extent.Y + camera - sky);
        water.Light = climb;
        (above.Drift, below.Drift) = (camera * .8f, camera * .7f);
        (above.Opacity, below.Opacity) = (Math.Clamp(climb * 4 - .4f, 0, 1), Math.Clamp(1.5f - climb * 3, 0, 1));
        submarine.Offset = V(Extent.X * .7f, sky - Depth);
        for (int i = 0; i < Towers.Count; i++)
        {
            Towers[i].Offset = V(Extent.X * .26f - SubmarinePoleObject.Wide / 2, sky - SubmarineColumn.FootOf(i + 1));
            Towers[i].Progress = Math.Clamp((Depth - SubmarineColumn.FootOf(i)) / SubmarineColumn.Tower, 0, 1);
        }
    }

    /// <summary>Up to what was won.</summary>
    public Clip Rise(float to)
    {
        float from = Depth, seconds = Math.Clamp((to - from) / Speed, .7f, 3);
        return new Clip("submarine rises").Track(.2f, .2f + seconds, t => Depth = from + (to - from) * t, Ease.InOut);
    }

    /// <summary>Its lamp goes out, and down it goes; at the ground it finds new batteries.</summary>
    public Clip Sink()
    {
        float from = Depth, seconds = Math.Clamp((from - SubmarineColumn.Floor) / Speed / 2, 1, 3.5f);
        return new Clip("submarine sinks")
            .Track(0, .7f, t => submarine.Charge = t < .5f ? 1 : 0, Ease.Linear)
            .Track(.7f, .7f + seconds, t => Depth = from + (SubmarineColumn.Floor - from) * t, Ease.In)
            .Track(1.1f + seconds, 1.3f + seconds, t => submarine.Charge = t < .5f ? 0 : t < 1 ? 1 : 2, Ease.Linear);
    }
}
