/// <summary>While nobody touches the game, it costs little, and looks the same.</summary>
public class RestTests : EngineTest
{
    /// <summary>
    /// Draws its sixty circles anew on each Draw, so a small painted area must come from comparing
    /// the drawing, not from a node per lamp.
    /// </summary>
    private sealed class Lamps : Node
    {
        private readonly float[] sizes = [.. Enumerable.Repeat(12f, 60)];

        public Lamps() => Width = Height = Length.Fill;

        public void Change(int lamp, float size)
        {
            sizes[lamp] = size;
            // Changing the array tells nobody, so the node has to ask for a redraw, even when the
            // size stays the same.
            Redraw();
        }

        protected override void Draw(Pen pen)
        {
            // Six lamps to a row: lamp 20 is in column 2 of row 3, at (440, 760), and lamp 59 at
            // (950, 2080), far from each other.
            for (int i = 0; i < sizes.Length; i++)
                pen.Circle(new(100 + i % 6 * 170, 100 + i / 6 * 220), sizes[i], SkiaSharp.SKColors.Red);
        }
    }

    /// <summary>
    /// Steps before painting, so that a change made by the test has passed through a step when the
    /// picture is measured.
    /// </summary>
    private void Paint()
    {
        Host.Step();
        Host.Paint();
    }

    [Fact]
    public void Of_many_small_things_only_those_that_changed_are_painted()
    {
        Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.Navy });
        var lamps = Add(new Lamps());
        // Puts the whole scene down once, so that the counts below cover only what changed.
        Host.Paint();
        // The third entry sets size 12 again: a redraw is asked for but nothing differs, so
        // nothing may be painted.
        foreach (var (lamp, size, most) in new[] { (20, 40, 3000), (20, 12, 3000), (20, 12, 0), (59, 30, 3000) })
        {
            lamps.Change(lamp, size);
            Paint();
            Assert.InRange(Host.Painted, 0, most);
            Assert.InRange(Host.PaintingError(), 0, 16);             // edges may differ by rounding
        }
        foreach (bool isSeen in new[] { false, true })
        {
            lamps.Active = isSeen;
            Paint();
            Assert.InRange(Host.PaintingError(), 0, 16);             // edges may differ by rounding
        }
    }

    [Fact]
    public void What_looks_different_in_the_same_place_is_painted_and_what_fades_with_all_it_holds_is_gone()
    {
        Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.Navy });
        var box = new Box { Size = 100, Fill = SkiaSharp.SKColors.Red };
        var holder = Add(new Node { Size = 100, Children = [box] });
        Host.Paint();
        // The colour changes leave the place as it was, and the opacity changes touch only the
        // holder, not the box in it. The picture must match exactly after each.
        foreach (var step in new Action[]
        {
            () => box.Fill = SkiaSharp.SKColors.Yellow, () => box.Fill = SkiaSharp.SKColors.Green,
            () => holder.Opacity = 0, () => holder.Opacity = 1,
        })
        {
            step();
            Paint();
            Assert.Equal(0, Host.PaintingError());
        }
    }

    /// <summary>Moves a few units per second, for ever.</summary>
    private sealed class Boat(float speed, bool isCalm = true) : Box
    {
        protected override bool IsCalm => isCalm;
        /// <summary>
        /// Shift.X divided by speed is the number of seconds in which the boat was updated, which
        /// the tests below use as a clock.
        /// </summary>
        protected override void Update(float delta) => Shift += new Vector2(speed * delta, 0);
    }

    private Boat Launch(float speed, bool isCalm = true) => Add(
        new Boat(speed, isCalm) { Size = 100, Fill = SkiaSharp.SKColors.Red, Turn = .1f });

    [Fact]
    public void What_moves_slowly_is_painted_when_a_step_can_be_seen()
    {
        Launch(speed: 4);
        Host.Run(2);
        int painted = 0;
        for (int frame = 0; frame < 120; frame++)
        {
            Paint();
            painted += Host.Painted > 0 ? 1 : 0;
        }
        // At least 5 painted frames show that the boat still moves, and at most 30 of 120 that
        // frames without a visible step cost nothing.
        Assert.InRange(painted, 5, 30);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void What_goes_on_by_itself_needs_half_the_pictures_until_something_happens(bool isCalm)
    {
        var boat = Launch(speed: 50, isCalm);
        Host.Run(.5f);
        // The pace is still 1 after half a second and has become 2 by 6.5 seconds, whether the
        // boat is calm or not.
        Assert.Equal(1, App.Pace);
        Host.Run(6);
        Assert.Equal(2, App.Pace);
        // The tween lasts half a second, so the pace is 1 on the next step and 2 again once the
        // following second has run.
        boat.Tween(.5f, t => boat.Opacity = t);
        Host.Step();
        Assert.Equal(1, App.Pace);
        Host.Run(1);
        Assert.Equal(2, App.Pace);
        App.Input.Send(Phase.Press, default);
        Host.Step();
        Assert.Equal(1, App.Pace);
    }

    [Fact]
    public void What_would_move_for_ever_stands_still_beneath_something_else()
    {
        var sea = Add(new Node { Rests = true });
        // The lifted boat lies over the other, so in one second it covers 50 units while the one
        // beneath covers about 1.
        Boat below = sea.Add(new Boat(50)), above = sea.Add(new Boat(50) { Lift = 1 });
        Host.Run(1);
        // the resting boat still makes one step, in which it finds its place
        Assert.Equal((1, 50), (MathF.Round(below.Shift.X), MathF.Round(above.Shift.X)));
        sea.Rests = false;
        Host.Run(1);
        // Starts from about 1 and adds a full second at speed 50, so the boat goes on from where
        // it stood and makes up no lost time.
        Assert.Equal(51, below.Shift.X, 1f);
    }

    [Fact]
    public void So_it_does_everywhere_when_nobody_has_touched_the_game_for_a_minute()
    {
        Boat calm = Launch(speed: 1), busy = Launch(speed: 1, isCalm: false);
        Host.Run(90);
        // At speed 1 the shift equals the seconds moved: the calm boat stops after 60 of the 90,
        // the other goes on.
        Assert.Equal((60, 90), (MathF.Round(calm.Shift.X), MathF.Round(busy.Shift.X)));
        App.Input.Send(Phase.Press, default);
        Host.Run(10);
        // The press wakes the calm boat, which adds the 10 new seconds to its 60.
        Assert.Equal(70, MathF.Round(calm.Shift.X));
    }

    [Fact]
    public void A_screen_that_comes_by_itself_in_that_sleep_is_seen_alive()
    {
        Host.Run(90);
        var boat = new Boat(speed: 1);
        Add(new Node { ComesWhole = true, Children = [boat] });
        Host.Run(90);
        // The boat arrives after the minute has passed, yet moves for 60 of its 90 seconds, so the
        // coming of its screen starts a new minute.
        Assert.Equal(60, MathF.Round(boat.Shift.X));
    }
}
