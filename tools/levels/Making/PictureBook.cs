namespace LevelMaker;

/// <summary>All pictures of a list, drawn at once, and the levels that they make.</summary>
sealed class PictureBook(IEnumerable<Subject> subjects)
{
    private readonly Dictionary<Subject, Puzzle> puzzles = subjects.Distinct().ToArray().AsParallel().AsOrdered()
        .Select(subject => (subject, Puzzle: subject.Draw())).ToDictionary(pair => pair.subject, pair => pair.Puzzle);

    public Puzzle this[Subject subject] => puzzles[subject];

    /// <summary>A plain level of a picture. Refuses one that a careful player can't finish without guessing.</summary>
    public LevelModel Level(Subject subject)
    {
        var level = Plain(subject.Key, puzzles[subject]);
        return Fault(level) is not { } fault ? level
            : throw new InvalidDataException($"{subject.Icon}:{subject.Size}{subject.Way} {fault}");
    }

    /// <summary>Why a picture makes no good level; null when it does.</summary>
    public static string? Fault(LevelModel level)
    {
        var rows = Boards.Rows(level.levelPattern);
        return !Puzzle.HasFairLines(rows) ? "has a line that is empty or too busy"
            : !Boards.IsFair(level) ? "needs guessing"
            : LineLogic.FirstCells(rows) < rows.Length / 3 ? "gives no way in" : null;
    }

    public static LevelModel Plain(string name, Puzzle puzzle)
    {
        var picture = puzzle.Revealed();
        return new LevelModel
        {
            levelName = name,
            levelPattern = Boards.Grid(puzzle.N, cell => puzzle.IsFilled(cell) ? 1 : 0),
            levelImage = Boards.Grid(puzzle.N, cell => picture[cell]),
        };
    }
}
