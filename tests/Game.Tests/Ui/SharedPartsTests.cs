/// <summary>
/// Checks the parts that many popups share: dragged objects, tabs, cards with their pictures,
/// scenes and backgrounds. Most tests open a popup through PopupManager, let it settle with
/// Host.Run, resize the window and compare bounds from before and after. Resizing takes effect in
/// the layout of a later frame, so a step or a run comes before bounds are read again. Two tests
/// need the pixels or image memory of a large window and therefore create their own HeadlessHost.
/// </summary>
public class SharedPartsTests : GameTestBase
{
    [Fact]
    public void A_dragged_object_stays_where_it_fits_and_otherwise_returns_to_its_start()
    {
        var thing = App.Root.Add(new Draggable(new Icon("puzzle-piece", 200)));
        Host.Step();
        Vector2 home = thing.Center, place = home + new Vector2(300, -400);
        var lies = new List<Vector2>();
        // Only drops less than 150 units from the place are accepted. The first drag ends about
        // 900 units away and must return, the second ends about 85 units away and must snap to the
        // place itself.
        thing.FindDropPlace = at => Vector2.Distance(at, place) < 150 ? place : null;
        thing.Dropped = lies.Add;

        Host.Drag(home, home + new Vector2(0, 300), home + new Vector2(200, 500));
        Host.Run(1);
        Assert.True(Vector2.Distance(home, thing.Center) < 1);
        Assert.Empty(lies);

        Host.Drag(home, home + new Vector2(100, -200), place + new Vector2(60, 60));
        Host.Run(1);
        Assert.True(Vector2.Distance(place, thing.Center) < 1);
        // Dropped receives the place that FindDropPlace returned, not the point where the finger
        // was lifted. The refused drag reported nothing, so the list has one entry.
        Assert.Equal([place], lies);
        Assert.False(thing.IsHeld);
    }

    [Theory]
    [InlineData(PopupType.Settings, 450, 975), InlineData(PopupType.Settings, 1600, 900)]
    [InlineData(PopupType.Cosmetics, 450, 975), InlineData(PopupType.Cosmetics, 1600, 900)]
    [InlineData(PopupType.ShowQuests, 450, 975), InlineData(PopupType.ShowQuests, 1600, 900)]
    public void Tabs_and_their_card_do_not_move_when_another_page_is_opened(PopupType type, int width, int height)
    {
        App.Resize(width, height);
        Player.SetLevelAndChapter(150, false);
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        Player.Achievements.Init();
        Player.CosmeticsSave.Init();
        NotificationManager.Manager = new ReminderTests.FakeNotifications();  // adds one more row to the settings
        PopupManager.Instance.ShowPopupNow(type);
        Host.Run(1);
        var popup = PopupManager.Instance.popupStack.Front!;
        var tabs = popup.All<Tab>().ToArray();
        // Both positions are taken before the first tap, so each page is compared with the first
        // state and small shifts can't add up unseen.
        var (before, card) = (tabs[0].Center, popup.Find<PopupCard>()!.Bounds);
        // In reverse order the first tab comes last, so the test also covers the way back to it.
        foreach (var tab in tabs.Reverse())
        {
            Host.Tap(tab);
            Host.Run(.5f);
            Assert.True(tab.IsChosen);
            Assert.InRange(Vector2.Distance(before, tabs[0].Center), 0, .5f);
            Assert.Equal(card, popup.Find<PopupCard>()!.Bounds);
            // The card must also end at least 20 units above the lower edge of the screen.
            Assert.InRange(card.Bottom, 0, App.ScreenSize.Y - 20);
        }
    }

