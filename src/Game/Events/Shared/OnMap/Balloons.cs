/*
 * Places up to seven balloons around Zimo, lets them sway, and ties each to his hand with a
 * string. The constructor fixes the balloons, Animate moves them and asks for a redraw, and Draw
 * then reads their present places.
 */
namespace Zimoweave;

/// <summary>Zimo with a balloon for each event, in the event's colours.</summary>
public sealed class Balloons : AmbientNode
{
    /// <summary>
    /// Must not exceed the number of entries in positions, which the constructor indexes by
    /// balloon.
    /// </summary>
    private const int MaxBalloons = 7;
    private const float BalloonSize = 150;
    /// <summary>The places of the balloons, measured from the middle and from the ground.</summary>
    private static readonly Vector2[] positions =
        [new(0, 470), new(-170, 430), new(175, 440), new(-95, 590), new(95, 600), new(-270, 560), new(280, 570)];
    private static readonly Vector2 handPosition = new(64, 215);

    private readonly Box[] balloons;

    public Balloons(IEnumerable<LiveEvent> events)
    {
        Size = Length.Fill;
        Touchable = false;
        balloons = [.. events.Take(MaxBalloons).Select((liveEvent, i) => new Box
        {
            Size = BalloonSize, Radius = BalloonSize / 2, Shadow = 14, Anchor = Place.Bottom, Pivot = Place.Center,
            Offset = new(positions[i].X, -positions[i].Y),
            Fill = new(liveEvent.CardColours.Card, liveEvent.CardColours.Lip),
            Children = [new Icon(liveEvent.Icon, BalloonSize * .68f)],
        })];
        Children = [.. balloons, new Zimo(330, ZimoPose.Up) { Anchor = Place.Bottom, Offset = new(0, -30) }];
    }

    protected override void Animate()
    {
        // The index shifts the phase of both waves, so the balloons don't sway in step.
        foreach (var (i, balloon) in balloons.Index())
            balloon.Translation = new(9 * MathF.Sin(Time * .9f + i * 1.7f), 7 * MathF.Sin(Time * 1.3f + i * 2.3f));
        // The strings end at the moving balloons, so they must be drawn again after each move.
        Redraw();
    }

    /// <summary>Draws the strings, from Zimo's hand to the balloons.</summary>
    protected override void Draw(Pen pen)
    {
        // Each string ends half a balloon, 75 units, below the centre, at the lower edge.
        foreach (var balloon in balloons)
            pen.Line(new(ActualSize.X / 2 + handPosition.X, ActualSize.Y - handPosition.Y),
                ToLocal(balloon.Center) + new Vector2(0, BalloonSize / 2), 5, Palette.Paper);
    }
}
