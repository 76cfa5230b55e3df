using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Reads the files of the assets folder by their paths (null if one is missing), and holds the images made from them.
/// </summary>
public sealed class Assets
{
    /// <summary>
    /// Shared by all apps of the process, because the text library keeps each font that it has ever seen.
    /// </summary>
    private static readonly ConcurrentDictionary<string, SKTypeface?> fonts = [];
    private readonly Dictionary<string, SKImage?> images = [];

    internal readonly Icons Icons;
    internal readonly ImageCache ImageCache;
    internal readonly Pen Pen;

    public readonly string Folder;

    /// <summary>
    /// The order in which fonts are tried for characters that Baloo lacks: Japanese (JP), traditional and simplified
    /// Chinese (TC, SC), Korean (KR).
    /// </summary>
    public string[] ScriptOrder = ["JP", "TC", "SC", "KR"];

    public Assets(string folder)
    {
        Folder = folder;
        Icons = new Icons(Path.Combine(folder, "icons"));
        ImageCache = new ImageCache(this);
        Pen = new Pen(this);
    }

    /// <summary>The memory that the images of painted nodes take, in bytes.</summary>
    public long ImageBytes => ImageCache.Bytes;

    /// <summary>
    /// Makes the images and icons that were missing in the last drawing. Returns true if there were any: the frame must
    /// then be drawn again.
    /// </summary>
    internal bool MakeMissingImages()
    {
        bool hasNewIcons = Icons.ReadPending();
        bool hasNewImages = ImageCache.PaintNeededImages();
        return hasNewIcons || hasNewImages;
    }

    public string PathOf(string path) => Path.Combine(Folder, path);
    public bool Has(string path) => File.Exists(PathOf(path));
    public string? ReadText(string path) => Has(path) ? File.ReadAllText(PathOf(path)) : null;

    /// <summary>Returns an icon as an image, for code that draws on a canvas without a pen. Reads it at once.</summary>
    public SKImage? Icon(string name, int pixels) => Icons.Read(name, pixels);

    public SKTypeface? Font(string name) =>
        fonts.GetOrAdd(PathOf(Path.Combine("fonts", name + ".ttf")), static path => SKTypeface.FromFile(path));

    /// <summary>Returns an image file at its own size.</summary>
    public SKImage? LoadImage(string path)
    {
        if (images.TryGetValue(path, out var image)) return image;
        image = Has(path) ? SKImage.FromEncodedData(PathOf(path)) : null;
        images[path] = image;
        return image;
    }
}
