using Zimoweave.Art;

// dotnet run --project tools/art            draws the icons listed in assets/icons/icons.txt that have no file yet, and
//                                           larger files of those that the game shows large
// dotnet run --project tools/art -- all     draws all icons again, and deletes the files of those no longer listed
// dotnet run --project tools/art -- title   draws the pictures of the first screen into assets/art
// dotnet run --project tools/art -- letters X.ttf     merges the strokes of each letter of a font; needed only once
// dotnet run --project tools/art -- find cat moon     prints the icon names that contain one of these words
string folder = Path.Combine(Files.FindAssets(), "icons");
if (args.FirstOrDefault() == "title")
{
    TitleArt.Draw(Path.Combine(Files.FindAssets(), "art"));
    return 0;
}
if (args.FirstOrDefault() == "letters")
{
    foreach (string font in args.Skip(1)) FontOutlines.Merge(font);
    return 0;
}
var set = IconSet.Load();

if (args.FirstOrDefault() == "find")
{
    Console.WriteLine(string.Join(' ', set.Names.Where(name => args.Skip(1).Any(name.Contains))));
    return 0;
}

string[] listed = [.. File.ReadLines(Path.Combine(folder, "icons.txt")).Where(line => !line.StartsWith('#'))
    .SelectMany(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))];
string[] wanted = [.. listed.Select(name => name.TrimStart('+')).Distinct()];
string[] unknown = [.. wanted.Where(name => !set.Contains(name))];
if (unknown.Length > 0)
{
    Console.Error.WriteLine($"The icon set has none of these names: {string.Join(' ', unknown)}");
    return 1;
}

bool all = args.FirstOrDefault() == "all";
if (all)
    foreach (string file in Directory.GetFiles(folder, "*.webp"))
        if (!wanted.Contains(Path.GetFileNameWithoutExtension(file))) File.Delete(file);
string[] missing = [.. wanted.Where(name => all || !File.Exists(GetPath(name)))];
Parallel.ForEach(missing, new ParallelOptions { MaxDegreeOfParallelism = 4 }, name => set.Draw(name, GetPath(name)));
Console.WriteLine($"{missing.Length} icons drawn, {wanted.Length} in all");

string largeFolder = Path.Combine(folder, "large");
Directory.CreateDirectory(largeFolder);
// Skips names without an icon: tutorial levels reveal no picture.
string[] shownLarge = [.. LargePictures.FindIn(Files.FindAssets()).Where(set.Contains)
    .Union(listed.Where(name => name.StartsWith('+')).Select(name => name[1..]))];
if (all)
    foreach (string file in Directory.GetFiles(largeFolder))
        if (!shownLarge.Contains(Path.GetFileNameWithoutExtension(file))) File.Delete(file);
string[] missingLarge = [.. shownLarge.Where(name => all || !File.Exists(GetLargePath(name)))];
Parallel.ForEach(missingLarge, new ParallelOptions { MaxDegreeOfParallelism = 4 },
    name => set.Draw(name, GetLargePath(name), LargePictures.Side, oversampling: 1, LargePictures.Quality));
Console.WriteLine($"{missingLarge.Length} large ones drawn, {shownLarge.Length} in all");
return 0;

string GetPath(string name) => Path.Combine(folder, name + ".webp");
string GetLargePath(string name) => Path.Combine(largeFolder, name + ".webp");
