using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A table of whole numbers that is stored row by row.</summary>
public sealed class MatrixInspector
{
    public sealed class RowData
    {
        public int[] row = new int[3];
    }

    public int rows = 3, columns = 3;
    public RowData?[] data = new RowData?[3];

    private int[,]? matrix;

    /// <summary>The table. It is built once from the stored rows.</summary>
    [JsonIgnore]
    public int[,] Matrix
    {
        get => matrix ??= Build();
        set
        {
            (matrix, rows, columns) = (value, value.GetLength(0), value.GetLength(1));
            data = [.. Enumerable.Range(0, rows).Select(r =>
                new RowData { row = [.. Enumerable.Range(0, columns).Select(c => value[r, c])] })];
        }
    }

    private int[,] Build()
    {
        var built = new int[rows, columns];
        for (int r = 0; r < rows; r++)
            for (int c = 0; c < columns; c++) built[r, c] = data[r]?.row[c] ?? 0;
        return built;
    }
}
