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
        return !Boards.IsFair(level) ? throw Refused("needs guessing")
            : LineLogic.FirstCells(puzzles[subject].Rows) < subject.Size / 3 ? throw Refused("gives no way in") : level;

        InvalidDataException Refused(string why) =>
            new($"{subject.Icon} at {subject.Size} × {subject.Size}, way '{subject.Way}', {why}");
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
