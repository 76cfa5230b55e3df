using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The tower with its safes, the sky behind it, and the rocket that climbs beside it.</summary>
public sealed class RocketScene : Node
{
    private const float Speed = 520, UnderGround = 330, OverTop = 900;
    private readonly RocketColumn column;
    /// <summary>From the ground to the upper end of everything.</summary>
    private readonly float sky;
    private readonly RocketSky air = new();
    private readonly Node world = new() { Width = Length.Fill, Anchor = Place.TopLeft };
    private readonly Rocket rocket = new();

    public IReadOnlyList<ZoruzaDoduPoleObject> Poles { get; }
    /// <summary>Of the rocket, over the ground.</summary>
    public float Altitude { get; private set; }
    /// <summary>How far the view has left the rocket, on its way to the best safe.</summary>
    public float Aside { get; set; }
    /// <summary>The scene is cut to so many units below, where it is seen through a window.</summary>
    public float Foot { private get; init; } = UnderGround;

    public RocketScene(ZoruzaDodu config, float altitude)
    {
        (column, Altitude) = (new(config), altitude);
        sky = column.Top + OverTop;
        (Width, Height, Clips) = (Length.Fill, Length.Fill, true);
        Children = [air, world];
        world.Height = sky + RocketGround.Deep;
        world.Add(new RocketGround { Offset = V(0, sky) });
        Poles = [.. Enumerable.Range(0, column.Poles)
            .Select(i => world.Add(new ZoruzaDoduPoleObject(column, config, i) { Order = -i }))];
        world.Add(rocket).Order = 1;
    }

    /// <summary>What has to be seen for the best safe to be in the middle.</summary>
    public float ToTop => column.Top - Altitude;

    protected override void OnArranged() => Stand();
    protected override void Update(float delta) => Stand();

    /// <summary>The rocket stays in the middle; only at the ground it is seen farther down.</summary>
    private void Stand()
    {
        float camera = MathF.Max(Altitude + Aside - Extent.Y * .42f, -Foot), way = column.Top - Extent.Y * .42f + Foot;
        world.Shift = V(0, Extent.Y + camera - sky);
        air.Climb = way > 0 ? Math.Clamp((camera + Foot) / way, 0, 1) : 0;
        rocket.Offset = V(Extent.X * .72f, sky - Altitude);
        for (int i = 0; i < Poles.Count; i++)
        {
            Poles[i].Offset = V(Extent.X * .3f - ZoruzaDoduPoleObject.Wide / 2, sky - RocketColumn.FootOf(i + 1));
            Poles[i].Progress = Math.Clamp((Altitude - RocketColumn.FootOf(i)) / RocketColumn.Pole, 0, 1);
        }
    }

    /// <summary>Up to what was won.</summary>
    public Clip Rise(float to)
    {
        float from = Altitude, seconds = Math.Clamp((to - from) / Speed, .8f, 3);
        return new Clip("rocket rises")
            .Track(0, .3f, t => rocket.Thrust = 1 + t, Ease.Out)
            .Track(.25f, .25f + seconds, t => Altitude = from + (to - from) * t, Ease.InOut)
            .Track(.25f + seconds, .5f + seconds, t => rocket.Thrust = 2 - t, Ease.Out);
    }

    /// <summary>The flame goes out, an umbrella opens, and down it sails to the last safe.</summary>
    public Clip Fall(float to)
    {
        float from = Altitude, seconds = Math.Clamp((from - to) / Speed * 1.3f, 1.4f, 4);
        return new Clip("rocket sails down")
            .Track(0, .5f, t => rocket.Thrust = t < 1 ? 1 - t + .3f * MathF.Abs(MathF.Sin(t * 16)) : 0, Ease.Linear)
            .Track(.5f, .85f, t => rocket.Umbrella = t, Ease.Back(2))
            .Track(.6f, .6f + seconds, t => Altitude = from + (to - from) * t, Ease.InOut)
            .Track(.6f + seconds, .9f + seconds, t => (rocket.Umbrella, rocket.Thrust) = (1 - t, t), Ease.Out);
    }
}
