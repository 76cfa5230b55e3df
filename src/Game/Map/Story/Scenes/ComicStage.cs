namespace Zimoweave;

/// <summary>
/// The scene of a story picture. Everything important lies in the middle and is always visible. The place continues on
/// all sides, so that a tall picture shows more sky and ground, and a wide one more on the left and right.
/// </summary>
public sealed class ComicStage : Camera
{
    /// <summary>The part that is visible in a picture of any shape.</summary>
    public static readonly Rect SafeArea = new(60, 10, 840, 480);
    /// <summary>The area that is drawn of each place.</summary>
    public static readonly Rect DrawnArea = new(-200, -240, 1100, 730);

    public ComicStage(ComicFrame frame)
    {
        Size = Length.Fill;
        Clips = true;
        Touchable = false;
        FitArea = SafeArea;
        var timeOfDay = TimesOfDay.ByName(frame.hour);
        Add(CreatePart(timeOfDay, default, null, c => ComicPlaces.Draw(c, frame.place, timeOfDay)));
        foreach (var actor in frame.cast)
        {
            var position = V(actor.x, actor.y);
            var motion = ComicMotions.MotionOf(actor);
            if (actor.who == "Zimo")
            {
                var part = Add(CreatePart(timeOfDay, position, motion, _ => { }));
                part.Add(new Zimo(actor.size, ComicMotions.PoseOf(actor))
                {
                    Anchor = Place.TopLeft, Pivot = Zimo.Feet, StepSeconds = .09f,
                });
            }
            else
                Add(CreatePart(timeOfDay, position, motion,
                    c => c.DrawTilted(0, 0, actor.turn, () => ComicCast.Draw(c, actor))));
        }
    }

    private static PicturePart CreatePart(TimeOfDay timeOfDay, Vector2 position, Motion? motion,
        Action<ClayPen> draw) =>
        new(position.X, position.Y, timeOfDay.Light, draw, motion) { OuterRadius = DrawnArea.Width };
}
