namespace Zimoweave;

/// <summary>The background: a lake of lava below a sleeping mountain. The air above the shore shimmers.</summary>
public sealed class LavaLake : Node
{
    private const float StripHeight = 8, Above = 120, Below = 150;
    private static readonly Color dusk = new(0xFFC98BDC), lava = new(0xFFFFA94F);
    private readonly bool isMountainAwake;
    private Node[] strips = [];
    private Vector2 sizeOfStrips;
    private float time;

    public LavaLake(bool awake = false)
    {
        this.isMountainAwake = awake;
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        Clips = true;
        Children = [new LavaSky(awake), new LavaSea(), new LavaGlow()];
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        if (sizeOfStrips != ActualSize) MakeStrips();
        time += delta;
        for (int i = 0; i < strips.Length; i++)
        {
            float strength = MathF.Min(7, sizeOfStrips.Y / 300) * MathF.Sin(MathF.PI * (i + 1) / (strips.Length + 1));
            float sway = MathF.Sin(time * 3.1f + i * .28f) * MathF.Sin(i * .1f + time);
            strips[i].Children[0].Translation = new(strength * sway, 0);
        }
    }

    /// <summary>Draws plain colours that are seen until the images of sky and lava are painted.</summary>
    protected override void Draw(Pen pen)
    {
        float shore = LavaPath.HorizonOf(ActualSize.Y);
        pen.Box(new Rect(0, 0, ActualSize.X, shore), 0, dusk);
        pen.Box(new Rect(0, shore, ActualSize.X, ActualSize.Y), 0, lava);
    }

    /// <summary>
    /// Makes the shimmer: thin strips near the shore slide to and fro. They show the same images as the ground behind
    /// them.
    /// </summary>
    private void MakeStrips()
    {
        sizeOfStrips = ActualSize;
        foreach (var old in strips) old.Remove();
        float shore = LavaPath.HorizonOf(sizeOfStrips.Y);
        int count = (int)((Above + Below) / StripHeight);
        strips = [.. Enumerable.Range(0, count).Select(i => Add(MakeStrip(i * StripHeight - Above, shore), at: 2))];
    }

    private Node MakeStrip(float fromShore, float shore) => new()
    {
        Anchor = Place.TopLeft, Offset = new(0, shore + fromShore), Width = Length.Fill, Height = StripHeight,
        Clips = true,
        Children =
        [
            new ShimmerStrip
            {
                Anchor = Place.TopLeft, Offset = new(0, -shore - fromShore), Width = sizeOfStrips.X,
                Height = sizeOfStrips.Y, Children = [fromShore < 0 ? new LavaSky(isMountainAwake) : new LavaSea()],
            },
        ],
    };

    private sealed class ShimmerStrip : Node
    {
        protected override bool IsAmbient => true;
    }
}
