using SkiaSharp;

/// <summary>
/// Paints each scenery, from the theme list and from the seasonal previews, in a tall and a wide
/// size, and takes any line in the log as a failure.
/// </summary>
public class SceneryTests : GameTestBase
{
    private static IEnumerable<Scenery> ReadSceneries()
    {
        foreach (var theme in ChapterAssets.Read<List<Scenery>>("Cosmetics/Themes")!) yield return theme;
        foreach (var season in Enum.GetValues<ActiveSeasonality>())
        {
            // The season is global state, so it must be set before the preview is read.
            SkinableResourceProvider.ActiveSeasonality = season;
            yield return CosmeticLoader.GetThemePreview(CosmeticsSave.Default);
        }
    }

    [Fact]
    public void All_sceneries_can_be_drawn_on_a_phone_and_in_a_wide_window()
    {
        using var surface = SKSurface.Create(new SKImageInfo(120, 120));
        // 3000 units become 120 pixels, so the larger width just fits the surface.
        surface.Canvas.Scale(.04f);
        Log.RecentLines.Clear();
        foreach (var place in ReadSceneries().DistinctBy(place => place.id))
            foreach (var size in new Vector2[] { new(1080, 2340), new(3000, 1920) })
            {
                Landscape.Paint(surface.Canvas, place, size, 500, isBare: false, Foreground.Board);
                Assert.True(Log.RecentLines.Count == 0, $"{place.id}: {string.Join(' ', Log.RecentLines)}");
            }
    }
}
