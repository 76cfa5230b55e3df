using System.Numerics;

public class SharedPartsTests : GameTest
{
    [Fact]
    public void A_dragged_thing_stays_where_it_fits_and_goes_home_from_elsewhere()
    {
        var thing = App.Root.Add(new Dragged(new Icon("puzzle-piece", 200)));
        Host.Step();
        Vector2 home = thing.Center, place = home + new Vector2(300, -400);
        var lies = new List<Vector2>();
        thing.Fits = at => Vector2.Distance(at, place) < 150 ? place : null;
        thing.Dropped = lies.Add;

        Host.Drag(home, home + new Vector2(0, 300), home + new Vector2(200, 500));
        Host.Run(1);
        Assert.True(Vector2.Distance(home, thing.Center) < 1);
        Assert.Empty(lies);

        Host.Drag(home, home + new Vector2(100, -200), place + new Vector2(60, 60));
        Host.Run(1);
        Assert.True(Vector2.Distance(place, thing.Center) < 1);
        Assert.Equal([place], lies);
        Assert.False(thing.IsHeld);
    }

    [Fact]
    public void What_a_stage_has_to_show_is_never_covered()
    {
        var seen = new Node { Width = 500, Height = 600, Offset = new(900, 1300) };
        Node[] below = [new BigButton("Play")];
        var stage = App.Root.Add(new Stage(new Node { Children = [seen] }, new(2400, 3600), new(900, 1300, 1400, 1900),
            [new Ribbon("Here") { Loose = false }], below));
        seen.Anchor = Place.TopLeft;
        Host.Step();
        for (int more = 0; more < 4; more++)
        {
            var free = stage.Free;
            var (low, high) = (seen.ToScreen(default), seen.ToScreen(seen.Extent));
            Assert.True(low.X >= free.Left - 1 && low.Y >= free.Top - 1, $"{low} {free}");
            Assert.True(high.X <= free.Right + 1 && high.Y <= free.Bottom + 1, $"{high} {free}");
            below[0].Parent!.Add(new BigButton("Another"));
            Host.Step();
        }
    }

    [Theory]
    [InlineData(PopupType.Settings, 450, 975), InlineData(PopupType.Settings, 1600, 900)]
    [InlineData(PopupType.Cosmetics, 450, 975), InlineData(PopupType.Cosmetics, 1600, 900)]
    [InlineData(PopupType.ShowQuests, 450, 975), InlineData(PopupType.ShowQuests, 1600, 900)]
    public void Tabs_stay_under_the_finger_however_long_their_page_is(PopupType type, int width, int height)
    {
        App.Resize(width, height);
        Player.SetLevelAndChapter(150, false);
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        Player.Achievements.Init();
        Player.CosmeticsSave.Init();
        NotificationManager.Manager = new ReminderTests.Desk();         // adds one more row to the settings
        PopupManager.Instance.ShowPopupNow(type);
        Host.Run(1);
        var popup = PopupManager.Instance.popupStack.Front!;
        var tabs = popup.All<Tab>().ToArray();
        var (before, card) = (tabs[0].Center, popup.Find<PopupCard>()!.Bounds);
        foreach (var tab in tabs.Reverse())
        {
            Host.Tap(tab);
            Host.Run(.5f);
            Assert.True(tab.IsChosen);
            Assert.InRange(Vector2.Distance(before, tabs[0].Center), 0, .5f);
            Assert.Equal(card, popup.Find<PopupCard>()!.Bounds);
            Assert.InRange(card.Bottom, 0, App.Extent.Y - 20);
        }
    }

