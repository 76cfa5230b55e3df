namespace Zimoweave;

/// <summary>
/// The scene in which the rocket winds its way up between the safes, first past clouds and then past planets.
/// </summary>
public sealed class RocketScene : ClimbScene<ZoruzaDoduPoleObject, Rocket>
{
    private const float Speed = 520, SpaceAboveTop = 900;
    private readonly RocketSky rocketSky;

    public RocketScene(ZoruzaDodu config, float altitude, int goal = 0)
        : base(config.Column, altitude, goal, new RocketGround(), SpaceAboveTop,
            index => new ZoruzaDoduPoleObject(config, index))
    {
        rocketSky = Add(new RocketSky(), at: 0);
    }

    /// <summary>
    /// Returns how far from the left the rocket flies at a height, as a part of the width. The safes stand left and
    /// right in turn, and the way leads around them.
    /// </summary>
    /// <param name="poles">The height in poles, which are the sections of the way. Each ends at a safe.</param>
    public static float RouteXAt(float poles) =>
        poles < 1 ? .68f + .03f * MathF.Cos(MathF.Tau * poles) : .5f - .21f * MathF.Cos(MathF.PI * poles);
    public static float SafeXAt(int index) => index % 2 == 0 ? .24f : .76f;
    private static float PolesBelow(float altitude) =>
        (altitude - ClimbColumn.StartHeight) / ZoruzaDoduPoleObject.FullHeight;

    protected override float PoleX(int index) => SafeXAt(index);
    protected override float VesselX(float altitude) => RouteXAt(PolesBelow(altitude));
    /// <summary>The rocket is tall: any higher, its tip would be cut off.</summary>
    protected override float SmallViewMiddle => .33f;

    protected override void MoveBackground(float camera, float climb)
    {
        float polesBelow = PolesBelow(Altitude);
        rocketSky.ScrollPosition = climb;
        Vessel.Lean = 5 * (RouteXAt(polesBelow + .05f) - RouteXAt(polesBelow - .05f));
    }

    /// <summary>Lets the rocket climb to the height that the player has reached.</summary>
    public Clip Rise(float to, int goal = 0)
    {
        float seconds = Math.Clamp((to - Altitude) / Speed, .8f, 3);
        var clip = new Clip("rocket rises").Track(0, .3f, t => Vessel.Thrust = 1 + t, Ease.Out);
        return Move(clip, .25f, seconds, to, goal, Ease.InOut)
            .Track(.25f + seconds, .5f + seconds, t => Vessel.Thrust = 2 - t, Ease.Out);
    }

    /// <summary>Lets the flame go out, and the rocket sail down to the last safe with its umbrella.</summary>
    public Clip Fall(float to, int goal = 0)
    {
        float seconds = Math.Clamp((Altitude - to) / Speed * 1.3f, 1.4f, 4);
        var clip = new Clip("rocket sails down")
            .Track(0, .5f, t => Vessel.Thrust = GetFlicker(t), Ease.Linear)
            .Track(.5f, .85f, t => Vessel.UmbrellaOpening = t, Ease.Back(2));
        return Move(clip, .6f, seconds, to, goal, Ease.InOut)
            .Track(.6f + seconds, .9f + seconds, t =>
            {
                Vessel.UmbrellaOpening = 1 - t;
                Vessel.Thrust = t;
            }, Ease.Out);
    }

    /// <summary>Returns the thrust of a flame that flickers and goes out.</summary>
    private static float GetFlicker(float t) => t < 1 ? 1 - t + .3f * MathF.Abs(MathF.Sin(t * 16)) : 0;
}
