namespace Zimoweave;

/// <summary>The background: a lake of lava below a sleeping mountain. The air above the shore shimmers.</summary>
public sealed class LavaLake : Node
{
    private const float Strip = 8, Above = 120, Below = 150;
    private static readonly Color dusk = new(0xFFC98BDC), lava = new(0xFFFFA94F);
    private readonly bool awake;
    private Node[] strips = [];
    private Vector2 cutFor;
    private float time;

    public LavaLake(bool awake = false)
    {
        this.awake = awake;
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        Clips = true;
        Children = [new LavaSky(awake), new LavaSea(), new LavaGlow()];
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        if (cutFor != ActualSize) Cut();
        time += delta;
        for (int i = 0; i < strips.Length; i++)
        {
            float strength = MathF.Min(7, cutFor.Y / 300) * MathF.Sin(MathF.PI * (i + 1) / (strips.Length + 1));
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
    private void Cut()
    {
        cutFor = ActualSize;
        foreach (var old in strips) old.Remove();
        float shore = LavaPath.HorizonOf(cutFor.Y);
        int count = (int)((Above + Below) / Strip);
        strips = [.. Enumerable.Range(0, count).Select(i => Add(StripAt(i * Strip - Above, shore), at: 2))];
    }

    private Node StripAt(float fromShore, float shore) => new()
    {
        Anchor = Place.TopLeft, Offset = new(0, shore + fromShore), Width = Length.Fill, Height = Strip, Clips = true,
        Children =
        [
            new Slice
            {
                Anchor = Place.TopLeft, Offset = new(0, -shore - fromShore), Width = cutFor.X, Height = cutFor.Y,
                Children = [fromShore < 0 ? new LavaSky(awake) : new LavaSea()],
            },
        ],
    };

    private sealed class Slice : Node
    {
        protected override bool IsAmbient => true;
    }
}
