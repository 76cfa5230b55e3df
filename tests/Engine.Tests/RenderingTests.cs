/*
 * Checks what the engine paints, how sharply and how often. A test builds a small tree of nodes,
 * lets a HeadlessHost step and paint it, and then reads pixels, the size of cached images or what
 * a node noted in its Paint method. Host.Paint draws one frame, which may still show blurred or
 * old images, while Host.PaintUntilDone goes on until the final picture is there. The standard
 * host shows 1080 units on 450 pixels, so positions in units shrink by 450/1080. The private nodes
 * override hooks such as PaintKey or CanAppearLate to choose the behaviour under test.
 */
using Topten.RichTextKit;

public class RenderingTests : EngineTestBase
{
    [Fact]
    public void Only_changed_areas_are_redrawn_and_the_result_equals_a_full_redraw()
    {
        var coin = new Icon("coin", 120) { Anchor = Place.TopLeft };
        var label = new Label("12") { Anchor = Place.BottomRight };
        var card = new Box
        {
            Size = 400, Fill = SkiaSharp.SKColors.White, Radius = 40, Shadow = 30, Children = [label],
        };
        Add(new Box
        {
            Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.SkyBlue, Children = [card, coin],
        });
        Host.Paint();
        Assert.False(App.NeedsRedraw);

        // The steps build on each other: the coin is taken into the card before it is removed, and
        // at the end the card leaves the window.
        var steps = new Action[]
        {
            () => coin.Translation = new Vector2(80, 60),
            () => coin.Rotation = .4f,
            () => label.Text = "1,240",
            () => card.Opacity = .5f,
            () => card.Offset = new Vector2(0, 200),
            () => label.Active = false,
            () => coin.MoveTo(card),
            () => coin.Remove(),
            () => card.Offset = new Vector2(-2000, 0),
        };
        foreach (var step in steps)
        {
            step();
            Host.Step();
            Host.Paint();
            // Something must be painted, but at most half of the window's 450 by 975 pixels.
            Assert.InRange(Host.PaintedPixels, 1, 450 * 975 / 2);
            Assert.InRange(Host.MeasurePaintingError(), 0, 2);  // a turned image may differ by rounding
        }
    }

    [Fact]
    public void A_node_that_moves_across_the_window_edge_is_drawn_correctly()
    {
        var box = Add(new Box { Size = 60, Anchor = Place.TopLeft, Fill = SkiaSharp.SKColors.Red });
        // The box of 60 units starts wholly outside. Steps of .7 units are about .3 pixels, so its
        // edges fall between pixels.
        for (float x = -80; x < 20; x += .7f)
        {
            box.Translation = new Vector2(x, x);
            Host.Step();
            Host.Paint();
        }
        // One check at the end is enough: only changed areas are redrawn, so a trace left by an
        // earlier frame would still be there.
        Assert.Equal(0, Host.MeasurePaintingError());
    }

    /// <summary>Paints far beyond its own size, but clips the painting to that size.</summary>
    private sealed class Landscape : Node
    {
        protected override void Paint(Pen pen)
        {
            pen.Canvas.ClipRect(new(0, 0, ActualSize.X, ActualSize.Y));
            pen.Box(new(-3000, 0, 3000, 3000), 40, SkiaSharp.SKColors.Green);
        }
    }

    [Fact]
    public void A_cached_image_is_no_larger_than_the_visible_part_of_its_drawing()
    {
        Add(new Landscape { Size = 400 });
        Host.Paint();
        // 400 units are about 167 pixels, with 6 to spare, and a pixel takes four bytes. Without
        // the clip the box would need about 2500 by 1250 pixels.
        float visibleWidth = 400 * App.PixelScale + 6;
        Assert.InRange(App.Assets.ImageBytes / 4, 1, visibleWidth * visibleWidth);
        Assert.Equal(0, Host.MeasurePaintingError());
    }

    /// <summary>A node without a size that is painted above its own position.</summary>
    private sealed class Figure : Node
    {
        protected override void Paint(Pen pen) => pen.Box(new(-100, -300, 100, 0), 0, SkiaSharp.SKColors.Red);
    }

