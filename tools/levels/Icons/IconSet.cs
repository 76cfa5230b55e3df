/*
 * Provides icons as pixel arrays, drawn from the JSON files of npm packages. Open hands out one
 * shared set per name; the first set to be opened triggers Install, which runs npm only if a file
 * is absent. Render then looks up the icon's SVG body, wraps it in a complete SVG document and
 * rasterises it with Skia.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;
using SkiaSharp;
using Svg.Skia;

namespace LevelMaker;

/// <summary>An icon set from an npm package, which is installed in the temporary folder.</summary>
sealed class IconSet
{
    /// <summary>
    /// GetOrAdd may call its factory twice when threads race, but only one Lazy is kept, so each
    /// set is parsed once.
    /// </summary>
    private static readonly ConcurrentDictionary<string, Lazy<IconSet>> openSets = new();
    /// <summary>The versions are fixed, because a changed icon would give a changed puzzle.</summary>
    private static readonly string[] packages =
        ["fluent-emoji-flat@1.2.6", "fluent-emoji-high-contrast@1.2.6", "noto@1.2.9"];
    /// <summary>
    /// Runs Install at most once per process. A failure is kept too and thrown again at each later
    /// use.
    /// </summary>
    private static readonly Lazy<string> folder = new(Install);
    private readonly JsonElement root;

    private IconSet(string name) =>
        root = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(folder.Value, name, "icons.json"))).RootElement;

    private static string Install()
    {
        string folder = Path.Combine(Path.GetTempPath(), "zimoweave-levels"),
            setsFolder = Path.Combine(folder, "node_modules/@iconify-json");
        if (packages.All(package =>
            File.Exists(Path.Combine(setsFolder, package[..package.IndexOf('@')], "icons.json"))))
            return setsFolder;
        Directory.CreateDirectory(folder);
        using var npm = Process.Start("npm",
            ["install", "--prefix", folder, "--no-fund", "--no-audit", .. packages.Select(p => "@iconify-json/" + p)]);
        npm.WaitForExit();
        return npm.ExitCode == 0 ? setsFolder
            : throw new InvalidOperationException("npm could not install the drawings");
    }

    public static IconSet Open(string name) => openSets.GetOrAdd(name, n => new(() => new IconSet(n))).Value;

    /// <summary>Draws an icon into a square of the given size in pixels; null if the set doesn't have it.</summary>
    public SKColor[]? Render(string name, int size)
    {
        var icons = root.GetProperty("icons");
        if (!icons.TryGetProperty(name, out var icon))
        {
            if (!root.TryGetProperty("aliases", out var aliases) || !aliases.TryGetProperty(name, out var alias))
                return null;
            // An alias has no drawing of its own here: body and size both come from its parent.
            icon = icons.GetProperty(alias.GetProperty("parent").GetString()!);
        }
        // The icon's own size goes before the set's common size, and 16 is the last resort.
        int Length(string side) => icon.TryGetProperty(side, out var ownValue) ? (int)ownValue.GetDouble()
            : root.TryGetProperty(side, out var commonValue) ? (int)commonValue.GetDouble() : 16;
        (int width, int height) = (Length("width"), Length("height"));

        string body = icon.GetProperty("body").GetString()!;
        using var svg = new SKSvg();
        svg.FromSvg($"""
            <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink"
            width="{width}" height="{height}" viewBox="0 0 {width} {height}">{body}</svg>
            """);
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Premul));
        // The longer side fills the square and the drawing stays at the top left: a picture of 128
        // × 64 at size 256 is scaled by 2 and covers the upper half.
        surface.Canvas.Scale(size / Math.Max(svg.Picture!.CullRect.Width, svg.Picture.CullRect.Height));
        surface.Canvas.DrawPicture(svg.Picture);
        // Skia draws with premultiplied colours. Reading into an unpremultiplied bitmap gives
        // half-transparent pixels their full colour back, which matters when colours are compared.
        using var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        surface.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
        return bitmap.Pixels;
    }
}
