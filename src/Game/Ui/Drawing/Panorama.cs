namespace Zimoweave;

/// <summary>
/// The base class of places that are painted as wide as a <see cref="PictureWindow" />. If there is more room, the
/// painting is repeated at both sides, mirrored.
/// </summary>
public abstract class Panorama : ClayPicture
{
    protected const float PartWidth = PictureWindow.StandardWidth;

    /// <summary>
    /// True while the middle part is painted. Things that exist only once, such as the moon, are painted only then.
    /// </summary>
    protected bool IsMiddle { get; private set; }

    protected abstract void PaintPart(ClayPen c);

    protected sealed override void Paint(ClayPen c)
    {
        for (int i = (int)MathF.Ceiling(ActualSize.X / PartWidth / 2 - .51f); i > 0; i--)
        {
            PaintAt(i, c);
            PaintAt(-i, c);
        }
        PaintAt(0, c);
    }

    /// <summary>
    /// Paints one part. The parts nearer to the middle come later and overlap the outer ones, so that there are no
    /// gaps.
    /// </summary>
    private void PaintAt(int index, ClayPen c)
    {
        const float step = PartWidth - 2;
        IsMiddle = index == 0;
        c.Canvas.Save();
        c.Canvas.Translate((ActualSize.X - PartWidth) / 2 + index * step, 0);
        if (index % 2 != 0) c.Canvas.Scale(-1, 1, PartWidth / 2, 0);
        if (ActualSize.X > PartWidth) c.Canvas.ClipRect(new(0, 0, PartWidth, ActualSize.Y));
        PaintPart(c);
        c.Canvas.Restore();
    }
}
