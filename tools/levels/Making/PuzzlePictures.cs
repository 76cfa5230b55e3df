namespace LevelMaker;

/// <summary>Draws all pictures of a list at once, and makes levels of them.</summary>
sealed class PuzzlePictures(IEnumerable<Subject> subjects)
{
    private readonly Dictionary<Subject, Puzzle> puzzles = subjects.Distinct().ToArray().AsParallel().AsOrdered()
        .Select(subject => (subject, Puzzle: subject.Draw())).ToDictionary(pair => pair.subject, pair => pair.Puzzle);

    public Puzzle this[Subject subject] => puzzles[subject];

    /// <summary>
    /// Returns a plain level with this picture. Throws if the picture makes no good level, for example because it needs
    /// guessing.
    /// </summary>
    public LevelModel MakeLevel(Subject subject)
    {
        var level = MakePlain(subject.Key, puzzles[subject]);
        return FindFault(level) is not { } fault ? level
            : throw new InvalidDataException($"{subject.Icon}:{subject.Size}{subject.Method} {fault}");
    }

    /// <summary>Returns why a picture makes no good level; null if it does.</summary>
    public static string? FindFault(LevelModel level)
    {
        var rows = Boards.ToRows(level.levelPattern);
        return !Puzzle.HasFairLines(rows) ? "has a line that is empty or too busy"
            : !Boards.IsFair(level) ? "needs guessing"
            : LineLogic.CountFirstCells(rows) < rows.Length / 3 ? "gives no way in" : null;
    }

    public static LevelModel MakePlain(string name, Puzzle puzzle)
    {
        var picture = puzzle.GetFinishedPicture();
        return new LevelModel
        {
            levelName = name,
            levelPattern = Boards.MakeGrid(puzzle.N, cell => puzzle.IsFilled(cell) ? 1 : 0),
            levelImage = Boards.MakeGrid(puzzle.N, cell => picture[cell]),
        };
    }
}