    [Fact]
    public void In_a_window_that_is_maximised_the_scene_of_a_card_fills_it_at_once()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.TimedLevelPlay);
        Host.Run(1);
        App.Resize(1600, 900);
        Host.Step();
        var scene = App.Root.Find<PictureWindow>()!;
        Assert.Equal((1, 1), (scene.Opacity, scene.Parent!.Opacity));
        Assert.InRange(scene.Bounds.Width, App.Extent.X, 2 * App.Extent.X);
    }

    /// <summary>
    /// The scene of each card fills the window, and in the end the first card comes back. The ground must be equally
    /// large in all of them.
    /// </summary>
    [Fact]
    public void In_a_wide_window_one_card_turns_into_the_next_and_neither_slides()
    {
        List<float> grounds = [];
        App.Resize(1600, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Watch(_ => { });
        foreach (var type in (PopupType[])[PopupType.ReplayTutorials, PopupType.Settings])
        {
            PopupManager.Instance.ShowPopupNow(type);
            Watch(popup => Assert.Equal(default, popup.Shift));
        }
        Assert.All(grounds, wide => Assert.Equal(grounds[0], wide, 3f));

        void Watch(Action<PopupBase> look)
        {
            for (int frame = 0; frame < 40; frame++)
            {
                Host.Step();
                Host.PaintAll();
                look(PopupManager.Instance.popupStack.Front!);
            }
            Assert.True(PopupManager.Instance.popupStack.Front is { Opacity: 1, popuper.fillsScreen: true });
            grounds.Add(PopupManager.Instance.popupStack.Front.All<Backdrop>().Single(one => one.Shown).Extent.X);
        }
    }

    [Fact]
    public void Of_the_ground_that_fills_a_wide_window_nothing_is_painted_beyond_its_edges()
    {
        using var host = new HeadlessHost(App, 1600, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.HotStreak);
        host.Run(1);
        host.PaintAll();
        Assert.InRange(App.Assets.Bytes, 1, 9_000_000);
    }

    private sealed class Lamp : ClayPicture
    {
        protected override void Paint(Clay clay) =>
            clay.Blur(Outlines.Disc(Extent / 2, 600), 200, SkiaSharp.SKColors.White);
    }

    /// <summary>
    /// Several threads paint a large picture, each of them a band. The edges of these bands must not be seen.
    /// </summary>
    [Fact]
    public void A_wide_soft_light_has_no_edges()
    {
        using var host = new HeadlessHost(App, 1600, 900);
        App.Root.Add(new Box
        {
            Width = Length.Fill, Height = Length.Fill, Fill = SkiaSharp.SKColors.Black, Children = [new Lamp()],
        });
        host.Step();
        host.PaintAll();
        for (int y = 1; y < 900; y++) Assert.InRange(Light(y) - Light(y - 1), -2, 2);

        int Light(int y) => host.Pixels[(y * 1600 + 800) * 4];
    }

    [Fact]
    public void What_a_card_has_lost_in_a_wide_window_leaves_no_gap_when_that_gets_another_size()
    {
        App.Resize(1600, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.MissionCompleted, new MissionCompletedParam(1, 2));
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        card.Padding = card.Padding with { Top = 64 };                  // as if the card had lost its ribbon
        App.Resize(450, 975);
        Host.Step();
        Assert.Equal(64, card.Padding.Top);
    }

    [Fact]
    public void In_half_a_screen_a_high_card_has_its_picture_at_its_left()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.TimedLevelPlay);
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        var before = card.Bounds;
        App.Resize(1100, 900);
        Host.Step();
        var (picture, button) = (card.Find<PictureWindow>()!.Bounds, card.Find<BigButton>()!.Bounds);
        Assert.True(picture.Right < button.Left && picture.Bottom > button.Bottom, $"{picture} {button}");
        App.Resize(450, 975);
        Host.Step();
        Assert.Equal(before, card.Bounds);
    }

    [Fact]
    public void In_half_a_screen_a_card_is_the_same_whichever_way_the_window_came_to_its_size()
    {
        App.Resize(1100, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.AcceptTC);
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        var fresh = card.Bounds;
        foreach (int width in (int[])[1600, 1100])
        {
            App.Resize(width, 900);
            Host.Step();
        }
        Assert.Equal(fresh, card.Bounds);
    }

    [Fact]
    public void A_card_that_fills_a_wide_window_keeps_its_cross_in_one_that_is_less_so()
    {
        App.Resize(1300, 920);
        var card = App.Root.Add(new PopupCard("") { Width = 2560, Height = 1560 });
        card.ComeIn();
        Host.Run(1);
        Assert.True(card.Find<RoundButton>()!.Bounds.Right <= App.Root.Extent.X);
    }

    [Theory, InlineData(1088, 680), InlineData(1440, 900), InlineData(1937, 1211)]
    public void A_scene_that_is_seen_larger_reaches_the_edges_of_a_wide_window(int width, int height)
    {
        App.Resize(width, height);
        var scene = App.Root.Add(new Node());
        scene.GrowIn(App.Root.Extent, 1.35f);
        Host.Step();
        var (seen, window) = (scene.Bounds, App.Root.Extent);
        Assert.True(seen.Left <= 0 && seen.Top <= 0 && seen.Right >= window.X && seen.Bottom >= window.Y, $"{seen}");
    }
}
