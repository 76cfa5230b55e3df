namespace Zimoweave;

/// <summary>The lights of a pole, one for each level, from below.</summary>
public abstract class LevelLights : Node
{
    protected int Levels { get; }

    protected LevelLights(int levels)
    {
        Levels = levels;
        Size = Length.Fill;
    }

    /// <summary>How many of the lights are on, from 0 to 1.</summary>
    public float LitShare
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
        for (int i = 0; i < Levels; i++) Draw(pen, i, Math.Clamp(LitShare * Levels - i, 0, 1));
    }

    /// <param name="brightness">The brightness of this light, from 0 to 1.</param>
    protected abstract void Draw(Pen pen, int level, float brightness);
}
