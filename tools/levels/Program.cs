using LevelMaker;
using LevelRating = Zimoweave.LevelRating;
using Workshop = LevelMaker.Workshop;

// Makes every level of the game from the lists in "subjects"; with "pool" behind it, only those beside the campaign.
// The same lists always give the same files. Contact sheets are for the eye.
// With "drawn" it only looks at what was drawn by hand. "redraw 28 rose:10" gives level 28 another picture.
string sheets = Path.Combine(Path.GetDirectoryName(Workshop.Assets)!, "pictures/levels");
if (args is ["redraw", .. var wishes])
{
    Versions.Remember();
    WriteCampaign(Redraw.Read(wishes));
    PoolWriter.Write();
    WriteNames();
    return;
}
if (args.Contains("drawn"))
{
    var drawn = Hand.Read().Select(hand => PictureBook.Plain(hand.Name, hand.Puzzle)).ToList();
    SaveSheets("drawn",
        [.. drawn.Select(level => ((Boards.IsFair(level) ? "" : "GUESSING ") + level.levelName, level))]);
    return;
}
Versions.Remember();
if (args is ["repair", .. var numbers])
{
    Repairs.Make(numbers.Select(int.Parse));
    PoolWriter.Write();
    return;
}
if (!args.Contains("pool")) MakeCampaign();
SaveSheets("pool", FurtherLevels.Write());
PoolWriter.Write();
WriteNames();
Console.WriteLine($"Contact sheets: {sheets}");

void MakeCampaign()
{
    var campaign = new Campaign(ChapterList.Read("campaign.txt"));
    foreach (string folder in new[] { "Levels/Islands", "EndlessLevels", "ZimoClash" })
        if (Path.Combine(Workshop.Assets, folder) is var old && Directory.Exists(old))
            Directory.Delete(old, recursive: true);
    SaveSheets("modes", [.. OtherModes.Write()]);
    WriteCampaign(campaign);
}

void WriteCampaign(Campaign campaign)
{
    CampaignWriter.Write(campaign, ChapterList.Read("campaign.txt"));
    var numbered = campaign.Levels.Select((entry, i) => (Name: $"{i + 1} {entry.Level.difficulty}", entry)).ToList();
    SaveSheets("layers", [.. numbered.SelectMany(n => n.entry.Layers.Select(layer => (n.Name, layer)))]);
    SaveSheets("campaign", [.. numbered.Select(n => (n.Name, n.entry.Level))]);
    Console.WriteLine($"{campaign.Levels.Count} levels: " + string.Join(", ", LevelRating.Words.Select(word =>
        $"{campaign.Levels.Count(entry => entry.Level.difficulty == word.Word)} {word.Word}")));
    Console.WriteLine("Mean rating of each chapter: " + string.Join(", ", campaign.Chapters.Select(missions =>
        (int)missions.SelectMany(mission => mission).Average(entry => entry.Rating))));
    Console.WriteLine("First meetings: " + string.Join(", ", numbered
        .SelectMany(n => n.entry.Level.GetLevelFeatures().Select(feature => (Feature: feature, n.Name)))
        .DistinctBy(met => met.Feature).Select(met => $"{met.Feature} {met.Name}")));
}

void SaveSheets(string name, IReadOnlyList<(string, Zimoweave.LevelModel)> levels)
{
    foreach (var (part, i) in levels.Chunk(120).Select((part, i) => (part, i)))
        Sheet.Save($"{sheets}/{name}{i + 1}.png", part);
}

// The pictures' keys are the names of their icons; only levels of several boards need one.
void WriteNames()
{
    var lists = new[] { "campaign.txt", "pool.txt", "modes.txt" }.SelectMany(ChapterList.Read).ToList();
    LevelWriter.WriteTable("texts/English/Levels.txt", Subject.Titles(lists));
    LevelWriter.WriteTable("settings/LevelIcons.txt",
    [
        .. Worms.Names.Select(name => (Worms.KeyOf(name), "worm")),
        .. lists.SelectMany(list => list.Layered).Select(layers => (layers.Key, layers.Layers[^1].Icon)),
    ]);
}
