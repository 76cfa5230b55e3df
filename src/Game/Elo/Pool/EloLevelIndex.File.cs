using System.Runtime.InteropServices;
using PoolError = Zimoweave.EloLevelIndexFormatException;

namespace Zimoweave;

public sealed class EloLevelIndexFormatException(string message) : Exception("Elo level pool: " + message);

/// <summary>
/// Reads and writes the file. It consists of 32-bit integers, little-endian: a header of four (magic number, version,
/// highest rating, number of levels), the columns one after the other, and the first position of each rating.
/// </summary>
public sealed partial class EloLevelIndex
{
    /// <summary>The magic number at the beginning of the file, and the version of the format.</summary>
    public const int StaleAssetPreventionNumber = 0x454C4F58, FormatVersion = 6;
    private const int HeaderIntCount = 4, HeaderByteCount = HeaderIntCount * sizeof(int);
    /// <summary>The columns from which ratings are calculated. Their values can't be negative.</summary>
    private static readonly int[] pricingFields =
        [BaseElo, Bubbles, SlimeCells, Shells, HedgeThrows, IceLayersX100, SlimeCostX100];

    public static EloLevelIndex Load(byte[]? bytes)
    {
        if (bytes == null) throw new PoolError("level pool data is null - the asset is missing or failed to import.");
        if (bytes.Length < HeaderByteCount)
            throw new PoolError($"level pool is {bytes.Length} bytes, shorter than the {HeaderByteCount}-byte header.");
        var header = MemoryMarshal.Cast<byte, int>(bytes.AsSpan(0, HeaderByteCount));
        int magic = header[0], version = header[1], maxElo = header[2], count = header[3];
        if (magic != StaleAssetPreventionNumber)
            throw new PoolError($"bad magic number 0x{magic:X8}, expected 0x{StaleAssetPreventionNumber:X8}. " +
                "This is not an elo level pool asset.");
        if (version != FormatVersion)
            throw new PoolError($"level pool format version {version}, expected {FormatVersion}. " +
                "Rebuild it via Nonogram > Elo > Build Level Pool.");
        if (maxElo < 0) throw new PoolError($"maxElo is {maxElo}, must not be negative.");
        if (count < 0) throw new PoolError($"pool count is {count}, must not be negative.");
        // Calculated with 64 bits, because a damaged header may name billions of levels.
        long expected = HeaderByteCount + sizeof(int) * ((long)PerLevelIntArrays * count + maxElo + 2L);
        if (bytes.Length != expected)
            throw new PoolError($"level pool is {bytes.Length} bytes, expected {expected} for maxElo {maxElo} " +
                $"and pool count {count}.");

        var numbers = MemoryMarshal.Cast<byte, int>(bytes)[HeaderIntCount..];
        var columns = new int[PerLevelIntArrays][];
        for (int i = 0; i < columns.Length; i++) columns[i] = numbers.Slice(i * count, count).ToArray();
        return new(columns, numbers[(PerLevelIntArrays * count)..].ToArray());
    }

    public byte[] ToBytes()
    {
        int[] numbers = [StaleAssetPreventionNumber, FormatVersion, MaxElo, PoolSize,
            .. columns.SelectMany(column => column), .. bucketStart];
        return MemoryMarshal.AsBytes<int>(numbers).ToArray();
    }

    private static void Validate(int[][] columns, int[] bucketStart)
    {
        int[] ids = columns[LevelId], lives = columns[Lives];
        if (bucketStart[0] != 0)
            throw new PoolError($"bucketStart[0] is {bucketStart[0]}, must be 0 (no level can have an elo below 0).");
        for (int elo = 1; elo < bucketStart.Length; elo++)
            if (bucketStart[elo] < bucketStart[elo - 1])
                throw new PoolError($"bucketStart is not monotonic at elo {elo} ({bucketStart[elo]} < " +
                    $"{bucketStart[elo - 1]}) - the level pool is corrupt.");
        if (bucketStart[^1] != ids.Length)
            throw new PoolError($"bucketStart ends at {bucketStart[^1]} but the pool holds {ids.Length} levels " +
                "- the level pool is corrupt.");
        for (int i = 0; i < ids.Length; i++)
            if (ids[i] < 1) throw new PoolError($"levelIds[{i}] is {ids[i]} - level numbers must be positive.");
        for (int i = 0; i < ids.Length; i++)
            if (lives[i] is < 1 or > 3) throw new PoolError($"Level{ids[i]} has {lives[i]} lives - must be 1, 2 or 3.");
        foreach (int column in pricingFields)
            for (int i = 0; i < ids.Length; i++)
                if (columns[column][i] < 0)
                    throw new PoolError($"Level{ids[i]} has a negative pricing field " +
                        $"({EloLevelPricing.FieldName(column - BaseElo)} = {columns[column][i]}).");
    }

    // ---- ordering levels by their ratings
    /// <summary>Builds a pool from levels in any order and the rating of each.</summary>
    public static EloLevelIndex FromColumns(int[][] columns, int[] elos)
    {
        if (columns is not { Length: PerLevelIntArrays })
            throw new ArgumentException($"expected {PerLevelIntArrays} columns", nameof(columns));
        if (Array.Exists(columns, column => column?.Length != elos.Length))
            throw new ArgumentException("every column must have one entry per level", nameof(columns));
        // Counts the levels of each rating, and then adds up the counts of all lower ratings.
        var bucketStart = new int[elos.Append(0).Max() + 2];
        foreach (int elo in elos) bucketStart[elo + 1]++;
        for (int elo = 1; elo < bucketStart.Length; elo++) bucketStart[elo] += bucketStart[elo - 1];
        int[] order = [.. Enumerable.Range(0, elos.Length).OrderBy(i => elos[i])];
        return new([.. columns.Select(column => Array.ConvertAll(order, i => column[i]))], bucketStart);
    }

    /// <summary>Returns the same levels with new ratings.</summary>
    /// <param name="price">Returns the rating of a level from its pricing, its type and its grid size.</param>
    public EloLevelIndex Repriced(Func<EloLevelPricing, int, int, int> price)
    {
        ArgumentNullException.ThrowIfNull(price);
        var elos = new int[PoolSize];
        for (int i = 0; i < elos.Length; i++)
        {
            elos[i] = price(PricingAt(i), LevelTypeAt(i), LevelGridAt(i));
            if (elos[i] < 0)
                throw new InvalidOperationException(
                    $"pricing returned {elos[i]} for Level{LevelIdAt(i)} - ratings cannot be negative.");
        }
        return FromColumns(columns, elos);
    }
}