    [Fact]
    public void A_figure_is_drawn_even_if_only_its_head_is_on_the_screen()
    {
        // The window's lower edge lies 200 units below the screen, and the figure stands on it.
        // Being 300 units tall, it shows only its upper 100 units, which are the pixel rows from
        // about 933 to 974.
        var window = new Node { Size = 400, Clips = true, Anchor = Place.Bottom, Translation = new(0, 200) };
        window.Add(new Figure { Width = 0, Height = 0, Anchor = Place.Bottom });
        Add(window);
        Host.Paint();
        Assert.Equal(255, Host.ColourAt(225, 970).Red);
    }

    [Theory]
    [InlineData(0, 50)]
    [InlineData(50, 0)]
    public void A_box_without_width_or_height_draws_nothing(float width, float height)
    {
        Add(new Box { Width = width, Height = height, Fill = SkiaSharp.SKColors.Red });
        Host.Paint();
        Assert.Equal(0, Host.MeasurePaintingError());
    }

    [Fact]
    public void A_finished_zoom_is_as_sharp_as_a_scene_that_began_at_that_zoom()
    {
        // This host starts at the final zoom of 2 and gives the picture to compare with.
        using var other = new HeadlessHost(new App(Files.FindAssets(), seed: 1));
        Camera Show(HeadlessHost host, float zoom) => host.App.Root.Add(new Camera
        {
            Width = Length.Fill, Height = Length.Fill, Zoom = zoom, Target = new(540, 1170),
            Children =
            [
                new Box { Size = 3000, Fill = SkiaSharp.SKColors.SkyBlue },
                new Box { Size = 300, Fill = SkiaSharp.SKColors.White, Radius = 40 }, new Label("12"),
            ],
        });
        Show(other, 2);
        other.Step();
        other.PaintUntilDone();
        var camera = Show(Host, 1);
        // The zoom goes from 1 to 2 in steps of .2 and ends at exactly 2, because 5 / 5f is 1.
        for (int i = 0; i <= 5; i++)
        {
            camera.Zoom = 1 + i / 5f;
            Host.Step();
            Host.Paint();
        }
        Host.PaintUntilDone();
        Assert.True(Host.Pixels.SequenceEqual(other.Pixels));
        Assert.False(Host.App.NeedsRedraw);
    }

    [Fact]
    public void The_scene_under_a_sliding_card_is_cached_and_still_shows_changes()
    {
        var sign = new Box { Size = 200, Anchor = Place.TopLeft, Fill = SkiaSharp.SKColors.Red };
        var (purse, coin) = (Tile(Place.TopRight), Tile(Place.Left));
        Add(new Box
        {
            Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.SkyBlue,
            Children = [sign, purse, coin],
        });
        Host.Paint();
        var veil = Add(new Box { Width = Length.Fill, Height = Length.Fill, Order = 1 });
        var card = Add(new Box { Size = 900, Order = 2, Fill = SkiaSharp.SKColors.White, Radius = 40 });
        var counter = Add(new Label("12") { OverlayOrder = 1, Anchor = Place.Top });
        for (int i = 1; i <= 10; i++)
        {
            // The alpha reaches 160 in the last round, so the cast to a byte loses nothing.
            veil.Fill = SkiaSharp.SKColors.Navy.WithAlpha((byte)(16 * i));
            card.Translation = new Vector2(0, 1500 - 150 * i);
            if (i == 3) sign.Fill = SkiaSharp.SKColors.Yellow;
            // the purse and then the coin leave the scene for a layer above it
            if (i == 4)
            {
                purse.OverlayOrder = 1;
                purse.Translation = new Vector2(-300, 500);
            }
            if (i == 5) sign.Remove();
            if (i == 6)
            {
                coin.MoveTo(card);
                coin.Translation += new Vector2(500, 0);
            }
            if (i == 7) counter.Text = "1,240";
            Host.Step();
            Host.Paint();
            // Holds in each of the ten rounds, even when a part of the scene changes or leaves it.
            Assert.True(Host.IsSceneCached);
            Assert.InRange(Host.MeasurePaintingError(), 0, 2);
        }
        // Only the counter changes now, and it lies above the scene. In the course of these frames
        // the cache must be given up.
        for (int i = 0; i < 30; i++)
        {
            counter.Text = $"{i}";
            Host.Step();
            Host.Paint();
        }
        Assert.False(Host.IsSceneCached);
        Assert.InRange(Host.MeasurePaintingError(), 0, 2);

        static Box Tile(Vector2 anchor) =>
            new() { Size = 200, Anchor = anchor, Fill = SkiaSharp.SKColors.White, Children = [new Label("7")] };
    }

