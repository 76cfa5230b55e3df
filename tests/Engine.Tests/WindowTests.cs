using SDL;

public class WindowTests
{
    private static SDL_Rect Rect(int x, int y, int width, int height) => new() { x = x, y = y, w = width, h = height };

    [Theory]
    [InlineData(900, 60, 450, 600, 900, 60, 450, 600)]
    // higher than the screen: the window becomes shorter, then smaller as a whole
    [InlineData(458, -103, 450, 975, 480, 40, 405, 720)]
    [InlineData(1900, 700, 450, 600, 916, 160, 450, 600)]  // the screen on which the window was is gone
    public void A_window_opens_completely_inside_the_screen(
        int x, int y, int width, int height, int expectedX, int expectedY, int expectedWidth, int expectedHeight)
    {
        var place = WindowPlacement.Fit(Rect(x, y, width, height), Rect(0, 40, 1366, 720));
        Assert.Equal(Rect(expectedX, expectedY, expectedWidth, expectedHeight), place);
    }

    /// <summary>
    /// The room that common screens leave for a window, without taskbar and title bar. The last two screens have a
    /// scale of 2.
    /// </summary>
    [Theory]
    [InlineData(1920, 1032, 1, 1440, 900)]
    [InlineData(1366, 680, 1, 1088, 680)]
    [InlineData(1280, 976, 1, 1280, 800)]
    [InlineData(2560, 1392, 1, 1920, 1200)]
    [InlineData(3440, 1392, 1, 1937, 1211)]
    [InlineData(3840, 2064, 2, 2880, 1800)]
    [InlineData(2560, 1520, 2, 2432, 1520)]
    public void The_first_window_fits_common_screens_and_is_centred(
        int freeWidth, int freeHeight, float scale, int expectedWidth, int expectedHeight)
    {
        var freeArea = Rect(0, 40, freeWidth, freeHeight);
        var place = WindowPlacement.Fit(WindowPlacement.FirstPlace((1440, 900), freeArea, scale), freeArea);
        Assert.InRange(place.w, expectedWidth - 3, expectedWidth + 3);
        Assert.InRange(place.h, expectedHeight - 3, expectedHeight + 3);
        Assert.InRange(place.x + place.w / 2, freeWidth / 2 - 2, freeWidth / 2 + 2);
    }
}
