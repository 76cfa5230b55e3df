using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Svg.Skia;

namespace Zimoweave.Art;

/// <summary>
/// Draws the icons of an npm package, and the tool's own ones, into image files. The package is installed in the
/// temporary folder.
/// </summary>
internal sealed partial class IconSet
{
    private const string Package = "@iconify-json/fluent-emoji";
    private const int Side = 320, MinAlpha = 42;

    private readonly Dictionary<string, string> bodies;

    private IconSet(string file)
    {
        using var document = JsonDocument.Parse(File.ReadAllBytes(file));
        bodies = document.RootElement.GetProperty("icons").EnumerateObject()
            .ToDictionary(icon => icon.Name, icon => icon.Value.GetProperty("body").GetString()!);
    }

    public IEnumerable<string> Names => [.. bodies.Keys, .. OwnIcons.All.Keys, .. OwnIcons.Combined.Keys];
    public bool Contains(string name) => Names.Contains(name);

    public static IconSet Load()
    {
        string folder = Path.Combine(Path.GetTempPath(), "zimoweave-art");
        string file = Path.Combine(folder, "node_modules", Package, "icons.json");
        if (!File.Exists(file))
        {
            Directory.CreateDirectory(folder);
            using var npm = Process.Start("npm", ["install", "--prefix", folder, "--no-fund", "--no-audit", Package]);
            npm.WaitForExit();
            if (npm.ExitCode != 0) throw new InvalidOperationException($"npm could not install {Package}");
        }
        return new IconSet(file);
    }

    /// <param name="oversampling">How many times larger the icon is drawn before it is scaled down, which gives small
    /// icons cleaner edges.</param>
    public void Draw(string name, string path, int side = Side, int oversampling = 2, int quality = 90)
    {
        int largeSide = side * oversampling;
        using var large = SKSurface.Create(new SKImageInfo(largeSide, largeSide));
        large.Canvas.Scale(largeSide / (float)Side);
        var clay = new ClayPen(large.Canvas, Light.Noon);
        if (OwnIcons.All.TryGetValue(name, out var drawOwnIcon)) drawOwnIcon(clay);
        else if (OwnIcons.Combined.TryGetValue(name, out var drawCombinedIcon))
            drawCombinedIcon(clay, icon => DrawSvg(large.Canvas, bodies[icon]));
        else DrawSvg(large.Canvas, bodies[name]);
        using var largeImage = large.Snapshot();
        using var small = SKSurface.Create(new SKImageInfo(side, side));
        var soft = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        small.Canvas.DrawImage(largeImage, new SKRect(0, 0, side, side), soft);
        using var image = small.Snapshot();
        using var bitmap = SKBitmap.FromImage(image);
        if (side > Side) RemoveHaze(bitmap);
        using var data = bitmap.Encode(SKEncodedImageFormat.Webp, quality);
        File.WriteAllBytes(path, data.ToArray());
    }

    /// <summary>
    /// Makes the file of a large icon a third smaller: rounds transparency to sixteen steps, which is enough for a
    /// clean edge, and removes the faint haze that the set's blurs leave beside some objects. Icons with large
    /// transparent areas, such as glass and smoke, stay as they are.
    /// </summary>
    private static void RemoveHaze(SKBitmap bitmap)
    {
        var pixels = bitmap.Pixels;
        if (pixels.Count(pixel => pixel.Alpha is >= MinAlpha and < 255 - MinAlpha) > pixels.Length / 25) return;
        bitmap.Pixels = [.. pixels.Select(pixel =>
            pixel.WithAlpha(pixel.Alpha < MinAlpha ? (byte)0 : (byte)((pixel.Alpha + 8) / 17 * 17)))];
    }

    private static void DrawSvg(SKCanvas canvas, string body)
    {
        using var svg = new SKSvg();
        svg.FromSvg($"""
            <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 32 32">
            {ClampColours(body)}</svg>
            """);
        canvas.Save();
        canvas.Scale(Side / 32f);
        canvas.DrawPicture(svg.Picture);
        canvas.Restore();
    }

    /// <summary>
    /// Divides the last column of each colour matrix by 255. The SVG library passes that column on unchanged to a
    /// library that expects values from 0 to 1; without this, every inner shadow would turn white.
    /// </summary>
    private static string ClampColours(string body) => ColourMatrix().Replace(body, match =>
    {
        var values = match.Groups[2].Value.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select((text, i) => float.Parse(text, CultureInfo.InvariantCulture) / (i % 5 == 4 ? 255 : 1));
        var texts = values.Select(v => v.ToString("0.########", CultureInfo.InvariantCulture));
        return $"{match.Groups[1].Value}{string.Join(' ', texts)}\"";
    });

    [GeneratedRegex("(<feColorMatrix [^>]*values=\")([^\"]+)\"")] private static partial Regex ColourMatrix();
}
