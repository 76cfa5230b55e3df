using LevelMaker;
using LevelRating = Zimoweave.LevelRating;

// Makes every level of the game from the lists in "subjects". The same lists always give the same files.
var lists = ChapterList.Read("campaign.txt");
var campaign = new Campaign(lists);
foreach (string folder in new[] { "Levels/Islands", "EndlessLevels", "ZimoClash" })
    if (Path.Combine(Workshop.Assets, folder) is var old && Directory.Exists(old))
        Directory.Delete(old, recursive: true);
CampaignWriter.Write(campaign, lists);
var others = OtherModes.Write().ToList();
LevelWriter.WriteTable("texts/English/Levels.txt", Subject.Titles(lists));
// The pictures' keys are the names of their icons; only levels of several boards need one.
LevelWriter.WriteTable("settings/LevelIcons.txt", [("worms", "worm"), .. lists.SelectMany(list => list.Layered)
    .Select(layers => (layers.Key, layers.Layers[^1].Icon))]);

// Contact sheets are for the eye.
string sheets = Path.Combine(Path.GetDirectoryName(Workshop.Assets)!, "pictures/levels");
var numbered = campaign.Levels.Select((entry, i) => (Name: $"{i + 1} {entry.Level.difficulty}", entry)).ToList();
Sheet.Save($"{sheets}/modes.png", others);
Sheet.Save($"{sheets}/layers.png", [.. numbered.SelectMany(n => n.entry.Layers.Select(layer => (n.Name, layer)))]);
foreach (var (part, i) in numbered.Chunk(120).Select((part, i) => (part, i)))
    Sheet.Save($"{sheets}/campaign{i + 1}.png", [.. part.Select(n => (n.Name, n.entry.Level))]);

Console.WriteLine($"{campaign.Levels.Count} levels: " + string.Join(", ",
    LevelRating.Words.Select(word =>
        $"{campaign.Levels.Count(entry => entry.Level.difficulty == word.Word)} {word.Word}")));
Console.WriteLine($"Contact sheets: {sheets}");
