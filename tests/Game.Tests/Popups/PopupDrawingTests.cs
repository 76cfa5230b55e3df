/*
 * Checks what can be seen or touched behind popups while they open, cover each other and close.
 * Tests register small popups of their own in NodeFactory under the type's name plus "Popup",
 * which has to happen before that type is opened. They then advance the host by frames and judge
 * the result by painted pixels, the map's opacity, the reach of touches or the count of
 * transitions. A pixel is read only after painting is done, or it would show an earlier frame.
 */
using SkiaSharp;

/// <summary>What is drawn behind popups: the map, other popups and the dark veil.</summary>
public sealed class PopupDrawingTests : PopupTestBase
{
    private sealed class WhitePopup : PopupBase
    {
        protected override Node Build() => new Box { Size = 400, Fill = Palette.Paper };
    }

    /// <summary>
    /// Claims the whole screen but draws only a small button, so the map must be hidden because of
    /// the flag and not because of what is painted.
    /// </summary>
    private sealed class FullScreenButtonPopup : PopupBase
    {
        public FullScreenButtonPopup() => popuper.fillsScreen = true;
        protected override Node Build() => new Button { Size = 100, Name = "close" };
    }

    private sealed class FullScreenPopup : PopupBase
    {
        public FullScreenPopup() => popuper.fillsScreen = true;
        protected override Node Build() =>
            new Box { Width = Length.Fill, Height = Length.Fill, Fill = Palette.Paper };

        /// <summary>Changes the box in the same moment, as a pressed button does that closes its popup.</summary>
        public override void Close(bool shouldDestroy)
        {
            // Comes before the base call, so the box is already marked as changed when the closing
            // begins.
            Find<Box>()!.Repaint();
            base.Close(shouldDestroy);
        }
    }

    [Fact]
    public void The_map_is_not_drawn_while_any_popup_fills_the_screen()
    {
        var map = App.Root.Add(new LevelsController());
        foreach (var type in (PopupType[])[PopupType.Comic, PopupType.Info])
        {
            NodeFactory.Instance.Add(type + "Popup", () => new FullScreenButtonPopup());
            // Lays the second popup over the first, so that both are open at once.
            Open(type, isOverCurrent: true);
            Host.Run(1);
            Assert.Equal(0, map.Opacity);
        }
        GetPopup(PopupType.Info).Close();
        Host.Run(1);
        // The upper popup has gone, but the one below still fills the screen, so the map has to
        // stay hidden until that closes too.
        Assert.Equal(0, map.Opacity);
        GetPopup(PopupType.Comic).Close();
        Host.Run(1);
        Assert.Equal(1, map.Opacity);
    }

