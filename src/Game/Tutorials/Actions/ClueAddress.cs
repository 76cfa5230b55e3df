namespace Zimoweave;

/// <summary>
/// Finds numbers in clue strips by a text: "2:0,1" means the first two numbers of line 2. Each digit is a number of its
/// own; all other characters are ignored.
/// </summary>
internal static class ClueAddress
{
    public static IEnumerable<(PairHolder Strip, PairText Number)> Find(
        TileManager board, List<string> rows, List<string> columns) =>
        rows.SelectMany(text => Find(board, text, isRow: true))
            .Concat(columns.SelectMany(text => Find(board, text, isRow: false)));

    private static IEnumerable<(PairHolder, PairText)> Find(TileManager board, string address, bool isRow)
    {
        if (ConvertToInts(address) is not [var line, .. var numberIndexes]) return [];
        return from strip in board.PairHolders
            where strip.IsRow == isRow && strip.MyIndex == line
            from index in numberIndexes
            where index < strip.TextPairs.Count
            select (strip, strip.TextPairs[index]);
    }

    private static int[] ConvertToInts(string text) => [.. text.Where(char.IsAsciiDigit).Select(digit => digit - '0')];
}
