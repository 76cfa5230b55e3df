namespace Zimoweave;

/// <summary>The tower with its safes, the sky behind it, and the rocket that climbs beside it.</summary>
public sealed class RocketScene : ClimbScene<ZoruzaDoduPoleObject, Rocket>
{
    private const float Speed = 520, OverTop = 900;
    private readonly RocketSky air;

    public RocketScene(ZoruzaDodu config, float altitude, int goal = 0) : base(config.Column, altitude, goal,
        new RocketGround(), OverTop, i => new ZoruzaDoduPoleObject(config, i)) => air = Add(new RocketSky(), at: 0);

    protected override void PassBy(float camera, float climb) => air.Climb = climb;

    /// <summary>Up to what was won.</summary>
    public Clip Rise(float to, int goal = 0)
    {
        float seconds = Math.Clamp((to - Altitude) / Speed, .8f, 3);
        var clip = new Clip("rocket rises").Track(0, .3f, t => Vessel.Thrust = 1 + t, Ease.Out);
        return Move(clip, .25f, seconds, to, goal, Ease.InOut)
            .Track(.25f + seconds, .5f + seconds, t => Vessel.Thrust = 2 - t, Ease.Out);
    }

    /// <summary>The flame goes out, an umbrella opens, and down it sails to the last safe.</summary>
    public Clip Fall(float to, int goal = 0)
    {
        float seconds = Math.Clamp((Altitude - to) / Speed * 1.3f, 1.4f, 4);
        var clip = new Clip("rocket sails down")
            .Track(0, .5f, t => Vessel.Thrust = t < 1 ? 1 - t + .3f * MathF.Abs(MathF.Sin(t * 16)) : 0, Ease.Linear)
            .Track(.5f, .85f, t => Vessel.Umbrella = t, Ease.Back(2));
        return Move(clip, .6f, seconds, to, goal, Ease.InOut)
            .Track(.6f + seconds, .9f + seconds, t => (Vessel.Umbrella, Vessel.Thrust) = (1 - t, t), Ease.Out);
    }
}
