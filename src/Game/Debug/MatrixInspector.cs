/*
 * Keeps a table in two forms: separate rows that JSON can store, and a rectangular array built
 * from them on the first read of Matrix. Assigning Matrix replaces both, but writing a single cell
 * of the array leaves the stored rows unchanged.
 */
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
            matrix = value;
            rows = value.GetLength(0);
            columns = value.GetLength(1);
            data = new RowData?[rows];
            for (int r = 0; r < rows; r++)
            {
                int[] row = new int[columns];
                for (int c = 0; c < columns; c++) row[c] = value[r, c];
                data[r] = new RowData { row = row };
            }
        }
    }

    private int[,] Build()
    {
        var result = new int[rows, columns];
        // A missing row gives zeros, whereas a row with fewer numbers than columns throws.
        for (int r = 0; r < rows; r++)
            for (int c = 0; c < columns; c++) result[r, c] = data[r]?.row[c] ?? 0;
        return result;
    }
}
