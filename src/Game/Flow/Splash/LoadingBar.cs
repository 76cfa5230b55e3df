namespace Zimoweave;

/// <summary>A progress bar of cells that fill one after the other. It moves smoothly and never goes back.</summary>
public sealed class LoadingBar : Box
{
    private const int Count = 12;
    /// <summary>
    /// The highest speed, in lengths of the bar per second. It hides that some steps take longer than others.
    /// </summary>
    private const float MaxSpeed = 3;
    /// <summary>How quickly the bar approaches its target: about two thirds of the way in 1/18 of a second.</summary>
    private const float Smoothing = 18;

    private readonly Cell[] filledCells = [.. Enumerable.Range(0, Count).Select(_ => new Cell(true) { Scale = 0 })];
    private float target;

    public LoadingBar()
    {
        Height = 104;
        Radius = 52;
        Fill = Palette.Glass;
        Shadow = 22;
        Padding = (26, 0);
        Layout = Layout.Row(10);
        Children =
            [.. filledCells.Select(cell => new Node { Size = 56, Children = [new Cell(false), cell] })];
    }

    /// <summary>The progress that is visible now, from 0 to 1.</summary>
    public float FillProgress
    {
        get;
        private set
        {
            field = value;
            for (int i = 0; i < Count; i++) filledCells[i].Scale = Ease.OutBack(Math.Clamp(value * Count - i, 0, 1));
        }
    }

    /// <summary>Moves the bar smoothly to this progress.</summary>
    public void ShiftProgressSmooth(float target) => this.target = Math.Clamp(target, 0, 1);

    protected override void Update(float delta)
    {
        float difference = target - FillProgress;
        if (difference <= 0) return;
        float step = MathF.Min(difference * (1 - MathF.Exp(-Smoothing * delta)), MaxSpeed * delta);
        FillProgress = difference < 0.002f ? target : FillProgress + step;
    }

    private sealed class Cell : Node
    {
        private readonly bool isFilled;

        public Cell(bool isFilled)
        {
            this.isFilled = isFilled;
            Size = 56;
        }

        protected override object? PaintKey => isFilled;
        protected override void Paint(Pen pen) => new ClayPen(pen, Light.Noon)
            .Shape(RoundRect(0, 0, 56, 56, 16), isFilled ? new(0xFF4D86F7) : new(0xFFE6EEFB), isFilled ? 12 : 6);
    }
}
