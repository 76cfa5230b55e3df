using System.Collections.Concurrent;

namespace Engine;

/// <summary>Files by path, null when missing; and the images made from them.</summary>
public sealed class Assets
{
    /// <summary>One for all apps of the process: what lays texts out keeps each font that it has ever met.</summary>
    private static readonly ConcurrentDictionary<string, SKTypeface?> fonts = [];
    private readonly Dictionary<string, SKImage?> pictures = [];

    internal readonly Icons Icons;
    internal readonly Looks Looks;
    internal readonly Pen Pen;

    public readonly string Folder;

    /// <summary>Whose letters are taken first where Baloo has none: JP, KR, SC, TC.</summary>
    public string[] Scripts = ["JP", "TC", "SC", "KR"];

    public Assets(string folder)
    {
        Folder = folder;
        Icons = new Icons(Path.Combine(folder, "icons"));
        Looks = new Looks(this);
        Pen = new Pen(this);
    }

    /// <summary>Memory held by painted nodes.</summary>
    public long Bytes => Looks.Bytes;

    /// <summary>Looks and icons that a drawing has asked for. True if there were any: it has to be drawn again.</summary>
    internal bool MakeWhatLacked()
    {
        bool icons = Icons.ReadPending(), looks = Looks.PaintPending();
        return icons || looks;
    }

    public string PathOf(string path) => Path.Combine(Folder, path);
    public bool Has(string path) => File.Exists(PathOf(path));
    public string? Text(string path) => Has(path) ? File.ReadAllText(PathOf(path)) : null;

    /// <summary>An icon for drawings of one's own, read at once.</summary>
    public SKImage? Icon(string name, int pixels) => Icons.Read(name, pixels);

    public SKTypeface? Font(string name) =>
        fonts.GetOrAdd(PathOf(Path.Combine("fonts", name + ".ttf")), static path => SKTypeface.FromFile(path));

    /// <summary>A picture file at its own size.</summary>
    public SKImage? Picture(string path)
    {
        if (!pictures.TryGetValue(path, out var picture))
            pictures[path] = picture = Has(path) ? SKImage.FromEncodedData(PathOf(path)) : null;
        return picture;
    }
}
