using System.Reflection;

namespace Zimoweave;

/// <summary>
/// One level: its solution, its picture and its obstacles. Grids begin with the top row. Positions are [x, y], with x
/// as the row counted from the bottom, and y as the column counted from the left.
/// </summary>
public sealed partial class LevelModel
{
    /// <summary>
    /// All fields with a number for each cell. They are found by reflection, so a new obstacle only needs its field.
    /// </summary>
    private static readonly FieldInfo[] gridFields =
        [.. typeof(LevelModel).GetFields().Where(field => field.FieldType == typeof(int[,]))];

    public string levelName = "LevelOne";
    public string levelVersion = "1";
    /// <summary>The solution. 1: the cell is filled, 0: it is crossed, -1: it lies outside the puzzle.</summary>
    public int[,] levelPattern = { { 0, 0, 0 }, { 0, 1, 0 } };
    public Color[,]? levelImage;
    public string? difficulty;
    public LevelType levelType;
    public GameMode gameMode = GameMode.Regular;
    /// <summary>The number of lives. In a level file, 0 stands for the usual three.</summary>
    public int lives;

    public bool IsHardLevel => IsHard(difficulty);
    public bool IsNoMistake => lives == 1;
    public bool IsTwoLives => lives == 2;
    /// <summary>The same as <see cref="IsNoMistake"/>: a bomb is the sign of such levels.</summary>
    public bool IsBombLevel() => lives == 1;

    public static bool IsHard(string? difficulty) => difficulty is "hard" or "very hard" or "super hard";

    /// <summary>
    /// Takes over the content of a level file. If the file has errors, throws <see cref="LevelFileException"/> and
    /// changes nothing.
    /// </summary>
    public void Setup(TextAsset asset, GameMode mode)
    {
        var file = LevelFile.Read(asset);
        levelName = file.levelName;
        levelVersion = file.levelVersion;
        difficulty = file.difficulty;
        foreach (var grid in gridFields) grid.SetValue(this, grid.GetValue(file));
        levelImage = file.levelImage;
        randomBubbles = file.randomBubbles;
        worms = file.worms;
        shells = file.shells;
        bees = file.bees;
        bosses = file.bosses;

        gameMode = mode;
        lives = file.lives == 0 ? 3 : file.lives;
        levelType = LevelMode.Of(mode).TypeOf(file);
        if (levelType == LevelType.Worm) FixWormLevelPattern();
    }

    /// <summary>Makes the cells of the worms the solution of a worm level.</summary>
    public void FixWormLevelPattern()
    {
        if (wormsPattern == null) return;
        levelPattern = (int[,])wormsPattern.Clone();
        for (int row = 0; row < levelPattern.GetLength(0); row++)
            for (int column = 0; column < levelPattern.GetLength(1); column++)
                levelPattern[row, column] = Math.Min(levelPattern[row, column], 1);
    }

    public void SetLives(int count) => lives = count;

    /// <summary>Rotates the level by a number of quarter turns; -1 picks a random number.</summary>
    public void RandomlyRotateElements(int overrideRandomIndex)
    {
        int turns = overrideRandomIndex == -1 ? App.Current.Random.Next(4) : overrideRandomIndex;
        for (int i = 0; i < turns; i++)
        {
            int columns = levelPattern.GetLength(1);
            RotateMatrices();
            RotateCoordinates(columns);
        }
    }

    private void RotateMatrices()
    {
        foreach (var grid in gridFields) grid.SetValue(this, Rotate((int[,]?)grid.GetValue(this)));
    }

    private static int[,]? Rotate(int[,]? grid)
    {
        if (grid == null) return null;
        int rows = grid.GetLength(0), columns = grid.GetLength(1);
        var rotated = new int[columns, rows];
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
                rotated[column, rows - 1 - row] = grid[row, column];
        return rotated;
    }

    private void RotateCoordinates(int columns)
    {
        if (bees != null) bees = RotatePositions(bees);
        if (shells != null) shells = [.. shells.Select(RotatePositions)];
        if (bombPositions != null) bombPositions = [.. bombPositions.Select(RotatePositions)];

        int[][] RotatePositions(int[][] positions) =>
            [.. positions.Select(position => new[] { columns - 1 - position[1], position[0] })];
    }
}