    /// <summary>
    /// The second popup waits for the first, is opened by its end, or hides it. In the last case the first one comes
    /// back.
    /// </summary>
    [Theory, InlineData("waits"), InlineData("is led to"), InlineData("hides it")]
    public void Nothing_shows_through_between_two_full_screen_popups(string next)
    {
        // Black behind white popups: one frame with a gap is enough to pull the darkest value
        // below 255.
        Host.App.Root.Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SKColors.Black });
        foreach (var type in (PopupType[])[PopupType.Comic, PopupType.Info])
            NodeFactory.Instance.Add(type + "Popup", () => new FullScreenPopup());
        Popups.ShowPopupNow(PopupType.Comic, onHideCallback: () => { if (next == "is led to") Open(PopupType.Info); });
        // The result is dropped on purpose, as the black is rightly seen while the first popup
        // opens.
        FindDarkestPixel(60);
        // Has to be queued before the first popup closes, so that it can follow without a gap.
        if (next == "waits") Popups.ShowPopupLater(PopupType.Info);
        if (next == "hides it") Open(PopupType.Info);
        else GetPopup(PopupType.Comic).Close();
        Assert.Equal(255, FindDarkestPixel(60));
        Assert.Equal(PopupType.Info, Popups.TypeInFront);
        GetPopup(PopupType.Info).Close();
        // If the first popup was only hidden, it comes back and the screen stays white. In the
        // other cases nothing is left, and the black box appears.
        Assert.Equal(next == "hides it" ? 255 : 0, FindDarkestPixel(60));

        int FindDarkestPixel(int frames)
        {
            // Starts at the highest value a colour can have, so any darker frame replaces it.
            int darkest = 255;
            for (int i = 0; i < frames; i++)
            {
                Host.Step();
                Host.PaintUntilDone();
                darkest = Math.Min(darkest, Host.ColourAt(225, 100).Blue);
            }
            return darkest;
        }
    }

    /// <summary>The popup's scene is larger than the window. Its upper end must not be drawn on the map.</summary>
    [Fact]
    public void A_full_screen_popup_leaves_no_traces_on_the_screen_when_it_closes()
    {
        // Index 0 puts the box behind everything else.
        App.Root.Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = Palette.Ink }, 0);
        // Of its height of 600, 500 lie above the window and only the lowest 100 inside.
        var largeScene = new Box
        {
            Width = Length.Fill, Height = 600, Anchor = Engine.Place.TopLeft, Offset = new(0, -500),
            Fill = Palette.Paper,
        };
        NodeFactory.Instance.Add("ComicPopup", () => new FullScreenPopup { Children = [largeScene] });
        Open(PopupType.Comic);
        // Opens for 60 frames and closes for 60. Each one is painted, since traces would come from
        // a frame that repaints too little.
        for (int frame = 0; frame < 120; frame++)
        {
            if (frame == 60) GetPopup(PopupType.Comic).Close();
            Host.Step();
            Host.PaintUntilDone();
        }
        Assert.Equal(0, Host.MeasurePaintingError());
    }

    [Fact]
    public void A_full_screen_popup_closed_under_another_one_finishes_its_transition()
    {
        foreach (var type in (PopupType[])[PopupType.Comic, PopupType.Info])
        {
            NodeFactory.Instance.Add(type + "Popup", () => new FullScreenPopup());
            Open(type, isOverCurrent: true);
            Host.PaintUntilDone();
            Host.Run(1);
            Host.PaintUntilDone();
        }
        // Closes the lower popup while the other hides it. Its transition has to end although
        // nobody sees it, or the count below would stay above 0.
        GetPopup(PopupType.Comic).Close();
        Host.Run(1);
        Assert.Equal(0, PopupManager.TransitionsInProgress);
    }

    [Fact]
    public void Nodes_behind_a_full_screen_popup_accept_touches_again_after_it_has_closed()
    {
        var buttonBelow = Host.App.Root.Add(new Button { Size = 100 });
        NodeFactory.Instance.Add("ComicPopup", () => new FullScreenPopup());
        Open(PopupType.Comic);
        Host.PaintUntilDone();
        Host.Run(1);
        Host.PaintUntilDone();
        GetPopup(PopupType.Comic).Close();
        // After three frames the popup no longer counts as open, yet it still keeps touches from
        // the button. The two states end at different times.
        Host.Step(3);
        Assert.False(Popups.IsAnyPopupOpened());
        Assert.False(Host.App.Input.Reaches(buttonBelow, buttonBelow.Center));
        Host.Run(1);
        Assert.True(Host.App.Input.Reaches(buttonBelow, buttonBelow.Center));
    }

    [Fact]
    public void A_popup_stays_dimmed_between_two_popups_that_follow_each_other_above_it()
    {
        NodeFactory.Instance.Add("SettingsPopup", () => new WhitePopup());
        Open(PopupType.Settings);
        Host.Run(1);
        int brightBefore = ReadBrightness();
        Open(PopupType.Info, isOverCurrent: true);
        Host.Run(1);
        int dimmed = ReadBrightness();
        Popups.ClosePopupByType(PopupType.Info);
        Assert.True(Host.RunUntil(() => !Popups.IsPopupOpened(PopupType.Info)));
        // Read at the moment the upper popup is gone, before another frame: the veil must not have
        // become lighter yet.
        Assert.Equal(dimmed, ReadBrightness());
        Open(PopupType.GamePause, isOverCurrent: true);
        for (int frame = 0; frame < 20; frame++)
        {
            Host.Step();
            // Checked in each frame, because a short flash between the two popups would be over by
            // the end. The 3 allows for rounding in the blending.
            Assert.InRange(ReadBrightness(), dimmed - 3, dimmed + 3);
        }
        Popups.ClosePopupByType(PopupType.GamePause);
        Host.Run(1);
        // With nothing above it any more, the popup has to regain its full brightness.
        Assert.Equal(brightBefore, ReadBrightness());

        int ReadBrightness()
        {
            Host.PaintUntilDone();
            return Host.ColourAt(225, 487).Red;
        }
    }

    /// <summary>In the wide window the popup's scene had covered everything, so nothing had to be dark.</summary>
    [Fact]
    public void The_background_of_a_popup_is_dimmed_at_once_when_the_window_gets_narrow()
    {
        App.Root.Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = SKColors.White });
        App.Resize(1600, 900);
        Open(PopupType.TimedLevelPlay);
        Host.Run(1);
        App.Resize(450, 975);
        // A single frame, so a veil that fades in slowly would still be too light here and differ
        // from the later colour.
        Host.Step();
        byte firstColour = ReadCornerColour();
        Host.Run(1);
        Assert.Equal(ReadCornerColour(), firstColour);

        byte ReadCornerColour()
        {
            Host.PaintUntilDone();
            // The corner lies outside the popup in the narrow window, so it shows the white box
            // through the veil.
            return Host.ColourAt(0, 0).Blue;
        }
    }
}
