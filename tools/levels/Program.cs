/*
 * Runs the one command that the arguments name; each ends in a local function below, and those
 * that draw save under the shared folder in sheets. Without arguments MakeLevels does the full
 * update: it makes campaign and pool from their plans, writes the levels' lists and names, then
 * draws the sheets and the curve. The other commands do single jobs, such as playing levels with
 * bees to count lost hearts.
 */
using LevelMaker;

// Updates the game's levels to match the lists in "subjects"; README.md explains it. Also draws overview pictures of
// the levels, for people to check.
string sheets = Path.Combine(Path.GetDirectoryName(ToolFiles.Assets)!, "pictures/levels");
switch (args)
{
    case []: MakeLevels([]); break;
    // "again 12 40" passes both numbers on; "again" alone passes none and so does the same as no
    // arguments.
    case ["again", .. var numbers]: MakeLevels([.. numbers.Select(int.Parse)]); break;
    case ["curve"]: ShowCurve(); break;
    case ["drawn", .. var words]: ShowDrawn(words); break;
    // The number of games is required: "hearts" alone fits no case and throws.
    case ["hearts", var games, .. var numbers]: CountHearts(int.Parse(games), [.. numbers.Select(int.Parse)]); break;
    case ["modes"]: SaveSheets("modes", [.. OtherModes.Write()]); break;
    default: throw new ArgumentException("What? " + string.Join(' ', args));
}

void MakeLevels(int[] levelsToRemake)
{
    LevelVersions.ReadOldTexts();
    var chapters = LevelPlan.Read("campaign.txt");
    // The chapters become one list, so a level's number is its place in it, counted from 1 across
    // chapters. The numbers to remake go to the campaign and the pool alike.
    var levels = LevelUpdater.Make([.. chapters.SelectMany(chapter => chapter.Levels)], DifficultyCurve.WantedRating,
        levelsToRemake);
    // The counts let the writer cut the flat list into chapters again, so they must come from the
    // same plan in the same order.
    CampaignWriter.Write(levels, chapters.ConvertAll(chapter => (chapter.Chapter, chapter.Levels.Count)));
    // Only the first section of the pool's list is used, and no level there has a wanted rating.
    var pool = LevelUpdater.Make(LevelPlan.Read("pool.txt")[0].Levels, _ => null, levelsToRemake);
    CampaignWriter.WriteDifficulties(levels, pool, chapters[0].Levels.Count);
    PoolWriter.Write();
    WriteNames();
    Show("campaign", levels, 1);
    Show("pool", pool, PoolWriter.FirstLevel);
    // Reads the campaign anew instead of taking the list from here, so it must come after the
    // writing.
    ShowCurve();
}

// A layered level gives one picture for each layer, all under the same number and rating. With
// first = 1, the entry at index 253 is labelled 254.
void Show(string name, List<FinishedLevel> levels, int first) => SaveSheets(name, [.. levels.SelectMany((entry, i) =>
    (entry.Layers.Length > 0 ? entry.Layers : [entry.Level]).Select(board => ($"{first + i} {entry.Rating}", board)))]);

void ShowCurve()
{
    var levels = FinishedLevel.ReadCampaign();
    CurveSheet.Print(levels);
    CurveSheet.Save($"{sheets}/curve.png", levels);
}

void ShowDrawn(string[] words)
{
    List<(string, Zimoweave.LevelModel)> sheet = [];
    foreach (var picture in HandDrawnPictures.Read()
        .Where(picture => words.Length == 0 || words.Contains(picture.Name)))
    {
        var level = PuzzlePictures.MakePlain(picture.Name, picture.Puzzle);
        // A fault takes the place of the rating, so only pictures without one are rated.
        string rating = PuzzlePictures.FindFault(level) ?? $"{LevelRating.Rate(level)}";
        Console.WriteLine($"{picture.Name}:{picture.Puzzle.N}\t{rating}");
        sheet.Add(($"{picture.Name} {rating}", level));
    }
    SaveSheets("drawn", sheet);
}

void CountHearts(int games, int[] numbers)
{
    Console.WriteLine("Hearts lost without a mistake, and in how many games: by who knows only what is to be seen, by"
        + " who plans ahead, by who taps cell by cell");
    // Without numbers it goes through the whole pool. A level without bees prints nothing, even if
    // it was asked for by number.
    foreach (int number in numbers.Length > 0 ? numbers : PoolLevel.ReadAll().Select(level => level.Number))
        if (FinishedLevel.Read(number) is { Level.bees: not null } entry)
            Console.WriteLine($"{number} {entry.Level.levelName}: " + string.Join("  ",
                FairnessTest.CountLostHearts(entry.Level, games)
                    .Select(lost => $"{lost.Hearts} in {lost.Games} of {games}")));
}

void SaveSheets(string name, IReadOnlyList<(string, Zimoweave.LevelModel)> levels)
{
    // 250 boards make three sheets, of 120, 120 and 10, numbered from 1. An empty list saves none.
    foreach (var (chunk, i) in levels.Chunk(120).Select((chunk, i) => (chunk, i)))
        Sheet.Save($"{sheets}/{name}{i + 1}.png", chunk);
}

// The name of a level stands only in the table of texts. This method adds names for new keys and never changes the
// others. Most keys are names of icons; for worms and levels of several boards a second table says which icon they
// show.
void WriteNames()
{
    const string table = "texts/English/Levels.txt";
    var names = Zimoweave.TextTable.Read(File.ReadAllText(Path.Combine(ToolFiles.Assets, table))).Texts;
    // Kept as a list because it is gone through several times below; otherwise each pass would
    // read the plans again.
    var plans = new[] { "campaign.txt", "pool.txt", "modes.txt" }.SelectMany(LevelPlan.Read)
        .SelectMany(chapter => chapter.Levels).ToList();
    // A name already in the table wins over the plan's title, so edited names survive; the title
    // serves only new keys.
    LevelWriter.WriteTable(table, plans.SelectMany(plan => plan.Names).Append((Key: "endless", Title: "Endless"))
        .Select(one => (one.Key, names.GetValueOrDefault(one.Key) ?? one.Title)));
    // Worm boards share one icon, and a layered level shows that of its last picture. A line "a=b"
    // in turns.txt gives key a the icon b.
    LevelWriter.WriteTable("settings/LevelIcons.txt",
    [
        .. plans.Where(plan => Worms.IsWormSubject(plan.Pictures[0])).Select(plan => (plan.Key, "worm")),
        .. plans.Where(plan => plan.IsLayered).Select(plan => (plan.Key, plan.Pictures[^1].Icon)),
        .. ToolFiles.Read("turns.txt").Select(line => line.Split('=')).Select(pair => (pair[0], pair[1])),
    ]);
}
