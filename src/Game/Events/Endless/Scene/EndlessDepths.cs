namespace Zimoweave;

/// <summary>The water below the surface with its animals: light above, and darker the deeper it gets.</summary>
public sealed class EndlessDepths : AmbientNode
{
    /// <summary>
    /// The water's height, in heights of the screen. <see cref="EndlessSea"/> scrolls down through it.
    /// </summary>
    public const float HeightFactor = 1.7f;
    private static readonly Fill water =
        new(new(0xFF4DC4EA), new(0xFF2F97DC), new(0xFF2B6CC4), new(0xFF2F4B9E), new(0xFF2B2F72));

    public EndlessDepths()
    {
        Size = Length.Fill;
        Anchor = Place.TopLeft;
        Children =
        [
            new WaterBackground(),
            new SwimmingAnimal("tropical-fish", 96, .3f, 21), new SwimmingAnimal("fish", 70, .52f, 17),
            new SwimmingAnimal("turtle", 150, .78f, 41), new SwimmingAnimal("blowfish", 90, 1.02f, 33),
            new SwimmingAnimal("jellyfish", 130, 1.3f, 60), new SwimmingAnimal("squid", 120, 1.55f, 37),
        ];
    }

    protected override void Animate()
    {
        foreach (var child in Children)
            if (child is SwimmingAnimal swimmer) swimmer.Swim(Time, ActualSize);
    }

    private sealed class WaterBackground : Node
    {
        public WaterBackground()
        {
            Size = Length.Fill;
            Anchor = Place.TopLeft;
        }

        protected override object? PaintKey => typeof(WaterBackground);
        protected override void Paint(Pen pen)
        {
            float w = ActualSize.X, h = ActualSize.Y * HeightFactor;
            pen.Box(new Rect(0, 0, w, h), 0, water);
            foreach (var (x, width, length) in new[] { (.12f, 90f, .42f), (.4f, 150f, .55f), (.74f, 110f, .38f) })
            {
                using var ray = Polygon(1, V(w * x, 0), V(w * x + width, 0), V(w * x + width * 1.4f - 260, h * length),
                    V(w * x - 320, h * length));
                pen.Path(ray, new Fill(new(0x00FFFFFF), new(0x28FFFFFF), new(0x00FFFFFF)));
            }
        }
    }
}

/// <summary>An animal that swims through the picture, turns round outside it and swims back.</summary>
public sealed class SwimmingAnimal : Node
{
    private readonly float depth, crossingSeconds;
    private readonly Icon forwardIcon;
    private readonly MirroredIcon mirroredIcon;

    /// <param name="depth">How deep the animal swims, in heights of the screen.</param>
    public SwimmingAnimal(string icon, float size, float depth, float crossingSeconds)
    {
        this.depth = depth;
        this.crossingSeconds = crossingSeconds;
        Size = size;
        Anchor = Place.TopLeft;
        forwardIcon = new Icon(icon, size);
        mirroredIcon = new MirroredIcon(icon, size);
        Children = [forwardIcon, mirroredIcon];
    }

    public void Swim(float time, Vector2 areaSize)
    {
        float progress = (time / crossingSeconds + depth * 3.7f) % 2;  // below 1 to the left, then back to the right
        bool swimsLeft = progress < 1;
        float x = swimsLeft ? 1 - progress : progress - 1;
        forwardIcon.Active = swimsLeft;
        mirroredIcon.Active = !swimsLeft;
        Translation = V(x * (areaSize.X + 2 * Width.Value) - Width.Value * 1.5f,
            depth * areaSize.Y + 18 * MathF.Sin(time * 1.3f + depth * 9));
    }
}