    [Fact]
    public void Changes_made_behind_a_closed_curtain_are_visible_when_it_opens()
    {
        Box Fill(SkiaSharp.SKColor colour) => new() { Width = Length.Fill, Height = Length.Fill, Fill = colour };
        var scene = Add(Fill(SkiaSharp.SKColors.Red));
        var curtain = Add(Fill(SkiaSharp.SKColors.Navy));
        // Keeps the curtain above the scene that is added after it.
        curtain.OverlayOrder = 1;
        void Show(float opacity)
        {
            curtain.Opacity = opacity;
            Host.Step();
            Host.Paint();
        }
        foreach (float opacity in new[] { 0, .5f, 1 }) Show(opacity);
        // From here on the curtain hides the scene, and the scene is replaced behind it.
        App.Cover = curtain;
        scene.Remove();
        Add(Fill(SkiaSharp.SKColors.Lime));
        Host.PaintUntilDone();
        App.Cover = null;
        Show(.5f);
        // Lime has a green of 255 and navy has none, so half a curtain gives about 128. The old
        // red scene would give 0.
        Assert.InRange(Host.ColourAt(225, 487).Green, 120, 135);
    }

    /// <summary>
    /// At 1080 units for 450 pixels this is the full height of 975 pixels.
    /// </summary>
    private const float StreetHeight = 2340;

    /// <summary>Fills the screen, and notes the number of its house whenever it is painted.</summary>
    private sealed class Street(List<int> painted, int house) : Node
    {
        /// <summary>
        /// The key is the number, not the node. So a new street with the same number can reuse the
        /// image of one that was removed.
        /// </summary>
        protected override object? PaintKey => house;
        protected override bool KeepsImage => true;
        protected override void Paint(Pen pen)
        {
            painted.Add(house);
            pen.Box(new(0, 0, ActualSize.X, ActualSize.Y), 0, SkiaSharp.SKColors.Red);
        }
    }

    [Fact]
    public void A_reopened_scene_uses_its_cached_image_as_long_as_there_is_room()
    {
        List<int> painted = [];
        Visit(0);
        Visit(0);
        Assert.Equal([0], painted);
        for (int house = 1; house < 30; house++) Visit(house);
        long bytes = App.Assets.ImageBytes;
        for (int house = 30; house < 60; house++) Visit(house);
        // Thirty streets have already filled the room, so thirty more must push out as many bytes
        // as they bring.
        Assert.Equal(bytes, App.Assets.ImageBytes);
        Visit(0);
        // Sixty different streets were painted once each, and street 0 once more because its image
        // had been dropped.
        Assert.Equal(61, painted.Count);

        Visit(100, height: 90);
        for (int house = 60; house < 90; house++) Visit(house);
        Visit(100, height: 90);
        Assert.Single(painted, 100);  // a small image is kept, because it takes hardly any room
        for (int house = 200; house < 260; house++) Visit(house, height: 1200);
        Visit(300);
        Visit(300);
        Assert.Single(painted, 300);  // after many others the newest image is still kept

        void Visit(int house, float height = StreetHeight)
        {
            var street = Add(new Street(painted, house) { Width = Length.Fill, Height = height });
            Host.Paint();
            street.Remove();
        }
    }

