using Zimoweave.Gallery;

// dotnet run --project tools/gallery [word ...]     draws the states whose name holds one of the words, or all
(string Name, int Width, int Height)[] sizes = [("phone", 450, 975), ("short", 720, 1280), ("tablet", 960, 1280)];
string assets = Files.FindAssets(), folder = Path.Combine(Path.GetDirectoryName(assets)!, "pictures");
Directory.CreateDirectory(folder);

var entries = typeof(Page).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Page))).OrderBy(type => type.Name)
    .SelectMany(type => ((Page)Activator.CreateInstance(type)!).Entries)
    .Where(entry => args.Length == 0 || args.Any(word => entry.Name.Contains(word, StringComparison.OrdinalIgnoreCase)))
    .ToArray();

Log.Quiet = true;
Parallel.ForEach(entries, new ParallelOptions { MaxDegreeOfParallelism = 3 }, entry =>
{
    foreach (var (name, width, height) in sizes)
    {
        Log.Heard.Clear();
        using var host = new HeadlessHost(new App(assets, seed: 1), width, height, threads: 1);
        try { entry.Steps(host); }
        catch (Exception e) { Log.Error(e, entry.Name); }
        host.Png(PathOf(entry, name));
        host.App.Quit();
        foreach (string line in Log.Heard) Console.WriteLine($"{entry.Name}, {name}: {line}");
    }
});

Sheet.Draw(Path.Combine(folder, "index.png"), entries.Select(entry => (entry.Name, sizes.Select(size => PathOf(entry, size.Name)).ToArray())));
Console.WriteLine($"{entries.Length} states: {Path.Combine(folder, "index.png")}");

string PathOf(Page.Entry entry, string size) => Path.Combine(folder, $"{entry.Name.Replace(' ', '-')}-{size}.png");
