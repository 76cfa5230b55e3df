namespace Zimoweave;

/// <summary>
/// Shows one island on a sea that fills the screen. The padding keeps the island clear of the counters and buttons.
/// </summary>
public sealed class IslandView : Node
{
    /// <summary>
    /// The distance between two islands. It is so large that even a wide screen shows only one of them.
    /// </summary>
    private const float IslandDistance = 2200;
    /// <summary>How much larger a place appears when the camera moves close to it.</summary>
    private const float PlaceZoom = 2;
    /// <summary>The height of the horizon, in the units of an island.</summary>
    private const float HorizonY = 215;
    private const float BoatSize = 250;
    /// <summary>The point where a character sits in the boat.</summary>
    private static readonly Vector2 boatSeat = V(-10, -34);

    private readonly Node seaLayer, world;
    private readonly Camera camera;

    public Island Island { get; private set; }

    public IslandView(Island island)
    {
        Size = Length.Fill;
        Island = island;
        seaLayer = Add(new Node { Size = Length.Fill, IgnoresLayout = true, Children = [new Sea(island.TimeOfDay)] });
        world = new Node { Anchor = Place.TopLeft, Children = [island] };
        camera = Add(new Camera { Size = Length.Fill, FitArea = Island.Frame, Children = [world] });
    }

    protected override void OnArranged()
    {
        Padding = MapLayout.For(ActualSize).Margins;
        // The sea zooms together with the island.
        var frame = Island.Frame;
        float zoom = frame.Width / camera.FitArea.Width;
        seaLayer.Scale = zoom;
        seaLayer.Translation = (V(frame.MidX, frame.MidY) - camera.Target) * camera.Zoom
            + (camera.Center - Center) * (1 - zoom);
        if (zoom != 1) return;  // while zoomed in, the horizon stays, so that the sea needn't be painted again
        foreach (var sea in seaLayer.All<Sea>())
            sea.Horizon = MathF.Round(seaLayer.ToLocal(Island.ToScreen(V(0, HorizonY))).Y);
    }

    /// <summary>Shows another island at once.</summary>
    public void Show(Island next)
    {
        Island.Remove();
        seaLayer.Find<Sea>()!.Remove();
        seaLayer.Add(new Sea(next.TimeOfDay));
        Island = world.Add(next);
    }

    /// <summary>Moves the camera close to a place, or back to the whole island if there is none.</summary>
    public Tween LookAt(MissionSpot? place)
    {
        var from = camera.FitArea;
        var to = place == null ? Island.Frame : ZoomArea(place.Frame, Island.PointBeside(place));
        Island.PaintAhead(App.Current.PixelScale * camera.Zoom * from.Width / to.Width);
        return Tween(.7f, t => camera.FitArea = new(
            float.Lerp(from.Left, to.Left, t), float.Lerp(from.Top, to.Top, t),
            float.Lerp(from.Right, to.Right, t), float.Lerp(from.Bottom, to.Bottom, t)), Ease.InOut);
    }

    /// <summary>
    /// Returns the part of the frame that shows a place and the character beside it best. It never leaves the frame,
    /// because the sea would end there.
    /// </summary>
    private static Rect ZoomArea(Rect place, Vector2 character)
    {
        float middle = place.MidX + (character.X - place.MidX) * .36f;
        var frame = Island.Frame;
        float width = frame.Width / PlaceZoom, height = frame.Height / PlaceZoom;
        return Rect.Create(Math.Clamp(middle - width / 2, frame.Left, frame.Right - width),
            Math.Clamp(place.MidY - height / 2, frame.Top, frame.Bottom - height), width, height);
    }

    /// <summary>
    /// Takes <paramref name="passenger"/> down to the boat, across the sea to the next island and onto its first stone.
    /// The light changes on the way.
    /// </summary>
    public Routine SailTo(Island next, Node passenger) => Start(PlayVoyage(next, passenger));

    private Steps PlayVoyage(Island next, Node passenger)
    {
        var boat = world.Add(new PicturePart(0, 0, next.TimeOfDay.Light,
            c => c.Boat(BoatSize, Materials.Next, Materials.White)) { Order = 1 });
        var nextSea = seaLayer.Add(new Sea(next.TimeOfDay) { Opacity = 0, AppearsWhenPainted = true });
        next.Offset = V(IslandDistance, 0);
        next.Opacity = 0;
        next.AppearsWhenPainted = true;
        world.Add(next);
        OnArranged();  // sets the horizon of the new sea
        Vector2 departure = Island.Landing, arrival = next.Landing + V(IslandDistance, 0);
        // The boat comes from beyond the left edge of the window and leaves beyond the right one, however wide it is.
        float leftX = world.ToLocal(default).X - BoatSize, rightX = world.ToLocal(App.Current.ScreenSize).X + BoatSize;
        try
        {
            yield return boat.Tween(.8f, t => boat.Translation = V(float.Lerp(leftX, departure.X, t), departure.Y));
            // The passenger belongs to the boat already when jumping, or the sail would hide the landing.
            var start = passenger.Offset - departure;
            passenger.MoveTo(boat);
            passenger.Offset = start;
            yield return JumpBy(passenger, boatSeat - start, .7f);
            passenger.Offset = boatSeat;
            passenger.Translation = default;
            next.Opacity = 1;
            yield return Tween(2.6f, t =>
            {
                world.Translation = V(-IslandDistance * t, 0);
                nextSea.Opacity = t;
                boat.Translation = Vector2.Lerp(departure, arrival, t) + V(0, 8 * MathF.Sin(t * 22));
                boat.Rotation = .04f * MathF.Sin(t * 17) * (1 - t);
            }, Ease.InOut);
            yield return JumpBy(passenger, next.Stones[0] - next.Landing - boatSeat, .55f);
        }
        finally
        {
            Arrive(next, passenger, nextSea);
            // This starts in the same frame. If it began in the next one, the boat would disappear for a moment.
            boat.Start(SailAway(boat, next.Landing, rightX));
        }
    }

    private static Steps SailAway(Node boat, Vector2 start, float endX)
    {
        yield return boat.Tween(1.4f, t => boat.Translation = V(float.Lerp(start.X, endX, t), start.Y), Ease.In);
        boat.Remove();
    }

    private static Tween JumpBy(Node passenger, Vector2 offset, float seconds) =>
        passenger.Tween(seconds, t => passenger.Translation = offset * t - V(0, 460 * t * (1 - t)), Ease.InOut);

    private void Arrive(Island next, Node passenger, Sea nextSea)
    {
        if (Ended) return;
        next.Opacity = 1;
        next.PutOnStone(passenger, 0);
        Island.Remove();
        foreach (var sea in seaLayer.All<Sea>().ToList()) if (sea != nextSea) sea.Remove();
        Island = next;
        next.Offset = default;
        world.Translation = default;
        nextSea.Opacity = 1;
    }
}