    /// <summary>A red square of which only so much is painted, from the left.</summary>
    private sealed class Wall(float paintedWidth) : Node
    {
        /// <summary>
        /// The key is the same for walls of different painted widths, so only the painted area can
        /// tell their images apart.
        /// </summary>
        protected override object? PaintKey => "";
        protected override SkiaSharp.SKRect PaintArea => new(0, 0, paintedWidth, 300);
        protected override void Paint(Pen pen) => pen.Box(new(0, 0, 300, 300), 0, SkiaSharp.SKColors.Red);
    }

    [Fact]
    public void A_partly_painted_image_is_not_reused_where_more_of_it_is_visible()
    {
        Add(new Wall(30) { Size = 300, Anchor = Place.TopLeft });
        Host.PaintUntilDone();
        long bytesOfPart = App.Assets.ImageBytes;
        Add(new Wall(300) { Size = 300, Anchor = Place.TopLeft });
        Host.PaintUntilDone();
        // 30 by 300 units are about 13 by 125 pixels, or some 6,500 bytes. The whole wall would
        // take about 62,500.
        Assert.InRange(bytesOfPart, 1, 20_000);
        // Pixel 110 is at 264 units: the second wall covers it, while the image of the first ends
        // at 30.
        Assert.InRange(Host.ColourAt(110, 60).Red, 240, 255);
    }

    /// <summary>
    /// Two boxes with the same gradient: the left one is wide enough for the painting shortcut, the right one isn't.
    /// </summary>
    private sealed class Sky : Node
    {
        protected override void Paint(Pen pen)
        {
            var colours = new Fill(SkiaSharp.SKColors.Red, SkiaSharp.SKColors.Gold, SkiaSharp.SKColors.Transparent);
            pen.Box(new(0, 100, 900, 1900), 0, colours);
            pen.Box(new(900, 100, 950, 1900), 0, colours);
        }
    }

    [Fact]
    public void A_wide_gradient_has_the_colours_of_a_narrow_one()
    {
        Add(new Box
        {
            Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.Navy,
            Children = [new Sky { Anchor = Place.TopLeft }],
        });
        Host.PaintUntilDone();
        // Pixel 380 is at 912 units, within the narrow box, and 20 pixels further left is the wide
        // one. The loop compares them in each row, leaving out the alpha.
        for (int i = 380 * 4; i < Host.Pixels.Length; i += 450 * 4)
            for (int colour = 0; colour < 3; colour++)
                Assert.InRange(Host.Pixels[i + colour] - Host.Pixels[i - 80 + colour], -2, 2);
    }

    /// <summary>Notes the scale at which it was painted last.</summary>
    private sealed class Poster : Node
    {
        public float PaintedScale;
        protected override void Paint(Pen pen)
        {
            PaintedScale = pen.Scale;
            pen.Box(new(0, 0, 100, 100), 0, SkiaSharp.SKColors.Red);
        }
    }

    [Fact]
    public void An_enlarged_node_is_repainted_sharply_once_the_game_is_idle()
    {
        var poster = new Poster { Size = 100 };
        var stand = Add(new Node { Size = 100, Scale = 2, PaintsAtScale = true, Children = [poster] });
        Host.Paint();
        // The first picture may be blurred: it is painted at the plain scale and enlarged.
        Assert.Equal(App.PixelScale, poster.PaintedScale);
        Host.Run(2);
        Host.PaintUntilDone();
        Assert.Equal(2 * App.PixelScale, poster.PaintedScale);
        Assert.False(App.NeedsRedraw);
        // Back at its normal size, the poster must give up the large image too.
        stand.Scale = 1;
        stand.PaintsAtScale = false;
        Host.Run(2);
        Host.PaintUntilDone();
        Assert.Equal(App.PixelScale, poster.PaintedScale);
    }

