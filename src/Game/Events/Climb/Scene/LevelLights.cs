namespace Zimoweave;

/// <summary>One for each level of a pole, from below.</summary>
public abstract class LevelLights : Node
{
    protected int Levels { get; }

    protected LevelLights(int levels) => (Levels, Width, Height) = (levels, Length.Fill, Length.Fill);

    /// <summary>Such a part of them is on.</summary>
    public float Lit
    {
        private get;
        set
        {
            if (field == value) return;
            field = value;
            Redraw();
        }
    }

    protected sealed override void Draw(Pen pen)
    {
        for (int i = 0; i < Levels; i++) Draw(pen, i, Math.Clamp(Lit * Levels - i, 0, 1));
    }

    /// <param name="on">0: dark; 1: it shines.</param>
    protected abstract void Draw(Pen pen, int level, float on);
}
