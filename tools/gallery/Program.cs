using Zimoweave.Gallery;

// dotnet run --project tools/gallery [word ...]
//
// Draws the screens of the game in many states. With words, it draws only the states whose page or name contains one of
// them. Some words have another meaning:
//
// German                   any language: draws everything in it
// 2560x1080 450x975        sizes of the window, in place of the usual four
// resized                  plays each state while the window changes its size again and again, and reports what is out
//                          of place afterwards; "resized2" chooses other moments. Draws only the faulty states, into
//                          pictures/resized
// covered                  the same, but another popup covers each state in the middle of its animation; draws into
//                          pictures/covered
// since main~1             also draws each state as it was at a commit, and lists what has changed, the most changed
//                          first. Draws before, after and the difference into pictures/since. The window has one size,
//                          450x975, if no other is given. Films and titles may differ by 0.1 % without any change
//
// film                     draws each state as a strip of frames into pictures/film. Above each frame stand its time,
//                          what blocks the input, and the sounds that begin. Frames that look like the one before are
//                          left out. These words change the film; they count seconds from the end of the state's steps:
//     -1..4                which seconds to film, instead of -3..2
//     30fps                how many frames a second, instead of 15
//     tap@0.5              taps the middle of the window at this second; "tap@0.5:225,800" taps another point
//     cover@0.5            covers the state with a message for a second
//     part@0,600,450,200   only this part of the window: left, top, width, height
//
// The results:
//
// pictures/index.png       every state once, on a phone
// pictures/<page>.png      the states of one page in four sizes
(string Name, int Width, int Height)[] sizes =
    [("phone", 450, 975), ("short", 720, 1280), ("tablet", 960, 1280), ("wide", 1440, 900)];
string? commit = args.SkipWhile(word => word != "since").ElementAtOrDefault(1);
if (commit != null) args = [.. args.Except(["since", commit])];
var sizeWords = args.Where(word => char.IsDigit(word[0]) && word.Contains('x')).ToArray();
if (commit != null && sizeWords.Length == 0) sizeWords = ["450x975"];
if (sizeWords.Length > 0) sizes = [.. sizeWords.Select(ParseSize)];
args = [.. args.Except(sizeWords)];
string assets = Files.FindAssets(), folder = Path.Combine(Path.GetDirectoryName(assets)!, "pictures");
var comparison = commit == null ? null : new CommitComparison(commit, [.. args, .. sizeWords], folder);
string? resizedWord = Array.Find(args, word => word.StartsWith("resized"));
bool checksCovering = args.Contains("covered");
args = [.. args.Where(word => word != resizedWord && word != "covered")];
var language = args.Select(word => Enum.TryParse<Language>(word, out var askedLanguage) ? askedLanguage : default)
    .Append(default).Max();
args = [.. args.Where(word => !Enum.TryParse<Language>(word, out _))];
var film = args.Contains("film") ? new FilmOptions() : null;
if (film != null)
{
    args = [.. args.Where(word => word != "film" && !film.TryRead(word))];
    folder += "/film";
}
Directory.CreateDirectory(folder);
comparison?.DrawOldPictures();

var pages = Page.All
    .Select(page => (Name: page.GetType().Name.ToLower(), page.Entries))
    .Select(page => page with
    {
        Entries = [.. page.Entries.Where(entry => IsWanted(page.Name) || IsWanted(entry.Name))],
    })
    .Where(page => page.Entries.Count > 0).ToArray();

Log.IsQuiet = true;
Parallel.ForEach(pages.SelectMany(page => page.Entries), new ParallelOptions { MaxDegreeOfParallelism = 3 }, entry =>
{
    if (resizedWord != null || checksCovering)
    {
        _ = int.TryParse(resizedWord?["resized".Length..], out int seed);
        foreach (string fault in checksCovering ? new CoveredStateCheck(entry, folder + "/covered").FindFaults()
            : new ResizedStateCheck(entry, seed, folder + "/resized").FindFaults()) Console.WriteLine(fault);
        return;
    }
    if (film != null)
    {
        foreach (var (name, width, height) in sizes)
            foreach (string sheet in new FilmStrip(entry, (width, height), film).Draw(GetPicturePath(entry, name)))
                Console.WriteLine(sheet);
        return;
    }
    foreach (var size in sizes)
    {
        // A few states depend on the computer's speed. So a changed one counts only if a second picture differs, too.
        for (int attempt = 1; attempt <= 2; attempt++)
        {
            DrawState(entry, size);
            if (comparison?.HasChanged(GetPicturePath(entry, size.Name)) != true) break;
        }
    }
});

if (resizedWord != null || checksCovering || film != null) return;
foreach (var page in pages)
    Sheet.Draw($"{folder}/{page.Name}.png", 500, 2, page.Entries.Select(entry => (entry.Name, GetPicturePaths(entry))));
var phonePictures = pages.SelectMany(page => page.Entries).Select(entry => (entry.Name, GetPicturePaths(entry)[..1]));
int columns = (int)MathF.Ceiling(MathF.Sqrt(3 * pages.Sum(page => page.Entries.Count)));
Sheet.Draw(Path.Combine(folder, "index.png"), 400, columns, phonePictures);
string sheets = string.Join(' ', pages.Select(page => page.Name + ".png"));
Console.WriteLine($"{pages.Sum(page => page.Entries.Count)} states: {folder}/index.png {sheets}");
comparison?.Report();

void DrawState(Page.Entry entry, (string Name, int Width, int Height) size)
{
    Log.RecentLines.Clear();
    using var host = new HeadlessHost(Page.NewGame(assets), size.Width, size.Height, threads: 1);
    if (language != Language.English) LanguageController.Instance.ChangeLanguage(language);
    try { entry.Steps(host); }
    catch (Exception e) { Log.Error(e, entry.Name); }
    host.SaveScreenshot(GetPicturePath(entry, size.Name));
    foreach (var label in host.App.Root.All<Label>()
        .Where(label => label.IsVisible && (label.FontScale < .7f || label.HasBrokenWord)))
        Log.Warn($"hard to read ({label.FontScale:P0}): {label.Text.Replace("\n", " ")}");
    host.App.Quit();
    foreach (string line in Log.RecentLines) Console.WriteLine($"{entry.Name}, {size.Name}: {line}");
}

bool IsWanted(string name) =>
    args.Length == 0 || args.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));
(string, int, int) ParseSize(string word) => (word, int.Parse(word.Split('x')[0]), int.Parse(word.Split('x')[1]));
string GetPicturePath(Page.Entry entry, string size) =>
    Path.Combine(folder, $"{entry.Name.Replace(' ', '-')}-{size}.png");
string[] GetPicturePaths(Page.Entry entry) => [.. sizes.Select(size => GetPicturePath(entry, size.Name))];
