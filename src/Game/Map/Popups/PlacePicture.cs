namespace Zimoweave;

/// <summary>
/// A picture of a mission's place, in any size. It shows the place solved, with everything that moves.
/// </summary>
public sealed class PlacePicture : Camera
{
    public PlacePicture(int chapter, int mission, bool isOnIslet = false)
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        var spot = Island.Of(chapter - 1).MakeSpot(mission);
        spot.Offset = default;
        FitArea = spot.Frame;
        if (isOnIslet)
        {
            // enlarges small places, such as a pond
            spot.Scale = Math.Clamp(MathF.Min(420 / FitArea.Width, 270 / FitArea.Height), 1, 1.6f);
            spot.PaintsAtScale = true;
            FitArea = new Rect(-290, MathF.Min(-300, FitArea.Top), 290, 110);
            Add(new Islet());
        }
        Add(spot).Show(SpotLook.Solved);
    }
}

/// <summary>The picture after the last place: Zimo looks out for the islands that are still to come.</summary>
public sealed class LookoutPicture : Camera
{
    public LookoutPicture()
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        FitArea = new Rect(-290, -400, 290, 110);
        Children = [new Islet(), new Zimo(380, Pose.Look) { Anchor = Place.TopLeft, Pivot = Zimo.Feet }];
    }
}

/// <summary>A small picture of a mission's place, without motion.</summary>
public sealed class PlaceIcon : Node
{
    private readonly int chapter, mission;

    public PlaceIcon(int chapter, int mission)
    {
        this.chapter = chapter;
        this.mission = mission;
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
    }

    protected override object? PaintKey => (chapter, mission);
    protected override bool CanAppearLate => true;
    protected override bool IsPaintThreadSafe => true;
    protected override void Paint(Pen pen)
    {
        var spot = Island.Of(chapter - 1).MakeSpot(mission);
        spot.Offset = default;
        var frame = spot.Frame;
        float scale = MathF.Min(ActualSize.X / frame.Width, ActualSize.Y / frame.Height);
        pen.ReportArea(new Rect(0, 0, ActualSize.X, ActualSize.Y), 20);
        pen.Canvas.Save();
        pen.Canvas.Translate(ActualSize.X / 2 - frame.MidX * scale, ActualSize.Y / 2 - frame.MidY * scale);
        pen.Canvas.Scale(scale);
        spot.DrawInto(pen.Canvas);
        pen.Canvas.Restore();
    }
}