    [Fact]
    public void An_enlarged_node_is_repainted_sharply_even_while_something_keeps_moving()
    {
        var poster = new Poster { Size = 100 };
        Add(new Node { Size = 100, Scale = 2, PaintsAtScale = true, Children = [poster] });
        var dot = Add(new Box { Size = 10, Fill = SkiaSharp.SKColors.Lime });
        dot.Tween(5, t => dot.Translation = new(300 * t, 0));
        for (int frame = 0; frame < 80; frame++)
        {
            Host.Step();
            Host.Paint();
            // Makes sure that the repainting isn't owed to idleness: the tween of 5 s outlasts the
            // frames.
            Assert.False(App.IsIdle);
        }
        Assert.Equal(2 * App.PixelScale, poster.PaintedScale);
    }

    [Fact]
    public void A_card_that_appears_when_painted_shows_enlarged_parts_sharply_at_once()
    {
        var poster = new Poster { Size = 100 };
        var stand = new Node { Size = 100, Scale = 2, PaintsAtScale = true, Children = [poster] };
        Add(new Node { Size = 100, AppearsWhenPainted = true, Children = [stand] });
        Host.Paint();
        // The first painting is already at the double scale, unlike that of a node which is shown
        // at once.
        Assert.Equal(2 * App.PixelScale, poster.PaintedScale);
    }

    [Fact]
    public void A_card_that_fills_a_large_window_slides_in_at_half_resolution_first()
    {
        using var host = new HeadlessHost(new App(Files.FindAssets()), 2560, 1440);
        var poster = new Poster { Width = Length.Fill, Height = Length.Fill };
        var card = host.App.Root.Add(new Node
        {
            Width = Length.Fill, Height = Length.Fill, AppearsWhenPainted = true, Children = [poster],
        });
        for (int frame = 40; frame > 0; frame--)
        {
            // The last value is 4, not 0: the card has moved in each frame up to the check of its
            // scale.
            card.Translation = new(0, 4 * frame);
            host.Step();
            host.Paint();
        }
        Assert.False(card.IsPreparing);
        Assert.Equal(host.App.PixelScale / 2, poster.PaintedScale);
        host.PaintUntilDone();
        Assert.Equal(host.App.PixelScale, poster.PaintedScale);
    }

