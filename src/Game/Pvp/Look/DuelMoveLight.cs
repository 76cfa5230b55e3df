/*
 * Shows one move as two stacked pictures: a dark hollow and, over it, a bright cell whose scale
 * IsOn animates between 0 and 1.
 */
namespace Zimoweave;

/// <summary>A cell on the mat that glows while the move is still to be made.</summary>
internal sealed class DuelMoveLight : Node
{
    private readonly Node light;

    public DuelMoveLight()
    {
        Size = 50;
        Children = [new Cell(false), light = new Cell(true) { Scale = 0 }];
    }

    public bool IsOn
    {
        get;
        set
        {
            // DuelMat.Moves sets all its lights at once, so a light that keeps its state must stop
            // here, or its tween would start over.
            if (field == value) return;
            field = value;
            // Starting from the present scale lets a switch in mid-tween go on without a jump.
            float from = light.Scale, to = value ? 1 : 0;
            light.Tween(value ? .35f : .2f, t => light.Scale = from + (to - from) * t,
                value ? Ease.Back(2.4f) : Ease.In);
        }
    }

    private sealed class Cell(bool isOn) : ClayPicture
    {
        protected override object? PaintKey => isOn;
        protected override void Paint(ClayPen c)
        {
            var cell = RoundRect(3, 3, 44, 44, 13);
            if (isOn)
            {
                c.Blur(cell, 7, new(0xC0FFF6C0));
                c.Shape(cell, new(0xFFFFF3C4), 7, 1);
                return;
            }
            c.Flat(cell, new(0x48402050));
            c.DrawInside(cell, () => c.Line(cell.Moved(1, 3), 6, new(0x40301040)));
        }
    }
}
