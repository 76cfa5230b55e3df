/// <summary>The list of islands, and the other islands that are seen from the map.</summary>
public sealed class IslandListTests : MapTestBase
{
    [Fact]
    public void A_locked_island_shows_the_level_at_which_it_opens()
    {
        OpenMap(24);
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        var secondIsland = App.Root.All<ChapterSegment>().Single(segment => segment.chapterNumber == 2);
        // The first chapter ends with level 31, six levels without points and 25 with them, so the
        // second opens at 32.
        string expectedText = Text.Misc("unlocks_at_level_number", ("NUMBER", 32));
        Assert.Contains(secondIsland.All<Label>(), label => label.Text == expectedText);
        Host.Tap(secondIsland.Find<ZimoButton>()!);
        Host.Run(1);
        // The tap on the locked island must do nothing that closes the list.
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Chapters));
    }

    [Theory, InlineData(3, "Opens at level 57"), InlineData(40, null)]
    public void A_click_on_a_distant_island_opens_the_island_list_once_it_is_unlocked(int level, string? tip)
    {
        App.Resize(1440, 900);
        OpenMap(level);
        // The last spot belongs to the island that opens at level 57: 7 plus twice 25.
        var island = App.Root.Find<NeighbourIslands>()!.All<MissionSpot>().Last();
        Assert.True(IsHandOn(island));
        Host.Tap(island);
        Host.Run(1);
        Assert.Equal(tip == null, PopupManager.Instance.IsPopupOpened(PopupType.Chapters));
        // Without a bubble the whole chain gives null, which is just what the unlocked case
        // expects. So this line also checks that no tip appears beside the opened list.
        Assert.Equal(tip, App.Root.Find<ToolTipBubble>()?.Find<Label>()!.Text);
    }

    [Fact]
    public void The_island_list_keeps_its_scroll_position_under_another_popup()
    {
        OpenMap(24);
        var popups = PopupManager.Instance;
        popups.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        var list = App.Root.Find<ChaptersPopup>()!.Find<Scroll>()!;
        // The assignment yields .4 itself and not a value read back from the list, so the
        // comparison below is with the position that was asked for.
        float scrollPosition = list.NormalizedPosition = .4f;
        popups.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        popups.ClosePopupByType(PopupType.Info);
        Host.Run(2);
        Assert.Equal(scrollPosition, list.NormalizedPosition, .02f);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(960, 1280)]
    [InlineData(958, 1040)]
    [InlineData(1600, 900)]
    [InlineData(1440, 900)]
    public void The_island_list_shows_three_islands_in_every_window_size(int width, int height)
    {
        OpenMap(24);
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(1);
        // The size changes while the list is already open, so its layout has to follow. The half
        // second gives it time for that.
        App.Resize(width, height);
        Host.Run(.5f);
        var screen = App.Root.Bounds;
        screen.Inflate(3, 3);  // room for rounding to whole pixels
        // The camera picture of each of the first three islands must lie within the window as a
        // whole; touching it is not enough.
        Assert.All(App.Root.All<ChapterSegment>().Where(segment => segment.chapterNumber <= 3),
            segment => Assert.True(screen.Contains(segment.Find<Camera>()!.Bounds)));
    }

    [Fact]
    public void A_pressed_island_in_the_list_shrinks_only_a_little()
    {
        OpenMap(24);
        App.Resize(1440, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        var island = App.Root.All<ChapterSegment>().Single(segment => segment.chapterNumber == 1).Find<Camera>()!;
        float widthBefore = island.Bounds.Width;
        // Only the press is sent and no release, so the island is still held down when it is
        // measured. It must have shrunk, but by no more than a tenth.
        App.Input.Send(TouchPhase.Press, island.Center);
        Host.Run(.3f);
        Assert.InRange(island.Bounds.Width / widthBefore, .9f, .97f);
    }
}
