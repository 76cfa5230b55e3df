/// <summary>
/// Builds small trees of nodes, runs frames and compares the sizes and places that the layout gives
/// them. A changed property takes effect with the next layout, which runs in a frame or when
/// ActualSize is read on the game's thread. Tests of animated columns look at the single frames,
/// because a jump or an overlap may be visible in only one of them. The private nodes at the end of
/// their tests or beside them hook into the layout: they read it, change it or throw at awkward
/// moments. Most comparisons allow a few units for rounding to whole pixels.
/// </summary>
public class LayoutTests : EngineTestBase
{
    /// <summary>
    /// The four cases fit one rule: the screen is at least 1080 units wide and 1920 high, and the
    /// larger of the two scales wins. For 450 x 975 these are 2.4 and 1.97, so 2.4 gives 1080 x
    /// 2340. For 1920 x 1080 the height decides, which gives 3413 units of width, of which the
    /// stage takes 1440.
    /// </summary>
    [Theory]
    [InlineData(450, 975, 1080, 2340)]
    [InlineData(720, 1280, 1080, 1920)]
    [InlineData(960, 1280, 1440, 1920)]
    [InlineData(1920, 1080, 3413, 1920)]
    public void The_main_area_is_centred_and_at_most_1440_units_wide(
        int width, int height, int expectedWidth, int expectedHeight)
    {
        using var host = new HeadlessHost(new App(Files.FindAssets()), width, height);
        var stage = host.App.Root.Add(new Node { Width = Length.FillCapped, Height = Length.Fill });
        host.Step();
        var screen = host.App.Root.ActualSize;
        Assert.Equal((expectedWidth, expectedHeight), ((int)screen.X, (int)MathF.Round(screen.Y)));
        Assert.Equal(MathF.Min(expectedWidth, 1440), stage.ActualSize.X, 1f);
        Assert.Equal(screen.X / 2, stage.Center.X, 1f);
    }

    /// <summary>
    /// Painting threads must not run the layout, because the game's thread may be laying out the same nodes.
    /// </summary>
    [Fact]
    public void Background_threads_never_run_the_layout()
    {
        var node = Add(new Node { Size = 50 });
        float oldWidth = node.ActualSize.X, widthInBackground = 0;
        // Leaves a layout pending, which the background thread must not run: it has to read the
        // old width.
        node.Width = 80;
        var work = App.RunInBackground(() => widthInBackground = node.ActualSize.X);
        // Waits without running a frame, since a frame could do the layout before the other thread
        // has read. Only the last line reads the size on this thread and thereby gets the new
        // width.
        Assert.True(SpinWait.SpinUntil(() => work.IsCompleted, 60_000));
        Assert.Equal((oldWidth, true), (widthInBackground, node.ActualSize.X > oldWidth));
    }

    [Fact]
    public void Moving_a_node_keeps_its_screen_place_and_a_frozen_row_does_not_close_up()
    {
        var inner = new Box { Size = 50, Anchor = Place.TopLeft, Offset = new(300, 100) };
        // Shows 400 units on 800, so the inner box of 50 appears 100 wide. After the move to the
        // root it must keep this size and place without the camera.
        var camera = Add(new Camera { Width = 800, Height = 800, FitArea = new(0, 0, 400, 400), Children = [inner] });
        var oldBounds = inner.Bounds;
        inner.MoveTo(App.Root);
        Host.Step();
        Assert.Equal(oldBounds.Left, inner.Bounds.Left, 1f);
        Assert.Equal(oldBounds.Width, inner.Bounds.Width, 1f);
        Assert.Empty(camera.Children);

        var row = Add(new Node
        {
            Layout = Layout.Row(10), Children = [new Node { Size = 50 }, new Node { Size = 50 }],
        });
        float x = row.Children[1].Center.X;
        row.IsLayoutFrozen = true;
        row.Children[0].Remove();
        Host.Step();
        // The former second child is now the first. Without the freeze it would move into the
        // freed place.
        Assert.Equal(x, row.Children[0].Center.X);
    }