    [Fact]
    public void The_scene_of_a_card_fills_a_maximised_window_at_once()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.TimedLevelPlay);
        Host.Run(1);
        App.Resize(1600, 900);
        Host.Step();
        var scene = App.Root.Find<PictureWindow>()!;
        // Only one frame has run since the resize, so a scene or parent that fades in would still
        // have an opacity below 1 here.
        Assert.Equal((1, 1), (scene.Opacity, scene.Parent!.Opacity));
        Assert.InRange(scene.Bounds.Width, App.ScreenSize.X, 2 * App.ScreenSize.X);
    }

    /// <summary>
    /// The scene of each card fills the window, and in the end the first card comes back. The ground must be equally
    /// large in all of them.
    /// </summary>
    [Fact]
    public void Cards_in_a_wide_window_replace_each_other_without_sliding()
    {
        List<float> grounds = [];
        App.Resize(1600, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        // The first card has nothing to replace, so its movement isn't checked. It only supplies
        // the first ground width, with which the others are compared.
        Watch(_ => { });
        foreach (var type in (PopupType[])[PopupType.ReplayTutorials, PopupType.Settings])
        {
            PopupManager.Instance.ShowPopupNow(type);
            // The translation is checked in each frame, as a slide would be over by the end of the
            // 40 frames.
            Watch(popup => Assert.Equal(default, popup.Translation));
        }
        Assert.All(grounds, wide => Assert.Equal(grounds[0], wide, 3f));

        // Runs 40 frames and shows the front popup to the caller after each one. Then it requires
        // that the popup is opaque and fills the screen, and stores the width of its ground.
        // Painting is finished in each frame before the look.
        void Watch(Action<PopupBase> look)
        {
            for (int frame = 0; frame < 40; frame++)
            {
                Host.Step();
                Host.PaintUntilDone();
                look(PopupManager.Instance.popupStack.Front!);
            }
            Assert.True(PopupManager.Instance.popupStack.Front is { Opacity: 1, popuper.fillsScreen: true });
            // Single fails if no backdrop is visible, and also if two are.
            grounds.Add(PopupManager.Instance.popupStack.Front.All<Backdrop>()
                .Single(one => one.IsVisible).ActualSize.X);
        }
    }

    [Fact]
    public void The_background_of_a_wide_window_is_not_painted_beyond_its_edges()
    {
        using var host = new HeadlessHost(App, 1600, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.HotStreak);
        host.Run(1);
        host.PaintUntilDone();
        // With four bytes per pixel, one picture of the window takes 1600 × 900 × 4 = 5,760,000
        // bytes. The limit leaves room for smaller images, but not for a second picture of this
        // size. The lower limit makes sure that something was painted at all.
        Assert.InRange(App.Assets.ImageBytes, 1, 9_000_000);
    }

    /// <summary>
    /// A white disc with a wide blur, so its brightness changes gradually and a seam would stand
    /// out as a jump.
    /// </summary>
    private sealed class Lamp : ClayPicture
    {
        protected override void Paint(ClayPen clay) =>
            clay.Blur(Outlines.Disc(ActualSize / 2, 600), 200, SkiaSharp.SKColors.White);
    }

    /// <summary>
    /// Several threads paint a large picture, each of them a band. The edges of these bands must not be seen.
    /// </summary>
    [Fact]
    public void A_large_blurred_light_has_no_seams_where_the_painting_threads_meet()
    {
        using var host = new HeadlessHost(App, 1600, 900);
        App.Root.Add(new Box
        {
            Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.Black, Children = [new Lamp()],
        });
        host.Step();
        host.PaintUntilDone();
        // Goes down the middle column and compares each pixel with the one above it. A step of
        // more than 2 out of 255 counts as a seam.
        for (int y = 1; y < 900; y++) Assert.InRange(Light(y) - Light(y - 1), -2, 2);

        // The light is white on black, so one colour channel is enough to measure the brightness.
        int Light(int y) => host.ColourAt(800, y).Blue;
    }

    [Fact]
    public void A_card_keeps_its_reduced_padding_when_the_window_is_resized()
    {
        App.Resize(1600, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.MissionCompleted, new MissionCompletedParam(1, 2));
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        // Only the upper padding changes. The layout for the new window size must not put its own
        // value back.
        card.Padding = card.Padding with { Top = 64 };  // as if the card had lost its ribbon
        App.Resize(450, 975);
        Host.Step();
        Assert.Equal(64, card.Padding.Top);
    }

    [Fact]
    public void A_tall_card_in_a_half_screen_window_has_its_picture_on_the_left()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.TimedLevelPlay);
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        var before = card.Bounds;
        App.Resize(1100, 900);
        Host.Step();
        var (picture, button) = (card.Find<PictureWindow>()!.Bounds, card.Find<BigButton>()!.Bounds);
        // The picture must end left of the button and also reach below it. A picture that merely
        // lies above the button would fail the second condition.
        Assert.True(picture.Right < button.Left && picture.Bottom > button.Bottom, $"{picture} {button}");
        App.Resize(450, 975);
        Host.Step();
        // The way back must undo all that the wide layout changed, so the bounds have to be
        // exactly equal.
        Assert.Equal(before, card.Bounds);
    }

    [Fact]
    public void The_picture_of_a_card_that_is_too_high_moves_beside_its_caption_and_back()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        var (picture, caption) = (card.Find<PictureWindow>()!, card.Find<PictureCaption>()!);
        var before = (picture.Bounds, caption.Bounds);
        // This row makes the card too high for the 720 × 1280 window, which forces the picture to
        // the side of its caption.
        var extraRow = card.Add(new Node { Width = 100, Height = 1000 });
        App.Resize(720, 1280);
        Host.Run(1);
        Assert.True(picture.Bounds.Right < caption.Find<Label>()!.Bounds.Left);
        Assert.InRange(picture.Center.Y, caption.Bounds.Top, caption.Bounds.Bottom);
        // The row must go before the last comparison, as the bounds in before were measured
        // without it.
        extraRow.Remove();
        App.Resize(450, 975);
        Host.Run(1);
        Assert.Equal(before, (picture.Bounds, caption.Bounds));
    }

    [Fact]
    public void A_picture_beside_the_text_does_not_get_flat_when_the_text_becomes_short()
    {
        App.Resize(1100, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.TimedLevelPlay);
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        var picture = card.Find<PictureWindow>()!;
        // Hides all children that take part in the layout except the button. The column beside the
        // picture then has almost no height of its own that could hold the picture open.
        foreach (var child in card.Children)
            if (!child.IgnoresLayout && child is not BigButton) child.Active = false;
        Host.Run(1);
        Assert.True(picture.IsBesideText);
        // The picture must stay at least half as high as it is wide, and not become higher than
        // wide.
        Assert.InRange(picture.Bounds.Height / picture.Bounds.Width, .5f, 1);
        Assert.InRange(card.Find<BigButton>()!.Center.Y, picture.Center.Y - 2, picture.Center.Y + 2);
    }

    [Fact]
    public void The_layout_of_a_card_does_not_depend_on_earlier_window_sizes()
    {
        App.Resize(1100, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.AcceptTC);
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        var fresh = card.Bounds;
        // The detour ends at the width of the start. Only then can the bounds be compared with
        // those of the fresh card.
        foreach (int width in (int[])[1600, 1100])
        {
            App.Resize(width, 900);
            Host.Step();
        }
        Assert.Equal(fresh, card.Bounds);
    }

    [Fact]
    public void The_close_button_of_a_very_wide_card_stays_inside_a_smaller_window()
    {
        App.Resize(1300, 920);
        // The card is much larger than the window, so its corner with the close button would lie
        // outside if the card weren't fitted.
        var card = App.Root.Add(new PopupCard("") { Width = 2560, Height = 1560 });
        card.PopIn();
        Host.Run(1);
        Assert.True(card.Find<RoundButton>()!.Bounds.Right <= App.Root.ActualSize.X);
    }

    /// <summary>
    /// All three sizes have a ratio of about 1.6 to 1, so they test different scales of nearly the
    /// same shape.
    /// </summary>
    [Theory, InlineData(1088, 680), InlineData(1440, 900), InlineData(1937, 1211)]
    public void An_enlarged_scene_reaches_all_edges_of_a_wide_window(int width, int height)
    {
        App.Resize(width, height);
        var scene = App.Root.Add(new Node());
        scene.EnlargeSceneIfWide(App.Root.ActualSize, 1.35f);
        Host.Step();
        var (seen, window) = (scene.Bounds, App.Root.ActualSize);
        // The scene may extend beyond the window, but it must not leave a gap at any edge.
        Assert.True(seen.Left <= 0 && seen.Top <= 0 && seen.Right >= window.X && seen.Bottom >= window.Y, $"{seen}");
    }
}