    [Fact]
    public void Drawing_a_large_node_does_not_wait_for_background_work()
    {
        using var host = new HeadlessHost(App, 1600, 900);
        var end = new ManualResetEventSlim();
        // As many jobs as there are processors wait at once. The limit of 10 s keeps them from
        // waiting forever if the test fails before Set.
        var work = Enumerable.Range(0, Environment.ProcessorCount)
            .Select(_ => App.RunInBackground(() => end.Wait(10_000))).ToArray();
        Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.SkyBlue });
        host.Paint();
        // If painting had waited for a job, at least one would have ended.
        Assert.DoesNotContain(work, task => task.IsCompleted);
        end.Set();
    }

    [Fact]
    public void A_node_is_painted_in_the_background_before_it_fades_in()
    {
        var poster = new Poster { Size = 100 };
        Add(new Node
        {
            Size = 100, AppearsWhenPainted = true, Opacity = 0,
            Children = [new Node { Size = 100, Clips = true, Children = [poster] }],
        });
        // This may return before the other thread has painted, so the check afterwards waits up to
        // 5 s.
        Host.Paint();
        // painted on another thread before the poster is seen
        Assert.True(SpinWait.SpinUntil(() => poster.PaintedScale == App.PixelScale, 5000));
    }

    [Fact]
    public void A_large_icon_stays_sharp_when_a_small_copy_is_shown()
    {
        var small = Add(new Icon("coin", 40) { Anchor = Place.TopLeft });
        Host.PaintUntilDone();
        var card = Add(new Camera
        {
            Size = 1000, Zoom = 1, Target = new(500, 500), Children = [new Icon("coin", 800)],
        });
        Host.PaintUntilDone();
        // A smaller copy of the same picture is now needed. It must not take the place of the
        // large one, which the next zoom draws again.
        small.Size = 20;
        Host.Step();
        Host.PaintUntilDone();
        card.Zoom = 1.01f;
        Host.Step();
        Host.Paint();
        Assert.InRange(Blur(), 0, .5);
    }

    /// <summary>
    /// Dark dots were once seen along the key in the picture after a won level. The key and this sky have more red than
    /// the limit that is tested.
    /// </summary>
    [Fact]
    public void No_dark_dots_lie_along_the_edge_of_a_large_icon()
    {
        Add(new Box
        {
            Width = Length.Fill, Height = Length.Fill, Fill = new SkiaSharp.SKColor(196, 232, 255),
            Children = [new Icon("key", 1000)],
        });
        Host.PaintUntilDone();
        // The third of a pixel's four bytes is its red, of which the sky has 196.
        Assert.Equal(0, Enumerable.Range(0, 450 * 975).Count(i => Host.Pixels[i * 4 + 2] < 170));
    }

    /// <summary>How much the picture on the screen still differs from the final one.</summary>
    private double Blur()
    {
        // The pixels are copied first, because the painting that follows changes them. The result
        // is the mean difference per byte, on a scale from 0 to 255.
        byte[] shownPixels = Host.Pixels.ToArray();
        Host.PaintUntilDone();
        return Host.Pixels.ToArray().Zip(shownPixels, (pixel, other) => Math.Abs(pixel - other)).Average();
    }

    /// <summary>
    /// May be missing from the first frames. The flag decides whether its painting may leave the
    /// thread that draws.
    /// </summary>
    private sealed class Scenery(bool isThreadSafe) : Node
    {
        protected override bool CanAppearLate => true;
        protected override bool IsPaintThreadSafe => isThreadSafe;
        protected override void Paint(Pen pen) => pen.Icon("heart-suit", new SkiaSharp.SKRect(0, 0, 300, 300));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_node_that_may_appear_late_does_appear(bool isThreadSafe)
    {
        Add(new Scenery(isThreadSafe) { Size = 300 });
        Host.PaintUntilDone();
        Assert.InRange(Host.ColourAt(225, 487).Red, 240, 255);
        Assert.False(App.NeedsRedraw);
    }

    [Fact]
    public void A_node_that_may_appear_late_is_drawn_at_once_after_a_resize()
    {
        var oldNode = Add(new Scenery(true) { Size = 300 });
        Host.PaintUntilDone();
        App.Resize(450, 975);
        // With the new width the image at hand no longer fits, so the node needs a new painting.
        oldNode.Width = 310;
        App.Root.Add(new Scenery(false) { Size = 300, Anchor = Place.TopLeft });
        // A single frame with one painting, without waiting for late parts.
        App.RunFrame(1 / 60f, Host.Paint);
        Assert.InRange(Host.ColourAt(225, 487).Red, 240, 255);  // in the old node
        // Pixel 63 is at about 151 units, the middle of the new node.
        Assert.InRange(Host.ColourAt(63, 63).Red, 240, 255);    // in the new node
    }

    /// <summary>Scenery that has come to rest. It has so many pieces that its drawing is recorded.</summary>
    private sealed class Flowers : Node
    {
        protected override bool IsAmbient => true;
        protected override void Draw(Pen pen)
        {
            for (int x = 0; x < 500; x += 20) pen.Box(new(x, 0, x + 20, 500), 0, SkiaSharp.SKColors.Red);
        }
    }

    [Fact]
    public void Scenery_at_rest_follows_a_window_that_keeps_its_shape()
    {
        Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.White });
        Add(new Flowers { Size = 500, Anchor = Place.TopLeft });
        // The flowers cover 500 units: 208 of 450 pixels, but 104 of 225. So pixel 150 is red in
        // the large window and white in the small one, unless an old recording is drawn at the
        // wrong scale.
        foreach (var (size, expectedGreen) in new[] { (450, 0), (225, 255) })
        {
            App.Resize(size, size * 2);
            Host.Step();
            for (int frame = 0; frame < 3; frame++) Host.Paint();
            Assert.Equal(expectedGreen, Host.ColourAt(150, 150).Green);
        }
    }

    /// <summary>Hills whose painting lasts until the gate opens, and a sky that is drawn at once.</summary>
    private sealed class FarHills(ManualResetEventSlim gate) : Node
    {
        protected override bool CanAppearLate => true;
        /// <summary>
        /// Lets the painting run on another thread. On the test's own thread the wait for the gate
        /// would never end.
        /// </summary>
        protected override bool IsPaintThreadSafe => true;
        protected override void Paint(Pen pen)
        {
            gate.Wait();
            pen.Box(new SkiaSharp.SKRect(0, 0, 100, 100), 0, SkiaSharp.SKColors.Lime);
        }

        protected override void Draw(Pen pen) =>
            pen.Box(new SkiaSharp.SKRect(0, 0, 300, 300), 0, SkiaSharp.SKColors.Blue);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_card_appears_before_its_late_parts_unless_it_waits_for_them(bool waitsForAll)
    {
        using var gate = new ManualResetEventSlim();
        Add(new Box { Size = 300, Fill = SkiaSharp.SKColors.Red });
        Host.PaintUntilDone();
        Add(new Node { AppearsWhenPainted = true, WaitsForLateParts = waitsForAll,
            Children = [new FarHills(gate) { Size = 300 }] });
        var clock = Add(new Label("0") { Anchor = Place.TopLeft });
        for (int frame = 0; frame < 12; frame++)
        {
            clock.Text = $"{frame}";  // a change in each frame, so that the game goes on drawing
            Host.Step();
            Host.Paint();
        }
        // A card that waits stays away, so the red box is still seen, with a blue of 0.
        Assert.Equal(waitsForAll ? 0 : 255, Host.ColourAt(225, 487).Blue);  // the sky
        // The hills can't be finished before this, so it has to come before PaintUntilDone.
        gate.Set();
        Host.PaintUntilDone();
        // The hills cover only the first 100 of 300 units, so the middle stays blue.
        Assert.Equal(255, Host.ColourAt(225, 487).Blue);
    }

    private sealed class Lamp : Node
    {
        private SkiaSharp.SKColor colour = SkiaSharp.SKColors.Red;

        public void Shine(SkiaSharp.SKColor newColour)
        {
            colour = newColour;
            // Asks for a new image but lets the old one be shown until then.
            RepaintSoon();
        }

        protected override void Paint(Pen pen) => pen.Box(new SkiaSharp.SKRect(0, 0, 300, 300), 0, colour);
    }

    [Fact]
    public void The_old_image_stays_visible_until_the_new_one_is_painted()
    {
        var lamp = Add(new Lamp { Size = 300 });
        Host.PaintUntilDone();
        lamp.Shine(SkiaSharp.SKColors.Lime);
        lamp.Shine(SkiaSharp.SKColors.Blue);
        Host.Step();
        Host.Paint();
        var colour = Host.ColourAt(225, 487);
        // Red is the old image and blue the new one. Lime, which was replaced before a frame was
        // drawn, has neither.
        Assert.True(colour.Blue == 255 || colour.Red == 255);
        Host.PaintUntilDone();
        colour = Host.ColourAt(225, 487);
        Assert.Equal((255, 0), (colour.Blue, colour.Red));
        Assert.False(App.NeedsRedraw);
    }

    private sealed class Hills : Node
    {
        protected override bool IsPaintThreadSafe => true;
        protected override bool StretchesImage => true;
        /// <summary>
        /// The same key for each width lets the image of another width be stretched meanwhile.
        /// </summary>
        protected override object PaintKey => "";
        protected override void Paint(Pen pen)  // white, with a green edge of 30 units on the right
        {
            pen.Box(new SkiaSharp.SKRect(0, 0, pen.Size.X, 300), 0, SkiaSharp.SKColors.White);
            pen.Box(new SkiaSharp.SKRect(pen.Size.X - 30, 0, pen.Size.X, 300), 0, SkiaSharp.SKColors.Lime);
        }
    }

    [Fact]
    public void A_stretched_image_fills_its_node_until_a_sharp_one_is_painted()
    {
        var hills = Add(new Hills { Size = 300, Anchor = Place.TopLeft });
        Host.PaintUntilDone();
        foreach (int width in new[] { 700, 500, 700, 900 })
        {
            // The check below looks 4 pixels within the right edge, for 700 units at 291 - 4 =
            // 287.
            hills.Width = width;
            Host.Step();
            Host.Paint();
            // green or white, never the bare ground
            Assert.Equal(255, Host.ColourAt(width * 450 / 1080 - 4, 20).Green);
        }
        Host.PaintUntilDone();
        int Red(float x) => Host.ColourAt((int)(x * 450 / 1080), 20).Red;
        // The sharp edge goes from 870 to 900 units. If the image painted for 300 units were still
        // stretched, the edge would begin at 810, and 860 would be green.
        Assert.Equal((255, 0, 0), (Red(860), Red(876), Red(895)));
        Assert.False(App.NeedsRedraw);
    }

    [Fact]
    public void A_damaged_icon_is_reported_and_the_rest_is_seen()
    {
        string assets = Files.NewTempFolder();
        Directory.CreateDirectory(Path.Combine(assets, "icons"));
        byte[] completeFile = File.ReadAllBytes(Path.Combine(Files.FindAssets(), "icons", "coin.webp"));
        // The first 60 bytes of a valid icon: the file exists but can't be decoded to the end.
        File.WriteAllBytes(Path.Combine(assets, "icons", "half.webp"), completeFile[..60]);
        using var host = new HeadlessHost(new App(assets));
        // several icons are read at the same time
        string[] badNames = ["half", .. Enumerable.Range(0, 9).Select(i => $"none{i}")];
        var icons = badNames.Select(name => (Node)new Icon(name)).ToArray();
        host.App.Root.Add(new Box { Size = 300, Fill = SkiaSharp.SKColors.Red, Children = icons });
        host.Step();
        host.Paint();
        Assert.Equal(255, host.ColourAt(180, 487).Red);
        Assert.All(badNames, name => Assert.Contains(Log.RecentLines, line => line.EndsWith($"no icon {name}")));
    }

    [Fact]
    public void A_drawing_that_throws_is_logged_and_the_rest_is_seen()
    {
        Add(new Broken { Size = 100 });
        var good = Add(new Box { Size = 300, Fill = SkiaSharp.SKColors.Red });
        Host.Paint();
        var colour = Host.ColourAt(225, 487);
        Assert.Equal((0, 255), (colour.Blue, colour.Red));
        Assert.Contains(Log.RecentLines, line => line.Contains("no ink"));
        Assert.True(good.IsVisible);
    }

    private sealed class Broken : Node
    {
        protected override void Draw(Pen pen)
        {
            // Left without a Restore when the exception comes, so the engine has to reset the
            // canvas before it draws the next node.
            pen.Canvas.Save();
            throw new InvalidOperationException("no ink");
        }
    }

    [Fact]
    public void An_app_on_another_thread_does_not_change_the_fonts_of_this_one()
    {
        // Japanese comes before Korean here; the other thread uses the reverse order.
        App.Assets.ScriptOrder = ["JP", "KR"];
        Label.WarmUp();
        var otherThread = new Thread(() =>
        {
            using var otherHost = new HeadlessHost(new App(Files.FindAssets(), seed: 1));
            otherHost.App.Assets.ScriptOrder = ["KR", "JP"];
            Label.WarmUp();
        });
        otherThread.Start();
        // The other app has finished setting up its fonts before the lookup, so it would have the
        // last word if the setting were shared.
        otherThread.Join();
        // The matcher is a static property of RichTextKit, not one for each app. It must still
        // answer with the order of this thread's app.
        var font = FontFallback.CharacterMatcher.MatchCharacter(
            "Baloo", 700, 5, SkiaSharp.SKFontStyleSlant.Upright, [], '。');
        Assert.Same(App.Assets.Font("RoundJP-700"), font);
    }
}
