namespace Zimoweave;

/// <summary>The background: a lake of lava below a sleeping mountain. The air above the shore shimmers.</summary>
public sealed class LavaLake : AmbientNode
{
    /// <summary>The height of a strip, and how far the shimmer reaches above and below the shore.</summary>
    private const float StripHeight = 8, ShimmerAbove = 120, ShimmerBelow = 150;
    private static readonly Color dusk = new(0xFFC98BDC), lava = new(0xFFFFA94F);
    private readonly bool isMountainAwake;
    private Node[] strips = [];
    private Vector2 sizeOfStrips;

    public LavaLake(bool isMountainAwake = false)
    {
        this.isMountainAwake = isMountainAwake;
        Size = Length.Fill;
        Touchable = false;
        Clips = true;
        Children = [new LavaSky(isMountainAwake), new LavaSea(), new LavaGlow()];
    }

    protected override void Animate()
    {
        if (sizeOfStrips != ActualSize) MakeStrips();
        for (int i = 0; i < strips.Length; i++)
        {
            float strength = MathF.Min(7, sizeOfStrips.Y / 300) * MathF.Sin(MathF.PI * (i + 1) / (strips.Length + 1));
            float sway = MathF.Sin(Time * 3.1f + i * .28f) * MathF.Sin(i * .1f + Time);
            strips[i].Children[0].Translation = new(strength * sway, 0);
        }
    }

    /// <summary>Draws plain colours that are seen until the images of sky and lava are painted.</summary>
    protected override void Draw(Pen pen)
    {
        float shoreY = LavaPath.HorizonOf(ActualSize.Y);
        pen.Box(new Rect(0, 0, ActualSize.X, shoreY), 0, dusk);
        pen.Box(new Rect(0, shoreY, ActualSize.X, ActualSize.Y), 0, lava);
    }

    /// <summary>
    /// Makes the shimmer: thin strips near the shore slide to and fro. They show the same images as the ground behind
    /// them.
    /// </summary>
    private void MakeStrips()
    {
        sizeOfStrips = ActualSize;
        foreach (var strip in strips) strip.Remove();
        float shoreY = LavaPath.HorizonOf(sizeOfStrips.Y);
        int count = (int)((ShimmerAbove + ShimmerBelow) / StripHeight);
        strips = new Node[count];
        for (int i = 0; i < count; i++)
            strips[i] = Add(MakeStrip(i * StripHeight - ShimmerAbove, shoreY), at: 2);  // under the glow
    }

    private Node MakeStrip(float offsetFromShore, float shoreY) => new()
    {
        Anchor = Place.TopLeft, Offset = new(0, shoreY + offsetFromShore), Width = Length.Fill, Height = StripHeight,
        Clips = true,
        Children =
        [
            new ShimmerStrip
            {
                Anchor = Place.TopLeft, Offset = new(0, -shoreY - offsetFromShore),
                Width = sizeOfStrips.X, Height = sizeOfStrips.Y,
                Children = [offsetFromShore < 0 ? new LavaSky(isMountainAwake) : new LavaSea()],
            },
        ],
    };

    private sealed class ShimmerStrip : Node
    {
        protected override bool IsAmbient => true;
    }
}
