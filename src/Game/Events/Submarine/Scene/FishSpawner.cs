namespace Zimoweave;

/// <summary>Lets fish appear in the water, swim past and disappear again.</summary>
public sealed class FishSpawner : Node
{
    /// <summary>The side from which the fish come.</summary>
    public enum Side { Left = 0, Right = 1 }

    private const int InitialFish = 5;
    /// <summary>How long a fish stays in the water, in seconds.</summary>
    private const float FishLife = 11;
    /// <summary>
    /// The ranges for the size of a fish, its speed in units a second, and the seconds until the next fish.
    /// </summary>
    private static readonly (float Min, float Max) scales = (.7f, 1.25f), speeds = (50, 130), pauses = (1.5f, 3.5f);
    private readonly Side side;
    private readonly string[] fishTemplates;

    public FishSpawner(Side side, params string[] fishTemplates)
    {
        this.side = side;
        this.fishTemplates = fishTemplates;
        Size = Length.Fill;
        Touchable = false;
    }

    /// <summary>How far the water has moved past the view. The fish move along with the water.</summary>
    public float Drift { private get; set; }

    private static float RandomBetween((float Min, float Max) range) =>
        range.Min + (range.Max - range.Min) * App.Current.Random.NextSingle();

    protected override void OnShow() => Start(SpawnRepeatedly());

    private Steps SpawnRepeatedly()
    {
        yield return Wait.Layout;
        for (int i = 0; i < InitialFish; i++) SpawnFish();
        while (true)
        {
            SpawnFish();
            yield return Wait.LoopPause(RandomBetween(pauses));
        }
    }

    private void SpawnFish()
    {
        string icon = fishTemplates[App.Current.Random.Next(fishTemplates.Length)];
        float speed = RandomBetween(speeds) * (side == Side.Right ? -1 : 1);
        Add(new Fish(this, icon, 110 * RandomBetween(scales), speed) { Offset = GetRandomFishPosition() });
    }

    private Vector2 GetRandomFishPosition() =>
        ActualSize * V(App.Current.Random.NextSingle(), App.Current.Random.NextSingle());

    /// <summary>A fish. Its picture looks to the left, and is mirrored if the fish swims to the right.</summary>
    private sealed class Fish : AmbientNode
    {
        private readonly FishSpawner spawner;
        private readonly string icon;
        private readonly float speed, initialDrift, swingPhase = RandomBetween((0, 6));

        public Fish(FishSpawner spawner, string icon, float size, float speed)
        {
            this.spawner = spawner;
            this.icon = icon;
            this.speed = speed;
            initialDrift = spawner.Drift;
            Size = size;
            Anchor = Place.TopLeft;
            Opacity = 0;
        }

        protected override void Animate()
        {
            float t = Time / FishLife;
            Translation = V(speed * Time, spawner.Drift - initialDrift + 16 * MathF.Sin(t * 9 + swingPhase));
            Opacity = MathF.Min(1, 9 * MathF.Min(t, 1 - t));
            if (t >= 1) Remove();
        }

        protected override object? PaintKey => (icon, speed > 0);
        protected override void Paint(Pen pen)
        {
            if (speed > 0) pen.Canvas.Scale(-1, 1, ActualSize.X / 2, 0);
            pen.Icon(icon, new Rect(0, 0, ActualSize.X, ActualSize.Y));
        }
    }
}
