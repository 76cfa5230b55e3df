using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

namespace Zimoweave.Gallery;

/// <summary>Compares the gallery's pictures with those that it drew at an earlier commit.</summary>
/// <param name="words">What to draw at that commit: states, sizes and a language.</param>
/// <param name="pictures">The folder of the new pictures.</param>
internal sealed class CommitComparison(string commit, string[] words, string pictures)
{
    /// <summary>
    /// Red, green and blue may differ by this much, of 255, in a pixel that hasn't changed. Some states, most of them
    /// films, are never painted quite alike.
    /// </summary>
    private const int Tolerance = 2;
    private const int StatesPerSheet = 8;
    /// <summary>Longer names of folders, made of very many words, are replaced by a hash.</summary>
    private const int MaxFolderName = 100;

    private readonly string project = Path.GetDirectoryName(pictures)!, folder = Path.Combine(pictures, "since");
    private readonly string differences = Directory.CreateDirectory(Files.NewTempFolder()).FullName;
    private readonly ConcurrentDictionary<string, float> changedShares = [];
    private string oldPictures = "";

    /// <summary>Draws the game as it was at the commit, unless an earlier comparison has done so.</summary>
    public void DrawOldPictures()
    {
        string hash = Run("git", "-C", project, "rev-parse", "--verify", commit + "^{commit}").Trim();
        string name = string.Join(' ', [hash[..10], .. words]);
        if (name.Length > MaxFolderName)
        {
            byte[] nameHash = SHA256.HashData(Encoding.UTF8.GetBytes(name));
            name = $"{hash[..10]} {Convert.ToHexString(nameHash)[..16]}";
        }
        oldPictures = Path.Combine(folder, name);
        if (Directory.Exists(oldPictures)) return;
        Console.WriteLine($"Building the game of {commit} and drawing it ...");
        string checkout = Files.NewTempFolder();
        Run("git", "-C", project, "worktree", "add", "--quiet", "--detach", checkout, hash);
        try
        {
            Run("dotnet", ["run", "-c", "Release", "--project", checkout + "/tools/gallery", "--", .. words]);
            Directory.CreateDirectory(oldPictures);
            // Only the pictures of single states have a hyphen in their names, before the size.
            foreach (string picture in Directory.GetFiles(checkout + "/pictures", "*-*.png"))
                File.Move(picture, Path.Combine(oldPictures, Path.GetFileName(picture)));
        }
        finally { Run("git", "-C", project, "worktree", "remove", "--force", checkout); }
    }

    /// <summary>
    /// Compares a new picture with the old one, if there is one, and keeps the result for the report. Returns true if
    /// they differ.
    /// </summary>
    public bool HasChanged(string picture)
    {
        string name = Path.GetFileName(picture), oldPicture = Path.Combine(oldPictures, name);
        changedShares[name] = File.Exists(oldPicture) ? Compare(oldPicture, picture) : 0;
        return changedShares[name] > 0;
    }

    /// <summary>Returns the share of changed pixels. Draws them in red on the faint new picture.</summary>
    private float Compare(string oldPicture, string newPicture)
    {
        using SKBitmap before = SKBitmap.Decode(oldPicture), after = SKBitmap.Decode(newPicture);
        var pixels = before.Pixels.Zip(after.Pixels, (old, pixel) => Math.Abs(old.Red - pixel.Red) > Tolerance
            || Math.Abs(old.Green - pixel.Green) > Tolerance || Math.Abs(old.Blue - pixel.Blue) > Tolerance
                ? SKColors.Red : pixel.WithAlpha(60)).ToArray();
        int changedPixels = pixels.Count(pixel => pixel == SKColors.Red);
        if (changedPixels == 0) return 0;
        using var difference = new SKBitmap(after.Width, after.Height) { Pixels = pixels };
        using var data = difference.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(Path.Combine(differences, Path.GetFileName(newPicture)), data.ToArray());
        return (float)changedPixels / pixels.Length;
    }

    /// <summary>
    /// Lists the pictures that have changed, the most changed first, and those that are new or gone. Draws the changed
    /// ones into sheets: before, after, and the difference.
    /// </summary>
    public void Report()
    {
        foreach (string oldSheet in Directory.GetFiles(folder, "*.png")) File.Delete(oldSheet);
        string[] oldNames = [.. Directory.GetFiles(oldPictures).Select(path => Path.GetFileName(path))];
        var changes = changedShares.Where(change => change.Value > 0).OrderByDescending(change => change.Value)
            .Select(change => (Line: $"{change.Value,8:P2}  {change.Key}", Name: change.Key)).ToArray();
        foreach (var (line, _) in changes) Console.WriteLine(line);
        foreach (string name in changedShares.Keys.Except(oldNames).Order()) Console.WriteLine($"     new  {name}");
        foreach (string name in oldNames.Except(changedShares.Keys).Order()) Console.WriteLine($"    gone  {name}");
        string[] folders = [oldPictures, pictures, differences];
        foreach (var (i, sheet) in changes.Chunk(StatesPerSheet).Index())
            Sheet.Draw($"{folder}/{i + 1}.png", 700, 2, sheet.Select(change =>
                (change.Line, folders.Select(path => Path.Combine(path, change.Name)).ToArray())));
        Console.WriteLine($"{changes.Length} of {changedShares.Count} pictures have changed since {commit}: {folder}");
    }

    private static string Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!;
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? output
            : throw new InvalidOperationException($"{program} {string.Join(' ', arguments)} failed: {output}");
    }
}
