namespace Zimoweave;

/// <summary>An ice cream in a cone or on a stick, which gets lower as it melts.</summary>
public sealed class IceCream : ClayPicture
{
    /// <summary>The number of different images, from fresh to nearly gone.</summary>
    private const int MeltStages = 6;

    private readonly bool onStick;
    private readonly int flavour;
    private int meltStage;

    /// <param name="flavour">Any number: it chooses one of three flavours.</param>
    public IceCream(float size, int flavour, float melted = 0, bool onStick = false)
    {
        this.onStick = onStick;
        this.flavour = flavour % 3;
        Size = size;
        Origin = Place.Bottom;
        Touchable = false;
        Melted = melted;
    }

    /// <summary>How far the ice cream has melted: 0 is fresh, 1 is nearly gone.</summary>
    public float Melted
    {
        get => meltStage / (MeltStages - 1f);
        set
        {
            int next = (int)MathF.Round(Math.Clamp(value, 0, 1) * (MeltStages - 1));
            if (next == meltStage) return;
            meltStage = next;
            Repaint();
        }
    }

    protected override object PaintKey => (onStick, flavour, meltStage);

    protected override void Paint(ClayPen c)
    {
        c.DrawAt(ActualSize.X / 2, ActualSize.Y * .97f, ActualSize.Y,
            () => IceCreamPainter.Draw(c, flavour, Melted, onStick));
    }
}
