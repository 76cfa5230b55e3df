namespace Engine;

/// <summary>Many small things that fly and fall: confetti, sparks, dust. Touches go through them.</summary>
public class Particles : Node
{
    private struct Particle
    {
        public Vector2 Position, Speed;
        public float Angle, Spin, Age, Lifetime, Size;
        public Color Colour;

        public readonly float TimeLeft => Lifetime - Age;
    }

    /// <summary>
    /// With one second left, a particle covers this part of its way to the magnet in each frame; with half a second,
    /// twice as much.
    /// </summary>
    private const float MagnetForce = .01f;

    private readonly List<Particle> particles = [];

    /// <summary>How fast the particles begin to fall, in units per second squared.</summary>
    public float Gravity = 1400;
    /// <summary>How much the air slows them down: 1 leaves a third of their speed after a second.</summary>
    public float Drag = 1.2f;
    /// <summary>Attracts the particles to its middle, more strongly towards the end of their lives.</summary>
    public Node? Magnet;

    public Particles() => Touchable = false;

    /// <summary>
    /// Throws particles out from a point. Speeds are in units a second, lives in seconds; both vary at random.
    /// </summary>
    public void Burst(Vector2 position, int count, float speed, float size, float life, params Color[] colours)
    {
        var random = App.Current.Random;
        for (int i = 0; i < count; i++)
        {
            float angle = random.NextSingle() * MathF.Tau;
            float ownSpeed = speed * (.35f + .65f * random.NextSingle());
            particles.Add(new Particle
            {
                Position = position,
                Speed = new Vector2(MathF.Cos(angle) * ownSpeed, MathF.Sin(angle) * ownSpeed - speed * .5f),
                Angle = angle,
                Spin = (random.NextSingle() - .5f) * 14,
                Lifetime = life * (.6f + .4f * random.NextSingle()),
                Size = size * (.6f + .4f * random.NextSingle()),
                Colour = colours[random.Next(colours.Length)],
            });
        }
        Redraw();
    }

    protected override void Update(float delta)
    {
        if (particles.Count == 0) return;
        Vector2? magnetPosition = Magnet is { IsInTree: true } ? ToLocal(Magnet.Center) : null;
        for (int i = particles.Count - 1; i >= 0; i--)
        {
            var particle = particles[i];
            particle.Age += delta;
            if (particle.Age > particle.Lifetime)
            {
                particles[i] = particles[^1];
                particles.RemoveAt(particles.Count - 1);
                continue;
            }
            particle.Speed = particle.Speed * MathF.Exp(-Drag * delta) + new Vector2(0, Gravity * delta);
            particle.Position += particle.Speed * delta;
            if (magnetPosition is { } magnet)
            {
                float pull = Math.Clamp(MagnetForce / particle.TimeLeft, 0, 1);
                particle.Position = Vector2.Lerp(particle.Position, magnet, pull);
            }
            particle.Angle += particle.Spin * delta;
            particles[i] = particle;
        }
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        foreach (var particle in particles)
        {
            float visibleShare = MathF.Abs(MathF.Cos(particle.Angle * 1.7f)) * .8f + .2f;  // it turns over
            float w = particle.Size, h = particle.Size * .6f * visibleShare;
            var area = Rect.Create(particle.Position.X - w / 2, particle.Position.Y - h / 2, w, h);
            byte alpha = (byte)(255 * Math.Clamp(particle.TimeLeft * 3, 0, 1));
            pen.Box(area, w * .2f, particle.Colour.WithAlpha(alpha));
        }
    }
}
