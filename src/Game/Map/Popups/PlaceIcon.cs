/*
 * Draws one mission's place, centred and as large as the node allows, from a spot made anew in
 * each paint and never added as a child.
 */
namespace Zimoweave;

/// <summary>A small picture of a mission's place, without motion.</summary>
public sealed class PlaceIcon : Node
{
    private readonly int chapter, mission;

    public PlaceIcon(int chapter, int mission)
    {
        this.chapter = chapter;
        this.mission = mission;
        Size = Length.Fill;
        Touchable = false;
    }

    protected override object? PaintKey => (chapter, mission);
    protected override bool CanAppearLate => true;
    protected override bool IsPaintThreadSafe => true;
    protected override void Paint(Pen pen)
    {
        // Chapters count from 1 but islands from 0, so chapter 1 takes island 0.
        var spot = Island.Of(chapter - 1).MakeSpot(mission);
        spot.Offset = default;
        var frame = spot.Frame;
        // The smaller ratio keeps the whole frame inside: 200 x 100 in a 100 x 100 node gives
        // min(.5, 1) = .5.
        float scale = MathF.Min(ActualSize.X / frame.Width, ActualSize.Y / frame.Height);
        pen.ReportArea(new Rect(0, 0, ActualSize.X, ActualSize.Y), 20);
        pen.Canvas.Save();
        // The shift comes before the scaling, so the frame's middle must be scaled here: with
        // width 100, MidX 20 and scale .5, it is 50 - 10 = 40, and the middle lands at 40 + 10 =
        // 50.
        pen.Canvas.Translate(ActualSize.X / 2 - frame.MidX * scale, ActualSize.Y / 2 - frame.MidY * scale);
        pen.Canvas.Scale(scale);
        spot.DrawInto(pen.Canvas);
        pen.Canvas.Restore();
    }
}
