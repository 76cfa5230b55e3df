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

    protected abstract void PaintPart(ClayPen clay);

    protected sealed override void Paint(ClayPen clay)
    {
        for (int i = (int)MathF.Ceiling(ActualSize.X / PartWidth / 2 - .51f); i > 0; i--)
        {
            PaintAt(i, clay);
            PaintAt(-i, clay);
        }
        PaintAt(0, clay);
    }

    /// <summary>
    /// Paints one part. The parts nearer to the middle come later and overlap the outer ones, so that there are no
    /// gaps.
    /// </summary>
    private void PaintAt(int place, ClayPen clay)
    {
        const float step = PartWidth - 2;
        IsMiddle = place == 0;
        clay.Canvas.Save();
        clay.Canvas.Translate((ActualSize.X - PartWidth) / 2 + place * step, 0);
        if (place % 2 != 0) clay.Canvas.Scale(-1, 1, PartWidth / 2, 0);
        if (ActualSize.X > PartWidth) clay.Canvas.ClipRect(new(0, 0, PartWidth, ActualSize.Y));
        PaintPart(clay);
        clay.Canvas.Restore();
    }
}
