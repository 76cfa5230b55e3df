namespace LevelMaker;

/// <summary>
/// Levels beside the campaign, so that players of every strength find something of every kind: on each picture lies
/// what is rarest among levels as hard as it.
/// </summary>
sealed class FurtherLevels
{
    public const int First = 1001;
    /// <summary>Ratings that are about the same; and the plain levels for each that has an obstacle.</summary>
    private const int Band = 200, PlainShare = 3;

    private readonly ChapterList list = ChapterList.Read("pool.txt")[0],
        withoutBees = ChapterList.Read("pool.txt")[1];
    private readonly PictureBook book;
    /// <summary>How many levels there are by kind and band.</summary>
    private readonly Dictionary<(Obstacles.Kind? Kind, int Band), int> known = [];

    private FurtherLevels() => book = new PictureBook(list.AllPictures);

    private sealed record Plan(int Number, Subject Subject, Obstacles.Kind? Kind, int Dose, int Lives);

    /// <summary>The levels, for a look at them.</summary>
    public static IReadOnlyList<(string Name, LevelModel Level)> Write() => new FurtherLevels().WriteAll();

    private List<(string, LevelModel)> WriteAll()
    {
        int next = First;
        foreach (var layers in list.Layered) WriteLayers(next++, layers);
        foreach (var level in PoolLevel.All().Where(level => level.Number < next))      // the others are made anew
            foreach (var kind in Obstacles.All.Cast<Obstacles.Kind?>().Append(null))
                if (kind == null ? level.Type == 0 : (level.Type & BitOf(kind)) != 0) Count(kind, level.Elo);
        Plan[] plans = [.. list.Pictures.Select(subject => MakePlan(next++, subject))];
        return [.. plans.AsParallel().AsOrdered().Select(plan =>
        {
            Obstacles.Kind[] kinds = plan.Kind == null ? [] : [plan.Kind];
            var level = Obstacles.Lay(() => book.Level(plan.Subject), kinds, plan.Dose, plan.Number);
            level.lives = plan.Lives;
            Campaign.Finish(level);
            Versions.Write(plan.Number, level);
            return ($"{plan.Number} {level.difficulty}", level);
        })];
    }

    private static int BitOf(Obstacles.Kind kind) => EloLevelIngredients.BitForName($"{kind.Feature}");
    private int Count(Obstacles.Kind? kind, int elo) =>
        known[(kind, elo / Band)] = known.GetValueOrDefault((kind, elo / Band)) + 1;

    private Plan MakePlan(int number, Subject subject)
    {
        int elo = LevelRating.Rate(book.Level(subject));
        var rarest = Obstacles.All.Cast<Obstacles.Kind?>().Append(null)
            .MinBy(kind => known.GetValueOrDefault((kind, elo / Band)) / (kind == null ? PlainShare : 1));
        Count(rarest, elo);
        // Fewer lives don't go with what costs lives by itself.
        int lives = rarest?.Rare == true ? 0 : number % 8 == 0 ? 2 : number % 16 == 3 ? 1 : 0;
        if (rarest?.Feature == LevelFeatures.Bee && withoutBees.Pictures.Contains(subject))
            rarest = Obstacles.All.First(kind => kind.Feature == LevelFeatures.Hedge);
        int dose = rarest?.Feature == LevelFeatures.Bee ? 3 : Math.Clamp(1 + elo / 500, 1, 3);
        return new(number, subject, rarest, dose, lives);
    }

    private void WriteLayers(int number, LayerList layers)
    {
        var boards = layers.Layers.Select(subject => Campaign.Finish(book.Level(subject))).ToArray();
        var level = book.Level(layers.Layers[^1]);
        (level.levelName, level.levelType) = (layers.Key, LevelType.Multilayered);
        level.difficulty =
            LevelRating.Word(boards.Max(board => board.Rating) + PoolLevel.EloPerLayer * (boards.Length - 1));
        Versions.Write(number, level, [.. boards.Select(board => board.Level)]);
    }
}