    [Fact]
    public void A_wrapped_child_that_does_not_fit_begins_the_next_centred_row()
    {
        // With gaps of 20, 100 + 20 + 90 = 210 fits into 250, but 60 more does not. The last child
        // is wider than the whole node and gets a row of its own, which makes three rows.
        Node[] children = [.. new[] { 100, 90, 60, 400 }.Select(width => new Node { Width = width, Height = 40 })];
        var wrapped = Add(new Node { Width = 250, Layout = Layout.Wrap(20), Children = children });
        Assert.Equal(3 * 40 + 2 * 20, wrapped.ActualSize.Y, 3f);
        float[] rows = [.. children.Select(child => child.Center.Y)];
        Assert.True(rows[0] == rows[1] && rows[1] < rows[2] && rows[2] < rows[3]);
        Assert.Equal(wrapped.Center.X, (children[0].Bounds.Left + children[1].Bounds.Right) / 2, 3f);
        Assert.Equal(wrapped.Center.X, children[2].Center.X, 3f);
    }

    [Fact]
    public void A_node_added_to_an_animated_column_grows_between_the_others()
    {
        Node[] rows = [new() { Size = 200 }, new() { Size = 200 }];
        var column = Add(new Box { Layout = Layout.Column(20), Padding = 50, AnimatesLayout = true, Children = rows });
        // Two rows of 200, a gap of 20 and twice the padding of 50 make 520. The new row later
        // adds 300 and a gap of 20, hence 840.
        Assert.Equal(520, column.ActualSize.Y, 3f);

        // One frame of 1/60 second becomes some 830,000 seconds. A float of that size has steps of
        // .0625, more than a frame, so an animation that reckons with such a time would jerk or
        // stand still.
        Host.App.TimeScale = 5e7f;
        Host.Step();  // the game has been open for more than a week
        Host.App.TimeScale = 1;

        var more = column.Add(new Node { Size = 300 }, 1);
        float shownHeight = 0;
        for (int i = 0; i < 30; i++)
        {
            Host.Step();
            // The edges in their order from top to bottom. No edge may pass the one before it by
            // more than the tolerance, so the rows never overlap or leave the column while the new
            // one grows, and its height may rise by at most 80 per frame but never shrink.
            float[] edges = [column.Bounds.Top, rows[0].Bounds.Top, rows[0].Bounds.Bottom, more.Bounds.Top,
                more.Bounds.Bottom, rows[1].Bounds.Top, rows[1].Bounds.Bottom, column.Bounds.Bottom];
            for (int k = 1; k < edges.Length; k++) Assert.InRange(edges[k] - edges[k - 1], -3, 303);
            Assert.InRange(more.Bounds.Height - shownHeight, 0, 80);
            shownHeight = more.Bounds.Height;
        }
        Assert.Equal((300, 840), (MathF.Round(shownHeight), MathF.Round(column.ActualSize.Y)));

        Host.App.Resize(960, 1280);  // after a resize all nodes reach their new places at once
        more.Active = false;
        Host.Step();
        Assert.Equal(520, column.ActualSize.Y, 3f);
    }

    /// <summary>
    /// The column must not lag behind the row: the padding of 50 below it has to hold in each frame
    /// of the growth, not only at the end, when 50 + 500 + 50 make 600.
    /// </summary>
    [Fact]
    public void An_animated_column_always_reaches_around_a_row_that_has_grown()
    {
        var row = new Node { Size = 200 };
        var column = Add(new Node { Layout = Layout.Column(), Padding = 50, AnimatesLayout = true, Children = [row] });
        Host.Run(1);
        row.Height = 500;
        for (int i = 0; i < 20; i++)
        {
            Host.Step();
            Assert.Equal(50, column.Bounds.Bottom - row.Bounds.Bottom, 3f);
        }
        Assert.Equal(600, column.ActualSize.Y, 3f);
    }

