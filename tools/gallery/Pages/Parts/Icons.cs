/*
 * Lays out each webp file of the icons folder as an icon, sorted by name because the file system
 * promises no order, so a new file shows up by itself.
 */
namespace Zimoweave.Gallery;

/// <summary>All icons that the game can show.</summary>
public sealed class Icons : Page
{
    public Icons() => Show("style icons", () =>
    {
        string folder = Path.Combine(Files.FindAssets(), "icons");
        var names = Directory.GetFiles(folder, "*.webp").Select(file => Path.GetFileNameWithoutExtension(file)).Order();
        return new Box
        {
            Size = Length.Fill, Fill = Palette.Mist,
            Layout = Layout.Grid(20, 2), Children = [.. names.Select(name => new Icon(name, 50))],
        };
    }, seconds: 0);
}
