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
string[] unknown = [.. wanted.Where(name => !set.Has(name))];
if (unknown.Length > 0)
{
    Console.Error.WriteLine($"The icon set has none of these names: {string.Join(' ', unknown)}");
    return 1;
}

bool all = args.FirstOrDefault() == "all";
if (all)
    foreach (string file in Directory.GetFiles(folder, "*.webp"))
        if (!wanted.Contains(Path.GetFileNameWithoutExtension(file))) File.Delete(file);
string[] due = [.. wanted.Where(name => all || !File.Exists(PathOf(name)))];
Parallel.ForEach(due, new ParallelOptions { MaxDegreeOfParallelism = 4 }, name => set.Draw(name, PathOf(name)));
Console.WriteLine($"{due.Length} icons drawn, {wanted.Length} in all");

string large = Path.Combine(folder, "large");
Directory.CreateDirectory(large);
// Skips names without an icon: tutorial levels reveal no picture.
string[] seen = [.. LargePictures.In(Files.FindAssets()).Where(set.Has)
    .Union(listed.Where(name => name.StartsWith('+')).Select(name => name[1..]))];
foreach (string file in all ? Directory.GetFiles(large) : [])
    if (!seen.Contains(Path.GetFileNameWithoutExtension(file))) File.Delete(file);
due = [.. seen.Where(name => all || !File.Exists(LargeOf(name)))];
Parallel.ForEach(due, new ParallelOptions { MaxDegreeOfParallelism = 4 },
    name => set.Draw(name, LargeOf(name), LargePictures.Side, over: 1, LargePictures.Quality));
Console.WriteLine($"{due.Length} large ones drawn, {seen.Length} in all");
return 0;

string PathOf(string name) => Path.Combine(folder, name + ".webp");
string LargeOf(string name) => Path.Combine(large, name + ".webp");