    private sealed class Picture : Node
    {
        /// <summary>
        /// The value is thrown away, as only the reading matters: it forces a layout while the
        /// column is still appearing.
        /// </summary>
        protected override void OnShow() => _ = ActualSize;  // runs the layout
    }

    /// <summary>
    /// The early layout must not leave the row marked as new, or its first change would let it grow
    /// from nothing. It has to show its full 300 units after one frame.
    /// </summary>
    [Fact]
    public void A_row_laid_out_while_its_column_appears_does_not_grow_in_at_its_first_change()
    {
        var row = new Node { Size = 200 };
        Add(new Node { Layout = Layout.Column(20), AnimatesLayout = true, Children = [new Picture(), row] });
        Host.Run(1);
        row.Height = 300;
        Host.Step();
        Assert.Equal(300, row.Bounds.Height, 3f);
    }

    [Fact]
    public void Layout_changes_are_not_animated_while_a_card_is_still_being_prepared()
    {
        var column = new Node { Layout = Layout.Column(20), AnimatesLayout = true, Children = [new Icon("coin", 200)] };
        var card = Add(new Node { AppearsWhenPainted = true, Children = [column] });
        Host.Paint();
        // Makes sure that the card is still being prepared, as the test would prove nothing
        // otherwise. The new row then counts in full at once: 200 + 20 + 300 = 520.
        Assert.True(card.IsPreparing);
        column.Add(new Node { Size = 300 });
        Host.Step();
        Assert.Equal(520, column.ActualSize.Y, 3f);
    }

    [Fact]
    public void A_visible_node_moved_into_an_animated_column_stays_in_place()
    {
        var box = Add(new Box { Size = 200 });
        var column = Add(new Node
        {
            Anchor = Place.Top, Width = 400, Layout = Layout.Column(20), AnimatesLayout = true,
            Children = [new Node { Size = 50 }],
        });
        Host.Step();
        var oldBounds = box.Bounds;
        // The box is already visible, so it may neither jump nor grow in like a new row. The loop
        // checks this in each frame, as a short flicker would be gone at the end.
        box.MoveTo(column);
        for (int i = 0; i < 20; i++)
        {
            Host.Step();
            Assert.Equal(oldBounds.Top, box.Bounds.Top, 3f);
            Assert.Equal(oldBounds.Width, box.Bounds.Width, 3f);
        }
    }

    [Theory]
    [InlineData(0), InlineData(.4f), InlineData(1)]
    public void A_list_shows_the_same_rows_on_whole_pixels_after_a_resize(float position)
    {
        var rows = Enumerable.Range(0, 30).Select(_ => new Box { Width = 600, Height = 101 }).ToArray();
        var list = new List(rows) { Width = 600, Height = Length.Share(.5f) };
        Add(list).NormalizedPosition = position;
        Host.Step();
        int middle = InTheMiddle();
        foreach (var (width, height) in ((int, int)[])[(1600, 900), (960, 1280), (450, 975)])
        {
            App.Resize(width, height);
            // The rows get their height only after the list has been arranged, so they need a
            // second frame.
            Host.Step(2);
            Assert.Equal(middle, InTheMiddle());
            if (position is 0 or 1) Assert.Equal(position, list.NormalizedPosition);
            // A row with an odd number of pixels has its centre on a half pixel, so the doubled
            // value must be whole: 101 pixels from 0 give 50.5, doubled 101.
            float pixels = rows[3].Center.Y * App.PixelScale * 2;
            Assert.Equal(MathF.Round(pixels), pixels, .01f);
        }

        // The first row that ends below the middle of the list is the one lying across it.
        int InTheMiddle() => Array.FindIndex(rows, row => row.Bounds.Bottom > list.Center.Y);
    }

