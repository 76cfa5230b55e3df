namespace Zimoweave;

/// <summary>The hedge obstacle of the board as a character that can open its eyes.</summary>
internal sealed class LivingHedge : Node
{
    private readonly float size;
    private float targetOpenness, gaze;

    public LivingHedge(float size)
    {
        this.size = size;
        Size = 0;
        Add(new PicturePart(0, 0, Light.Noon, c => c.Icon("hedge", 0, 0, size)));
        Add(new HedgeEyes(this));
    }

    /// <param name="openness">From 0 (closed) to 1.</param>
    /// <param name="gaze">Where the eyes look: -1 is to the left, 1 to the right.</param>
    public void SetEyes(float openness, float gaze = 0)
    {
        targetOpenness = openness;
        this.gaze = gaze;
    }

    private sealed class HedgeEyes(LivingHedge hedge) : Node
    {
        private float openness;

        protected override void Update(float delta)
        {
            openness += (hedge.targetOpenness - openness) * MathF.Min(1, delta * 14);
            Redraw();
        }

        protected override void Draw(Pen pen)
        {
            float size = hedge.size;
            if (openness > .05f)
                Eyes.Draw(pen, V(0, -size * .5f), size * .17f, size * .13f * openness, V(hedge.gaze * 6, 3));
        }
    }
}
