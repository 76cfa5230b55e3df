namespace Engine;

/// <summary>Many small things that fly and fall: confetti, sparks, dust. Touches go through them.</summary>
public class Particles : Node
{
    private struct Bit
    {
        public Vector2 At, Speed;
        public float Turn, Spin, Age, Life, Size;
        public Color Color;
    }

    private readonly List<Bit> bits = [];

    public float Gravity = 1400, Drag = 1.2f;
    /// <summary>Attracts the particles to its middle, more strongly towards the end of their lives.</summary>
    public Node? Magnet;
    public float MagnetForce = .01f;

    public Particles() => Touchable = false;

    /// <summary>
    /// Throws particles out from a point. Speeds are in units a second, lives in seconds; both vary at random.
    /// </summary>
    public void Burst(Vector2 at, int count, float speed, float size, float life, params Color[] colours)
    {
        var random = App.Current.Random;
        for (int i = 0; i < count; i++)
        {
            float angle = random.NextSingle() * MathF.Tau, v = speed * (.35f + .65f * random.NextSingle());
            bits.Add(new Bit
            {
                At = at,
                Speed = new Vector2(MathF.Cos(angle) * v, MathF.Sin(angle) * v - speed * .5f),
                Turn = angle,
                Spin = (random.NextSingle() - .5f) * 14,
                Life = life * (.6f + .4f * random.NextSingle()),
                Size = size * (.6f + .4f * random.NextSingle()),
                Color = colours[random.Next(colours.Length)],
            });
        }
        Redraw();
    }

    protected override void Update(float delta)
    {
        if (bits.Count == 0) return;
        Vector2? pull = Magnet is { IsInTree: true } ? ToLocal(Magnet.Center) : null;
        for (int i = bits.Count - 1; i >= 0; i--)
        {
            var bit = bits[i];
            bit.Age += delta;
            if (bit.Age > bit.Life)
            {
                bits[i] = bits[^1];
                bits.RemoveAt(bits.Count - 1);
                continue;
            }
            bit.Speed = bit.Speed * MathF.Exp(-Drag * delta) + new Vector2(0, Gravity * delta);
            bit.At += bit.Speed * delta;
            if (pull is { } to) bit.At = Vector2.Lerp(bit.At, to, Math.Clamp(MagnetForce / (bit.Life - bit.Age), 0, 1));
            bit.Turn += bit.Spin * delta;
            bits[i] = bit;
        }
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        foreach (var bit in bits)
        {
            float flat = MathF.Abs(MathF.Cos(bit.Turn * 1.7f)) * .8f + .2f;
            float w = bit.Size, h = bit.Size * .6f * flat;
            byte alpha = (byte)(255 * Math.Clamp((bit.Life - bit.Age) * 3, 0, 1));
            pen.Box(Rect.Create(bit.At.X - w / 2, bit.At.Y - h / 2, w, h), w * .2f, bit.Color.WithAlpha(alpha));
        }
    }
}
