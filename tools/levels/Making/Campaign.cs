namespace LevelMaker;

/// <summary>A finished level with its rating, and its boards when it has several.</summary>
sealed record Entry(LevelModel Level, int Rating, LevelModel[] Layers);

/// <summary>
/// Makes the campaign's levels of its list: orders the pictures, hides the worms, lays the obstacles.
/// </summary>
sealed class Campaign
{
    private const int FirstChapterWithWorms = 4, FirstChapterWithTwoLives = 3, FirstChapterWithOneLife = 6;
    private const int FirstSteps = 6, MostForFirstOneLife = 600, MostTooHard = 160, Rest = 1000;
    private readonly HashSet<string> withoutBees =
        [.. ChapterList.Read("pool.txt")[1].Pictures.Select(picture => picture.Key)];
    private readonly PictureBook book;
    private readonly ObstaclePlan plan = new();
    public readonly List<Entry> Levels = [];
    /// <summary>A list of five missions for each chapter.</summary>
    public readonly List<Entry[][]> Chapters = [];

    /// <summary>A level before its obstacles.</summary>
    private sealed record Draft(Func<LevelModel> Make, int Rating, bool TakesObstacles, LevelModel[] Layers)
    {
        /// <summary>The smallest boards are a rest, however they are rated.</summary>
        public int Effort => Make().levelPattern.Length <= 25 ? Rating - Rest : Rating;
    }

    public Campaign(List<ChapterList> lists)
    {
        book = new PictureBook(lists.SelectMany(list => list.AllPictures));
        foreach (var subject in lists[0].Pictures) Levels.Add(Finish(book.Level(subject)));
        for (int chapter = 1; chapter < lists.Count; chapter++)
        {
            var missions = Waves.Order(DraftLevels(chapter, lists[chapter]), draft => draft.Effort,
                isLearning: chapter == 1);
            int begins = Levels.Count;
            foreach (var (mission, drafts) in missions.Index())
                foreach (var (i, d) in drafts.Index()) Make(d.Level, d.Step, chapter, mission, i);
            Spread.Apart(Levels, begins, Levels.Count);
            Chapters.Add([.. Levels.Skip(begins).Chunk(Levels.Skip(begins).Count() / 5)]);
        }
    }

    /// <summary>The campaign as the game has it.</summary>
    public Campaign(IEnumerable<Entry> levels)
    {
        book = new PictureBook([]);
        Levels.AddRange(levels);
        Chapters.AddRange(Levels.Skip(FirstSteps).Chunk(Waves.Levels).Select(chapter => chapter.Chunk(5).ToArray()));
    }

    private IEnumerable<Draft> DraftLevels(int chapter, ChapterList list) =>
    [
        .. list.Pictures.Select(subject =>
            new Draft(() => book.Level(subject), subject.Place ?? LevelRating.Rate(book.Level(subject)),
                subject.Size > 5, [])),
        .. list.Layered.Select(DraftLayers),
        .. Enumerable.Range(0, chapter < FirstChapterWithWorms ? 0 : 2)
            .Select(i => DraftWorms(i == 1 && chapter >= 9 ? 15 : 10, chapter * 10 + i)),
    ];

    private static Draft DraftWorms(int size, int seed)
    {
        var level = Worms.Make(size, seed);
        return new Draft(() => level, LevelRating.Rate(level), false, []);
    }

    /// <summary>The level's own board is its last layer, for players to whom layers are closed.</summary>
    private Draft DraftLayers(LayerList list)
    {
        LevelModel[] layers = [.. list.Layers.Select(subject => Finish(book.Level(subject)).Level)];
        var level = book.Level(list.Layers[^1]);
        (level.levelName, level.levelType) = (list.Key, LevelType.Multilayered);
        return new Draft(() => level, RateLayers(layers), false, layers);
    }

    public static int RateLayers(LevelModel[] layers) =>
        layers.Max(LevelRating.Rate) + PoolLevel.EloPerLayer * (layers.Length - 1);

    private void Make(Draft draft, int step, int chapter, int mission, int index)
    {
        int number = Levels.Count + 1;
        var level = draft.Make();
        if (draft.TakesObstacles)
        {
            var (kinds, dose) = plan.Choose(number, step, isCrown: mission == 4 && step == Waves.Hardest);
            if (withoutBees.Contains(level.levelName))
                kinds = [.. kinds.Where(kind => kind.Feature != LevelFeatures.Bee)];
            level = Lay(draft, kinds, dose, number, Wanted(chapter, mission, step));
            plan.Remember(number, level);
            // Now and then there are fewer lives, but not together with what costs lives by itself.
            if (!Array.Exists(kinds, kind => kind.Rare))
                level.lives = Lives(chapter, mission, index, isEasy: LevelRating.Rate(level) < MostForFirstOneLife);
        }
        var entry = draft.Layers.Length > 0 ? new Entry(level, draft.Rating, draft.Layers) : Finish(level);
        level.difficulty = LevelRating.Word(entry.Rating);
        Levels.Add(entry);
    }

    /// <summary>Two obstacles can be too much for a picture that is hard by itself: then only one of them.</summary>
    private static LevelModel Lay(Draft draft, Obstacles.Kind[] kinds, int dose, int number, int wanted)
    {
        LevelModel With(params Obstacles.Kind[] some) => Obstacles.Lay(draft.Make, some, dose, number, wanted);
        bool IsTooHard(LevelModel level) => LevelRating.Rate(level) > wanted + MostTooHard;
        var level = With(kinds);
        if (kinds.Length > 1 && IsTooHard(level)) level = With(kinds[^1]);
        return kinds.Length > 1 && IsTooHard(level) ? With(kinds[0]) : level;
    }

    /// <summary>
    /// How hard a level is to be: from chapter to chapter, and from mission to mission, a little more.
    /// </summary>
    private static int Wanted(int chapter, int mission, int step) =>
        (int)((480 + 36 * chapter) * (step == 0 ? .45f + .05f * mission : .6f + .14f * step + .07f * mission));

    /// <summary>A single life is first met where nothing else is hard.</summary>
    private int Lives(int chapter, int mission, int index, bool isEasy)
    {
        bool isFirst = !Levels.Exists(entry => entry.Level.lives == 1);
        if (chapter >= FirstChapterWithOneLife && (isFirst ? isEasy : mission == 2 && index == 1)) return 1;
        return chapter >= FirstChapterWithTwoLives && mission is 1 or 3 && index == 0 ? 2 : 0;
    }

    public static Entry Finish(LevelModel level)
    {
        int rating = LevelRating.Rate(level);
        level.difficulty = LevelRating.Word(rating);
        return new Entry(level, rating, []);
    }
}
