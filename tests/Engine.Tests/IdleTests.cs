/// <summary>While nobody touches the game, it costs little, and looks the same.</summary>
public class IdleTests : EngineTestBase
{
    /// <summary>
    /// Sixty circles in a single node, so that a change of one circle can be told from a change of
    /// the whole node. They stand in a grid of six columns: lamp 20 is at column 2, row 3, thus at
    /// (440, 760), and lamp 59 at (950, 2080).
    /// </summary>
    private sealed class Lamps : Node
    {
        private readonly float[] sizes = [.. Enumerable.Repeat(12f, 60)];

        public Lamps() => Size = Length.Fill;

        public void Change(int lamp, float size)
        {
            sizes[lamp] = size;
            // The array is private to this node, so the new size has to be announced here.
            Redraw();
        }

        protected override void Draw(Pen pen)
        {
            for (int i = 0; i < sizes.Length; i++)
                pen.Circle(new(100 + i % 6 * 170, 100 + i / 6 * 220), sizes[i], SkiaSharp.SKColors.Red);
        }
    }

    /// <summary>
    /// A change is painted only after a frame has taken it in, hence the step before the painting.
    /// </summary>
    private void Paint()
    {
        Host.Step();
        Host.Paint();
    }

    [Fact]
    public void Only_the_changed_shapes_of_a_node_are_redrawn()
    {
        Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.Navy });
        var lamps = Add(new Lamps());
        Host.Paint();
        // Lamp 20 grows and shrinks again, so the place it leaves must be painted over too. The
        // third entry sets the size it already has: Redraw is called, yet no pixel may be painted.
        foreach (var (lamp, size, most) in new[] { (20, 40, 3000), (20, 12, 3000), (20, 12, 0), (59, 30, 3000) })
        {
            lamps.Change(lamp, size);
            Paint();
            Assert.InRange(Host.PaintedPixels, 0, most);
            Assert.InRange(Host.MeasurePaintingError(), 0, 16);  // edges may differ by rounding
        }
        // Hiding must bring back the navy box behind the lamps, and showing must draw the lamps
        // again.
        foreach (bool isSeen in new[] { false, true })
        {
            lamps.Active = isSeen;
            Paint();
            Assert.InRange(Host.MeasurePaintingError(), 0, 16);  // edges may differ by rounding
        }
    }

    [Fact]
    public void Colour_and_opacity_changes_are_redrawn_even_if_nothing_moves()
    {
        Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.Navy });
        var box = new Box { Size = 100, Fill = SkiaSharp.SKColors.Red };
        var holder = Add(new Node { Size = 100, Children = [box] });
        Host.Paint();
        // The steps build on each other. The first two change the box itself, the last two only
        // its parent, whose opacity must reach the box.
        foreach (var step in new Action[]
        {
            () => box.Fill = SkiaSharp.SKColors.Yellow, () => box.Fill = SkiaSharp.SKColors.Green,
            () => holder.Opacity = 0, () => holder.Opacity = 1,
        })
        {
            step();
            Paint();
            Assert.Equal(0, Host.MeasurePaintingError());
        }
    }

    /// <summary>Moves a few units per second, for ever.</summary>
    private sealed class Boat(float speed, bool isCalm = true) : Box
    {
        /// <summary>
        /// Lets a test choose whether the motion counts as ambient, which may be paused, or as
        /// ordinary motion, which goes on.
        /// </summary>
        protected override bool IsAmbient => isCalm;
        protected override void Update(float delta) => Translation += new Vector2(speed * delta, 0);
    }

    private Boat Launch(float speed, bool isCalm = true) => Add(
        new Boat(speed, isCalm) { Size = 100, Fill = SkiaSharp.SKColors.Red, Rotation = .1f });

    [Fact]
    public void A_slowly_moving_node_is_redrawn_only_when_its_movement_is_visible()
    {
        Launch(speed: 4);
        Host.Run(2);
        // Counts frames with any painted pixel. Of 120 frames at least 5 must paint, or the boat
        // would seem to stand still, and at most 30, or invisible movement would be painted.
        int painted = 0;
        for (int frame = 0; frame < 120; frame++)
        {
            Paint();
            painted += Host.PaintedPixels > 0 ? 1 : 0;
        }
        Assert.InRange(painted, 5, 30);
    }

    /// <summary>
    /// The interval is 1 at first and 2 once nothing but the endless motion has gone on for some
    /// seconds. A tween of half a second brings it back to 1 until it has ended, and so does a
    /// press. Both kinds of motion must behave alike.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Endless_motion_runs_at_half_the_frame_rate_until_something_happens(bool isCalm)
    {
        var boat = Launch(speed: 50, isCalm);
        Host.Run(.5f);
        Assert.Equal(1, App.FrameInterval);
        Host.Run(6);
        Assert.Equal(2, App.FrameInterval);
        boat.Tween(.5f, t => boat.Opacity = t);
        Host.Step();
        Assert.Equal(1, App.FrameInterval);
        Host.Run(1);
        Assert.Equal(2, App.FrameInterval);
        App.Input.Send(TouchPhase.Press, default);
        Host.Step();
        Assert.Equal(1, App.FrameInterval);
    }

    [Fact]
    public void Fading_music_does_not_ask_for_the_full_frame_rate()
    {
        Host.Run(2);
        App.Tween(1, _ => { });  // not the tween of a node, which would move
        Host.Step();
        Assert.Equal(2, App.FrameInterval);
    }

    /// <summary>
    /// Only the boat without an overlay order is paused. Its single step of 50 * delta rounds to 1,
    /// while the other one covers 50 units in the second. Once the pause ends, a further second
    /// takes the first boat to about 51.
    /// </summary>
    [Fact]
    public void Ambient_motion_pauses_in_a_scene_that_is_covered()
    {
        var sea = Add(new Node { PausesAmbient = true });
        Boat below = sea.Add(new Boat(50)), above = sea.Add(new Boat(50) { OverlayOrder = 1 });
        Host.Run(1);
        // the resting boat still makes one step, in which it finds its place
        Assert.Equal((1, 50), (MathF.Round(below.Translation.X), MathF.Round(above.Translation.X)));
        sea.PausesAmbient = false;
        Host.Run(1);
        Assert.Equal(51, below.Translation.X, 1f);
    }

    /// <summary>
    /// At a speed of 1 the translation tells the seconds in motion. After 90 seconds both ambient
    /// boats stand at 60, as an overlay order doesn't exempt from this limit, and the ordinary one
    /// is at 90. The press starts the motion again, so ten more seconds give 70.
    /// </summary>
    [Fact]
    public void Ambient_motion_stops_after_a_minute_without_input()
    {
        Boat calm = Launch(speed: 1), overlay = Launch(speed: 1), busy = Launch(speed: 1, isCalm: false);
        overlay.OverlayOrder = 1;
        Host.Run(90);
        Assert.Equal([60, 60, 90], new[] { calm, overlay, busy }.Select(boat => MathF.Round(boat.Translation.X)));
        App.Input.Send(TouchPhase.Press, default);
        Host.Run(10);
        Assert.Equal(70, MathF.Round(calm.Translation.X));
    }

    /// <summary>
    /// The minute has already run out when the screen opens. The boat still gets 60 of the next 90
    /// seconds, so the opening starts the minute anew.
    /// </summary>
    [Fact]
    public void A_screen_that_opens_while_the_game_is_idle_shows_ambient_motion()
    {
        Host.Run(90);
        var boat = new Boat(speed: 1);
        Add(new Node { AppearsWhenPainted = true, Children = [boat] });
        Host.Run(90);
        Assert.Equal(60, MathF.Round(boat.Translation.X));
    }
}
