/*
 * Rebuilds the whole campaign from its level files and swaps the picture only where a board's key
 * stands in the wishes. Read loads the levels in parallel but keeps them in number order; Board
 * reads one file and passes a wished board to Draw. Draw lays the old kinds of obstacles on the
 * new picture, and throws if a kind is missing or the board is unfair.
 */
namespace LevelMaker;

/// <summary>
/// Gives levels that players know another picture. Each keeps its number, its hearts and what lies on it; hedges and
/// the like may move, so that it stays fair and about as hard. No other level changes.
/// </summary>
static class Redraw
{
    private const int UsualLives = 3;
    private static readonly string folder = Path.Combine(Workshop.Assets, "Levels/Islands");

    /// <param name="wishes">Levels, and layers of them, each with its picture: "28 rose:10 254/2 squid:10".</param>
    public static Campaign Read(string[] wishes)
    {
        // "28 rose:10 254/2 squid:10" gives the keys "28" and "254/2", the latter for layer 2 of
        // level 254. A key without a picture, or one given twice, throws.
        var wanted = wishes.Chunk(2).ToDictionary(pair => pair[0], pair => Subject.Parse(pair[1]));
        var book = new PictureBook(wanted.Values);
        // Counts up to the first missing file: with Level1 to Level3 the search stops at 4, so the
        // count is 3. Files after a gap are not read.
        int count = Enumerable.Range(1, int.MaxValue).First(n => !File.Exists($"{folder}/Level{n}.json")) - 1;
        return new(Enumerable.Range(1, count).AsParallel().AsOrdered().Select(ReadLevel));

        Entry ReadLevel(int number)
        {
            var level = Board($"{number}", $"Level{number}", number);
            if (level.levelType != LevelType.Multilayered) return new(level, LevelRating.Rate(level), []);
            string boards = $"MultilayeredLevels/{number}";
            // Goes by number, not by the folder's listing, which could put 10 before 2. So the
            // files must be named from 1 on without gaps.
            LevelModel[] layers = [.. Enumerable.Range(1, Directory.GetFiles($"{folder}/{boards}").Length)
                .Select(layer => Board($"{number}/{layer}", $"{boards}/{layer}", number))];
            // The level itself shows its last layer, so it must take over that board after any
            // redrawing.
            int rating = Campaign.RateLayers(layers);
            (level.levelPattern, level.levelImage) = (layers[^1].levelPattern, layers[^1].levelImage);
            level.difficulty = LevelRating.Word(rating);
            return new(level, rating, layers);
        }

        LevelModel Board(string key, string file, int number)
        {
            var old = new LevelModel();
            old.Setup(new TextAsset(file, File.ReadAllText($"{folder}/{file}.json")), GameMode.Regular);
            if (old.lives == UsualLives) old.lives = 0;                     // the file leaves them out
            return wanted.TryGetValue(key, out var subject) ? Draw(old, number, () => book.Level(subject)) : old;
        }
    }

    private static LevelModel Draw(LevelModel old, int number, Func<LevelModel> picture)
    {
        var laid = Kinds(old);
        // Plain carries bosses and bubbles over, so only the other kinds need new places.
        Obstacles.Kind[] onCells = [.. laid.Where(kind => !kind.IsBoss && kind.Feature != LevelFeatures.Bubble)];
        // Level 28 gives 0, raised to 1; level 254 gives 2; from 270 on it is 3.
        var level = Obstacles.Lay(Plain, onCells, Math.Clamp(number / 90, 1, 3), number, LevelRating.Rate(old));
        // Both lists follow the order of Obstacles.All, so they differ only if a kind was lost or
        // added.
        if (!Kinds(level).SequenceEqual(laid) || !Boards.IsFair(level))
            throw new InvalidDataException($"Level {number}: {level.levelName} has no fair place for what lies there");
        // Only name and pattern are copied, so this rates the bare old picture, to compare with
        // the bare new one.
        int before = LevelRating.Rate(new() { levelName = old.levelName, levelPattern = old.levelPattern });
        Console.WriteLine($"{number} {level.levelName}: {LevelRating.Rate(picture())} instead of {before}");
        return Campaign.Finish(level).Level;

        LevelModel Plain()
        {
            var level = picture();
            (level.lives, level.randomBubbles, level.bosses) = (old.lives, old.randomBubbles, old.bosses);
            return level;
        }
    }

    private static Obstacles.Kind[] Kinds(LevelModel level)
    {
        var features = level.GetLevelFeatures();
        return [.. Obstacles.All.Where(kind => features.Contains(kind.Feature))];
    }
}