    /// <summary>A list whose rows depend on its own height, which is known only after the layout.</summary>
    private sealed class List : Scroll
    {
        private readonly Box[] rows;

        public List(Box[] rows)
        {
            this.rows = rows;
            Add(new Node { Layout = Layout.Column(), Children = rows });
        }

        /// <summary>
        /// The rows take a ninth of the list's height, whatever height they were made with. This
        /// settles only because the list's own height is a share of the screen and does not depend
        /// on the rows.
        /// </summary>
        protected override void OnArranged()
        {
            base.OnArranged();
            float rowHeight = ActualSize.Y / 9;
            foreach (var row in rows) row.Height = rowHeight;
        }
    }

    /// <summary>
    /// One error arises inside the layout, the other in the handler of the enter key. Neither may
    /// reach the test, and both must be found in the log.
    /// </summary>
    [Fact]
    public void Exceptions_in_layout_or_text_input_are_logged_and_the_game_runs_on()
    {
        Add(new Misshapen { Size = 50 });
        var box = Add(new TextBox { Width = 400, OnSubmit = _ => throw new InvalidOperationException("no answer") });
        box.Focus();
        Host.Press(Key.Enter);
        Host.Step();
        Assert.Contains(Log.RecentLines, line => line.Contains("layout") && line.Contains("no shape"));
        Assert.Contains(Log.RecentLines, line => line.Contains("no answer"));
    }

    [Theory]
    [InlineData("Konstantinopel 3")]
    [InlineData("Wwwwwwwwwwwwwwww")]
    public void A_long_name_stays_readable_in_one_line(string name)
    {
        // Measures the height of a single line, against which the long name is compared. The name
        // has to shrink to fit 150 units, but not below a size of 28.
        var shortName = Add(new Label("Ida") { FontSize = 40 });
        var label = Add(new Label(name) { FontSize = 40, Width = 150, MinFontSize = 28 });
        Host.Step();
        Assert.InRange(label.FontSize * label.FontScale, 28, 40);
        Assert.True(label.ActualSize.Y <= shortName.ActualSize.Y);
    }

    /// <summary>
    /// If a line only just fits, rounding to whole pixels may break it in one layout and not in the next. The text
    /// would then be higher than its box.
    /// </summary>
    [Fact]
    public void Words_stay_in_a_box_that_becomes_narrower()
    {
        var words = new Label("Tap a cell: the shovel digs out what it hides.")
        {
            FontSize = 58, MaxLines = 0, Width = Length.Fill,
        };
        var box = Add(new Node { Layout = Layout.Column(), Children = [words] });
        // Goes through about 270 widths in uneven steps to meet many cases of rounding. Each is
        // reached from a box 20 units wider, so the text has to be broken anew for the narrower
        // one.
        for (float width = 420; width > 320; width -= .37f)
        {
            box.Width = width + 20;
            Host.Step();
            box.Width = width;
            Host.Step();
            Assert.InRange(words.ActualSize.Y, 1, box.ActualSize.Y + 3);
        }
    }

    [Fact]
    public void A_node_that_is_being_removed_can_read_the_layout_of_others()
    {
        var other = Add(new Box { Size = 50 });
        // The reader leaves while its parent is being removed. A failure in the layout would be
        // logged and not thrown, so the empty log is what shows success.
        Add(new Node { Children = [new Node { Size = 50 }, new LayoutReader(other) { Size = 50 }] }).Remove();
        Assert.Empty(Log.RecentLines);
    }

    private sealed class LayoutReader(Box to) : Node
    {
        protected override void OnLeave()
        {
            // The new padding makes a layout necessary, and reading the other node then runs it in
            // the middle of the removal.
            Parent!.Padding = 10;
            _ = to.ActualSize;
        }
    }

    private sealed class Misshapen : Node
    {
        protected override void OnArranged() => throw new InvalidOperationException("no shape");
    }
}
