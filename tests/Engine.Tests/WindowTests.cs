using SDL;

public class WindowTests
{
    private static SDL_Rect Rect(int x, int y, int width, int height) => new() { x = x, y = y, w = width, h = height };

    [Theory]
    [InlineData(900, 60, 450, 600, 900, 60, 450, 600)]
    [InlineData(458, -103, 450, 975, 480, 40, 405, 720)]        // higher than the screen: shorter, then smaller
    [InlineData(1900, 700, 450, 600, 916, 160, 450, 600)]       // its screen is gone
    public void A_window_opens_where_all_of_it_is_seen(
        int x, int y, int width, int height, int atX, int atY, int wide, int high) =>
        Assert.Equal(Rect(atX, atY, wide, high), WindowPlace.Fit(Rect(x, y, width, height), Rect(0, 40, 1366, 720)));
}
